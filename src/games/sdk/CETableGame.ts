import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTConventionData } from '../../overall/convention/CTConventionData';
import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import type { CEGameResultWin } from '../../overall/elements/tables/CEGameResultWin';
import type { CEWinGameScore, TScoreColumn } from '../../overall/elements/tables/CEWinGameScore';
import { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import type { CESwimUot } from '../../overall/elements/windows/CESwimUot';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import { labelParts } from '../../overall/language/labelParts';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { Point } from '../../overall/object/Point';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import { CTAnimAtOnce } from './anim/CTAnimAtOnce';
import type { CTAnimation } from './anim/CTAnimation';
import { CTAnimationDelay } from './anim/CTAnimationDelay';
import { CTAnimationFun } from './anim/CTAnimationFun';
import { CTAnimQueue } from './anim/CTAnimQueue';
import type { CEPlaceGame } from './CEPlaceGame';
import { CETableFocus } from './CETableFocus';
import { EVENT_PLACE_JOIN } from './CETableNames';
import { CETableTaps } from './CETableTaps';
import { CETableWindows } from './CETableWindows';
import { CETableWords } from './CETableWords';
import { CEWaitNotice } from './CEWaitNotice';
import type { CTBaseGame } from './CTBaseGame';
import type { CTPlaceGame } from './CTPlaceGame';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';
import type { ITableViewHooks } from './gameHooks';
import { gameNotice } from './gameNotice';
import type { ResultUserGame } from './ResultUserGame';
import { resultWindow, scoreWindow } from './resultWindows';
import { followTable, labelButtons, SYS_BUTTONS } from './sysButtons';
import * as boxes from './tableBoxes';
import { createLayers } from './tableLayers';

/** Seats that a layout can have. */
const MAX_PLACES = 10;

/**
 * The screen of a table. The table logic makes it with its first answer and closes it at the end. A game derives from
 * it: `createParts` finds its own parts on the table, `updateLanguage` writes their texts, `onDestroy` releases them.
 * While a window is open, the table beneath takes no input.
 */
export class CETableGame extends CVObject implements ITableViewHooks {
  static readonly EVENT_PLACE_JOIN = EVENT_PLACE_JOIN;

  static readonly BUTTON_NAME_EXIT = 'exit';
  static readonly BUTTON_NAME_DRAW = 'draw';
  static readonly BUTTON_NAME_SURRENDER = 'surrender';
  static readonly BUTTON_NAME_TURN_END = 'turn_end';
  static readonly BUTTON_NAME_PAUSE = 'pause';
  static readonly BUTTON_NAME_FINISH_GAME = 'finish_game';
  static readonly BUTTON_NAME_NEW_ROUND = 'new_round';
  static readonly BUTTON_NAME_NEW_GAME = 'new_game';
  static readonly BUTTON_NAME_SCORE = 'score_game';

  /** Set by `init`, as the table's element. */
  m_table!: CTTableGame;
  protected m_table_e: Element | null = null;
  /** By position on the screen; 0 is the seat in front. */
  m_places_v: CEPlaceGame[] = [];
  readonly m_layer_common: CVLayer;
  readonly m_layer_anim: SVGSVGElement;
  readonly m_layer_g_swim: CVLayer;
  readonly m_layer_dialog: CEDialogs;
  /** One animation after the other, and all side by side. */
  readonly m_anim_queue = new CTAnimQueue();
  readonly m_anim_atonce = new CTAnimAtOnce();
  /** By name. A button that the table lacks has no element, and nothing is done with it. */
  protected readonly m_buttons = new Map<string, CEButtonTimeContent>();
  protected readonly m_win_wait_pl: CEWaitNotice;
  protected m_str_wait = '';
  protected m_win_game_end: CEGameResultWin | null = null;
  protected m_win_game_score: CEWinGameScore | null = null;
  /** The result that waits for the last move to be seen. */
  private m_game_end_rows: readonly ResultUserGame[] | null = null;
  private readonly m_windows: CETableWindows;
  private readonly m_focus: CETableFocus;
  readonly m_words: CETableWords;
  private readonly m_taps: CETableTaps;
  private m_table_notice: CESwimUot | null = null;
  private m_is_team = false;
  private m_is_own_turn = false;
  /** The player has left: what still waits in the queues ends in silence. */
  private m_closing = false;

  constructor(readonly m_base: CTBaseGame) {
    super();
    const layers = createLayers(m_base.getWindow());
    this.m_layer_common = layers.common;
    this.m_layer_anim = layers.anim;
    this.m_layer_g_swim = layers.swim;
    this.m_layer_dialog = layers.dialog;
    this.listenTo(layers.dialog, CEDialogs.EVENT_NOEPTY_DIALOG, () => layers.common.setLock());
    this.listenTo(layers.dialog, CEDialogs.EVENT_EPTY_DIALOG, () => layers.common.setUnLock());
    this.m_windows = new CETableWindows(m_base, layers.dialog);
    this.m_win_wait_pl = new CEWaitNotice(layers.common.getLayer());
    this.m_focus = new CETableFocus(layers.common.getLayer(), (step) => this.addStep(step));
    this.m_words = new CETableWords(this);
    this.m_taps = new CETableTaps(layers.common.getLayer());
  }

  /** Without `update` no text is written yet. */
  init(
    table: CTTableGame,
    sketch: Element,
    places: readonly CTPlaceGame[],
    convention: CTConventionData,
    update = true,
  ): void {
    const layout = CVObject.getElementObj<Element>(sketch, this.getNameView(places.length));
    if (!layout) throw new Error(`No layout ${this.getNameView(places.length)}`);
    this.m_table_e = this.m_layer_common.addChild(layout.cloneNode(true) as Element);
    this.m_table = table;
    this.m_is_team = CTFunStat.parseIntDef(convention.m_object.get('team')) > 0;
    this.createPlaces(places, convention);
    if (this.m_places_v.length < places.length)
      throw new Error(`${places.length} seats on ${this.getNameView(places.length)}`);
    this.createButtons();
    this.createParts();
    if (update) this.updateLanguage();
    this.updateSysButtons();
  }

  /** The class of the layout for a table with so many seats. */
  getNameView(_count: number): string {
    return 'vm_cl_lib_game_table';
  }

  private createPlaces(places: readonly CTPlaceGame[], convention: CTConventionData): void {
    const times = ['turntime', 'roundtime', 'gametime'].map((name) =>
      CTFunStat.parseIntDef(convention.m_object.get(name)),
    );
    for (let i = 0; i < MAX_PLACES && this.getResInTable(`eo_place_${i}`); i++) {
      const view = this.m_base.newPlaceE(i, this) as CEPlaceGame;
      view.init(places[i] ?? null);
      places[i]?.init(view);
      this.m_places_v.push(view);
      this.listenTo(view, EVENT_PLACE_JOIN, this.onPlaceJoin);
      view.setTimesMax(...times);
    }
    for (const view of this.m_places_v.splice(places.length)) {
      view.showPlace(false);
      closePlace(view);
    }
  }

  private createButtons(): void {
    for (const [name, className, , press] of SYS_BUTTONS) {
      const button = new CEButtonTimeContent(this.getResInTable(className));
      this.m_buttons.set(name, button);
      if (button.display()) this.listenTo(button, Button.BUTTON_DOWN, this[press]);
    }
  }

  /** Finds the game's own parts on the table. The seats' views are there, and no text is written yet. */
  createParts(): void {
    // a game's own
  }

  /** Ends everything that moves, then the view itself. A failure is logged and keeps no other step from its work. */
  closeGame(): void {
    if (this.isDestroy()) return;
    this.m_closing = true;
    this.m_words.destroy();
    this.dropGameEnd();
    for (const step of [this.stopAnimQueue, this.stopAnimAtOnce, this.closeWinDialog, this.destroy]) {
      try {
        step.call(this);
      } catch (error) {
        CTEvent.logFailure(' Error closeGame() ', error);
      }
    }
  }

  /** A game releases its own parts first. */
  override onDestroy(): void {
    for (const view of this.m_places_v) closePlace(view);
    this.m_windows.destroy();
    for (const button of this.m_buttons.values()) button.destroy();
    this.m_focus.destroy();
    this.m_words.destroy();
    this.m_taps.destroy();
    this.m_win_wait_pl.destroy();
    this.m_table_notice?.destroy();
    this.m_layer_dialog.observerStop();
    CVObject.removeChildScene(this.m_layer_dialog.getLayer());
    this.m_layer_common.setUnLock();
    super.onDestroy();
  }

  updateLanguage(): void {
    if (this.m_table_e) labelParts(this.m_table_e, (key) => this.m_base.getLanguageStr(key));
    labelButtons(this.m_buttons, this.m_base);
    for (const view of this.m_places_v) view.updateLanguage();
    this.m_str_wait = this.m_base.getLanguageStr('GAMES_WIN_TEXT_WAIT_PL');
    this.m_win_wait_pl.write(this.m_str_wait);
    this.m_words.updateLanguage();
    this.m_layer_common.getLayer().setAttribute('aria-label', this.m_base.getNameGame());
  }

  /** Notices would stay where their seats were, and a phone's seats change their size when it is turned. */
  onResize(): void {
    this.m_win_wait_pl.centre();
    this.hideMsg();
    for (const view of this.m_places_v) {
      view.hideSwim();
      view.m_avatar?.fitName();
    }
  }

  getCore(): CTBaseGame {
    return this.m_base;
  }

  getDocument(): Document {
    return this.m_base.getWindow().ownerDocument;
  }

  override document(): Document {
    return this.getDocument();
  }

  /** The first element of a class on the table. */
  getResInTable<E extends Element = HTMLElement>(className: string): E | null {
    return CVObject.getElementObj<E>(this.m_table_e, className);
  }

  /** Lies over the table in the page's own coordinates. */
  getLayerAnim(): SVGSVGElement {
    return this.m_layer_anim;
  }

  getLayerGSwim(): HTMLElement {
    return this.m_layer_g_swim.getLayer();
  }

  // ---------- seats ----------

  getPlaceV(pos: number): CEPlaceGame {
    return this.m_places_v[pos];
  }

  onGameBegin(): void {
    for (const view of this.m_places_v) view.onGameBegin();
  }

  /** Lights the table up while the own clock runs. One message may stop and start it: only the last word is written. */
  showOwnTurn(show: boolean): void {
    this.m_is_own_turn = show;
    queueMicrotask(() => {
      this.m_table_e?.classList.toggle('vmcl_own_turn', this.m_is_own_turn);
      if (this.m_is_own_turn) this.m_words.startTurn(true);
    });
  }

  isOwnTurn(): boolean {
    return this.m_is_own_turn;
  }

  isTeam(): boolean {
    return this.m_is_team;
  }

  /** The colour of a seat's team. */
  getFiltrTeam(id: number): string {
    return id === 0 || id === 2 ? '#0000ff30' : '#00ff0030';
  }

  private onPlaceJoin(event: CTEvent<number>): void {
    this.dispatchEvent(new CTEvent(EVENT_PLACE_JOIN, 0, event.context, null, this));
  }

  // ---------- movements, sounds, notices ----------

  /** An idle queue begins within the call. */
  addAnimQueue(animation: CTAnimation): void {
    this.m_anim_queue.push(animation);
  }

  /** Runs when all that is in the queue has come to rest; at once when nothing is. A method may be given unbound. */
  addStep(step: () => void): void {
    this.addAnimQueue(new CTAnimationFun(CTEvent.CBind(this, step)));
  }

  /** Keeps the queue waiting for so many milliseconds. */
  addPause(time: number): void {
    this.addAnimQueue(new CTAnimationDelay(time));
  }

  /** Brings everything in the queue to its end at once, in order. */
  stopAnimQueue(): void {
    this.m_anim_queue.stop();
  }

  addAnimAtOnce(animation: CTAnimation): void {
    this.m_anim_atonce.push(animation);
  }

  stopAnimAtOnce(): void {
    this.m_anim_atonce.stop();
  }

  /** Plays a sound of the game's list, once the frame that asks for it is drawn: a browser takes its time to begin. */
  startSoundStr(id: string): void {
    if (this.m_closing) return;
    CTBaseConst.addFunRunQueryFreeCursor(CTSoundConst.playSoundObject, this.m_base.getAudioObj(id));
  }

  /** A short notice in the middle of the table, or of one of its parts. The next one takes its place. */
  showMsg(text: string, part: Element | null = this.getResInTable('eo_table_view') ?? this.m_table_e): void {
    if (!part?.isConnected) return; // off the page it has no place
    const { x, y, width, height } = part.getBoundingClientRect();
    this.m_table_notice ??= gameNotice(this.getDocument());
    this.m_table_notice.showCoord(this.getLayerGSwim(), new Point(x + width / 2, y + height / 2), text, 0, 0);
    this.m_words.say(text);
  }

  /** Takes the notice away before its time. */
  hideMsg(): void {
    this.m_table_notice?.removeParentChild();
  }

  /** What lies open, a line each in the order of reading; a line with nothing to say is empty. */
  describe(): string[] {
    return [];
  }

  // ---------- the buttons that every table has ----------

  /** Follows the state of the table. Called after every message and every request. */
  updateSysButtons(): void {
    const isWatcher = this.m_table.isWatcher();
    followTable(this);
    if (isWatcher) this.m_win_wait_pl.showWaiting(false);
    else if (!this.m_base.isTurnir()) this.m_win_wait_pl.showWaiting(this.m_table.isState(CTTableConst.STATE_JOIN));
    if (!isWatcher) this.onUpdateButtons();
    this.stopTimerButtonsIsDiseble();
    this.m_words.update();
  }

  /** The buttons of a player are set; a game may change them. At the first call no state is read yet. */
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

  // ---------- their presses ----------

  onExit(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_base.exitIsGame();
  }

  onGameContinue(_event: CTEvent | null = null): void {
    this.m_table.sendRoundAccept();
  }

  onNewGame(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_table.sendGameAccept();
  }

  onDraw(_event: CTEvent | null = null): void {
    const onYes = CTEvent.CBind(this, this.onClickDraw);
    this.m_windows.showBox(CTSoundConst.SOUND_TYPE_WARNING, { ...boxes.CONFIRM_DRAW, onYes });
  }

  onClickDraw(): void {
    if (this.m_table.sendDrawRequest() > 0) this.waitForAnswer(boxes.DRAW.name);
  }

  onSurrender(_event: CTEvent | null = null): void {
    const onYes = CTEvent.CBind(this, this.onClickSurrender);
    this.m_windows.showBox(CTSoundConst.SOUND_TYPE_WARNING, { ...boxes.CONFIRM_SURRENDER, onYes });
  }

  onClickSurrender(): void {
    if (this.m_table.sendSurrenderRequest() > 0) this.waitForAnswer(boxes.SURRENDER.name);
  }

  onFinishGame(_event: CTEvent | null = null): void {
    if (this.m_table.sendFinishRequest() > 0) this.waitForAnswer(boxes.FINISH.name);
  }

  private waitForAnswer(name: string): void {
    this.showWaitAnswerWin(this.m_base.getLanguageStr(name), this.m_base.getLanguageStr('GAMES_WIN_TEXT_WAIT_OFFER'));
  }

  onScoreGame(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_win_game_score?.removeParentChild();
    this.m_win_game_score?.destroy();
    this.m_win_game_score = this.m_windows.open(scoreWindow(this));
  }

  /** The columns of the score window. The seats' records have a text for each code. */
  createColumsScoreGame(): TScoreColumn[] {
    return [
      { code: 'name', name: this.m_base.getLanguageStr('GAMES_TEXT_PLAYER') },
      { code: 'score', name: this.m_base.getLanguageStr('GAMES_TEXT_SCORE') },
    ];
  }

  /** A game that shows this button acts here. */
  onTurnEnd(_event: CTEvent): void {
    // a game's own
  }

  onPause(_event: CTEvent): void {
    // a game's own
  }

  // ---------- dialogs: the table logic decides when, and gives the operations that their buttons call ----------

  /** The current dialog. A game may put a window of its own here. */
  get m_win_dialog(): CVObject | null {
    return this.m_windows.m_dialog;
  }

  set m_win_dialog(win: CVObject | null) {
    this.m_windows.m_dialog = win;
  }

  /** Takes the current dialog off the screen; none of its buttons acts any more. */
  closeWinDialog(): void {
    this.m_windows.closeDialog();
  }

  /** The game goes on, so whatever was asked before is over. A game's own window stays. */
  closeRequestWin(): void {
    this.m_windows.closeRequest();
  }

  /** A message box of a game's own. The caller plays a sound and keeps the box, if that is wanted. */
  showDialogWin(
    name = '',
    text = '',
    one_ok = false,
    text_ok = 'ok',
    text_cancle = 'cancle',
    time_ok = 0,
    time_cancle = 0,
    fun_ok: TListener | null = null,
    fun_cancle: TListener | null = null,
  ): CEDialogWinBase {
    const buttons = [one_ok, text_ok, text_cancle, time_ok, time_cancle, true, fun_ok, fun_cancle] as const;
    return this.m_windows.openMessage(name, text, ...buttons);
  }

  showGameErrorWin(text: string): void {
    this.m_windows.showBox(CTSoundConst.SOUND_TYPE_ERROR, boxes.ERROR, text);
  }

  /** Waits for the other players; the next message about the game takes it away. */
  showWaitAnswerWin(name: string, text: string): void {
    this.m_windows.showWait(name, text);
  }

  showGameOfferWin(onYes: TListener | null, onNo: TListener | null): void {
    const box = this.m_base.isTurnir() ? { ...boxes.TURNIR_OFFER, onYes } : { ...boxes.OFFER, onYes, onNo };
    this.m_windows.showBox(CTSoundConst.SOUND_TYPE_WIN_MESSAGE, box);
  }

  showGameAcceptWin(data: CTNode, onYes: TListener | null, onNo: TListener | null): void {
    this.m_windows.showUserBox(data, { ...boxes.ACCEPTED, onYes, onNo });
  }

  showGameSurrenderWin(data: CTNode, onYes: TListener | null, onNo: TListener | null, watch = false): void {
    this.m_windows.showUserBox(data, boxes.ask(boxes.SURRENDER, onYes, onNo, watch));
  }

  showGameDrawWin(data: CTNode, onYes: TListener | null, onNo: TListener | null, watch = false): void {
    this.m_windows.showUserBox(data, boxes.ask(boxes.DRAW, onYes, onNo, watch));
  }

  showGameFinish(data: CTNode, onYes: TListener | null, onNo: TListener | null, watch = false): void {
    this.m_windows.showUserBox(data, boxes.ask(boxes.FINISH, onYes, onNo, watch));
  }

  showGameMessDecline(data: CTNode): void {
    this.m_windows.showUserBox(data, boxes.DECLINED);
  }

  showGameSurrenderDecline(data: CTNode): void {
    this.showGameMessDecline(data);
  }

  showGameDrawDecline(data: CTNode): void {
    this.showGameMessDecline(data);
  }

  showGameFinishDecline(data: CTNode): void {
    this.showGameMessDecline(data);
  }

  /** With an error the seat was refused; without one the players are only warned. */
  showWinDoibleIP(error = 0): void {
    const [name, text] = error
      ? ['LOBBY_NAME_WINDOW_ERROR', 'GAMES_TEXT_BLOCK_IP']
      : ['LOBBY_NAME_WINDOW_WARNING', 'GAMES_TEXT_WARNING_IP'];
    this.showDialogWin(this.m_base.getLanguageStr(name), this.m_base.getLanguageStr(text), true);
  }

  // ---------- the result ----------

  /**
   * Waits for what still moves, so that the last move can be seen. `sparing`: 0 a game is over, 1 a tournament match, 2 a
   * match with ratings of its own.
   */
  showGameEnd(rows: readonly ResultUserGame[], sparing = 0): void {
    this.closeWinDialog();
    this.m_game_end_rows = rows;
    this.addStep(() => {
      if (this.m_game_end_rows === rows) this.openGameEnd(rows, sparing);
    });
  }

  /** The result is out of date, whether it is open or still waits. */
  dropGameEnd(): void {
    this.m_win_game_end?.removeParentChild();
    this.m_win_game_end?.destroy();
    this.m_win_game_end = this.m_game_end_rows = null;
  }

  private openGameEnd(rows: readonly ResultUserGame[], sparing: number): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
    this.dropGameEnd();
    this.m_win_game_end = this.m_windows.open(resultWindow(this, rows, sparing));
  }
}

function closePlace(view: CEPlaceGame): void {
  view.closeGame();
  view.destroy();
}
