import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CETableLayers } from './CETableLayers';
import { CTTableConst } from './CTTableConst';
import { planButtons } from './planButtons';

/** The nine buttons that every table has: leave, draw, resign and so on. They follow the state of the table. */
export abstract class CETableButtons extends CETableLayers {
  static readonly BUTTON_NAME_EXIT = 'exit';
  static readonly BUTTON_NAME_DRAW = 'draw';
  static readonly BUTTON_NAME_SURRENDER = 'surrender';
  static readonly BUTTON_NAME_TURN_END = 'turn_end';
  static readonly BUTTON_NAME_PAUSE = 'pause';
  static readonly BUTTON_NAME_FINISH_GAME = 'finish_game';
  static readonly BUTTON_NAME_NEW_ROUND = 'new_round';
  static readonly BUTTON_NAME_NEW_GAME = 'new_game';
  static readonly BUTTON_NAME_SCORE = 'score_game';

  /** By name. A button that the table lacks has no element, and nothing is done with it. */
  protected readonly m_buttons = new Map<string, CEButtonTimeContent>();
  /** Keys of their texts. */
  private readonly m_labels = new Map<string, string>();

  abstract onExit(event: CTEvent): void;
  abstract onDraw(event: CTEvent): void;
  abstract onSurrender(event: CTEvent): void;
  abstract onFinishGame(event: CTEvent): void;
  abstract onGameContinue(event: CTEvent): void;
  abstract onNewGame(event: CTEvent): void;
  abstract onScoreGame(event: CTEvent): void;

  /** A game that shows this button acts here. */
  onTurnEnd(_event: CTEvent): void {
    // a game's own
  }

  onPause(_event: CTEvent): void {
    // a game's own
  }

  protected createButtons(): void {
    const { BUTTON_NAME_EXIT, BUTTON_NAME_DRAW, BUTTON_NAME_SURRENDER, BUTTON_NAME_TURN_END } = CETableButtons;
    this.addButton(BUTTON_NAME_EXIT, 'eo_game_exit', 'GAMES_BUTTON_EXIT', this.onExit);
    this.addButton(BUTTON_NAME_DRAW, 'eo_game_draw', 'GAMES_BUTTON_DRAW', this.onDraw);
    this.addButton(BUTTON_NAME_SURRENDER, 'eo_game_surrender', 'GAMES_BUTTON_SURRENDER', this.onSurrender);
    this.addButton(BUTTON_NAME_TURN_END, 'eo_game_turn', 'GAMES_BUTTON_TURN_END', this.onTurnEnd);
    const { BUTTON_NAME_PAUSE, BUTTON_NAME_FINISH_GAME, BUTTON_NAME_NEW_ROUND } = CETableButtons;
    this.addButton(BUTTON_NAME_PAUSE, 'eo_game_pause', 'GAMES_BUTTON_PAUSE', this.onPause);
    this.addButton(BUTTON_NAME_FINISH_GAME, 'eo_game_finish', 'GAMES_BUTTON_FINISH_GAME', this.onFinishGame);
    this.addButton(BUTTON_NAME_NEW_ROUND, 'eo_game_continue', 'GAMES_BUTTON_NEW_ROUND', this.onGameContinue);
    const newGame = this.m_base.isTurnir() ? 'TURNIR_GAMES_BUTTON_NEW_GAME' : 'GAMES_BUTTON_NEW_GAME';
    this.addButton(CETableButtons.BUTTON_NAME_NEW_GAME, 'eo_game_restart', newGame, this.onNewGame);
    this.addButton(CETableButtons.BUTTON_NAME_SCORE, 'eo_game_score', 'GAMES_TEXT_SCORE', this.onScoreGame);
  }

  private addButton(name: string, className: string, label: string, press: (event: CTEvent) => void): void {
    const button = new CEButtonTimeContent(this.getResInTable(className));
    this.m_buttons.set(name, button);
    this.m_labels.set(name, label);
    if (button.display()) this.listenTo(button, Button.BUTTON_DOWN, press);
  }

  protected updateButtonsLanguage(): void {
    for (const [name, button] of this.m_buttons) {
      if (button.display()) button.label = this.m_base.getLanguageStr(this.m_labels.get(name) ?? '');
    }
  }

  override onDestroy(): void {
    for (const button of this.m_buttons.values()) button.destroy();
    super.onDestroy();
  }

  /** Follows the state of the table. Called after every message and every request. */
  updateSysButtons(): void {
    const isTurnir = this.m_base.isTurnir();
    const isWatcher = this.m_table.isWatcher();
    const plans = planButtons(this.m_table, isTurnir);
    for (const name of this.m_buttons.keys()) {
      const plan = plans[name];
      this.showButton(name, !!plan);
      this.enabledButton(name, !!plan?.enabled);
      if (plan?.seconds && (plan.restart || !this.isStartTimerButton(name))) this.startTimerButton(name, plan.seconds);
    }
    if (isWatcher) this.showWaiting(false);
    else if (!isTurnir) this.showWaiting(this.m_table.isState(CTTableConst.STATE_JOIN));
    if (!isWatcher) this.onUpdateButtons();
    this.stopTimerButtonsIsDiseble();
  }

  /** The buttons of a player are set; a game may change them. The first call comes before the game's own controls exist. */
  onUpdateButtons(): void {
    // a game's own
  }

  showButton(name: string, show: boolean): void {
    const element = this.m_buttons.get(name)?.display();
    if (element && CVObject.getVisibleD(element) !== show) CVObject.setVisibleD(element, show);
  }

  showAllButtons(show: boolean): void {
    for (const name of this.m_buttons.keys()) this.showButton(name, show);
  }

  enabledButton(name: string, enabled: boolean): void {
    const button = this.m_buttons.get(name);
    if (button && button.enabled !== enabled) button.enabled = enabled;
  }

  disableAllButtons(): void {
    for (const name of this.m_buttons.keys()) this.enabledButton(name, false);
  }

  /** At the end the button presses itself; 0 ends the countdown. */
  startTimerButton(name: string, seconds: number): void {
    const button = this.m_buttons.get(name);
    if (button?.display()) button.startTimer(seconds);
  }

  isStartTimerButton(name: string): boolean {
    return this.m_buttons.get(name)?.isTimer() ?? false;
  }

  stopTimerButtonsIsDiseble(): void {
    for (const button of this.m_buttons.values()) if (!button.enabled && button.isTimer()) button.startTimer(0);
  }
}
