import { Button } from '../../overall/elements/controls/Button';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { CEBlindCaptions } from '../pokers/CEBlindCaptions';
import { CEPokersTable } from '../pokers/CEPokersTable';
import { ACTION, TABLE } from '../pokers/CTPokersConst';
import { nameNewGame } from '../sdk/tableStake';
import type { CTPokersTurTable } from './CTPokersTurTable';

const EXIT = CEPokersTable.BUTTON_NAME_EXIT;
/** Seconds until the exit button presses itself: for a player who has dropped out, and after a tournament's game. */
const LOSER_TIME = 20;
const TURNIR_TIME = 30;

/** The screen of a game of many hands: it adds the blinds, the button for the next game and the way out for losers. */
export class CEPokersTurTable extends CEPokersTable {
  declare m_table: CTPokersTurTable;
  private m_b_continue!: Button;
  private m_blinds!: CEBlindCaptions;
  /** The level whose blinds were told last. */
  private m_told_level = 0;

  override createParts(): void {
    super.createParts();
    this.m_b_continue = new Button(this.getResInTable('eo_continue_button'));
    this.m_blinds = new CEBlindCaptions((name) => this.getResInTable(name), this.m_base);
    this.m_table.m_antes = CTFunStat.setMas(this.m_table.m_convention.m_object.get('antes'));
    this.listenTo(this.m_b_continue, Button.BUTTON_DOWN, this.onContinueGame);
    this.hidenButtons();
  }

  override onDestroy(): void {
    this.m_b_continue?.destroy();
    super.onDestroy();
  }

  override updateLanguage(): void {
    super.updateLanguage();
    this.m_b_continue.label = nameNewGame(this.m_base);
    this.upateBlainds();
  }

  override describe(): string[] {
    return [this.m_blinds.describe().join('. '), ...super.describe()];
  }

  /** Blinds that have risen are heard with the cards. */
  override animRoundBegin(old_dealer: number, dealer: number): void {
    super.animRoundBegin(old_dealer, dealer);
    const { m_upante_cur: level } = this.m_table;
    if (level !== this.m_told_level) this.m_words.say(this.m_blinds.describe()[0] ?? '');
    this.m_told_level = level;
  }

  upateBlainds(): void {
    const { m_stat, m_antes: antes, m_upante_cur: level, m_upante_next: left } = this.m_table;
    this.m_blinds.show(m_stat === TABLE.NOGAME || m_stat === TABLE.BEGIN ? null : { antes, level, left });
  }

  /** Free seats follow the state too: they open when a game is over, whoever left during it. */
  override updateButtons(): void {
    super.updateButtons();
    const place = this.isPaying() ? null : this.m_table.getSelfPlace();
    const isOffered = !!place?.isOfferOpen() && place.m_actions.includes(ACTION.GAME_NEW) && place.m_by_button;
    this.m_b_continue.visible_d = this.m_b_continue.enabled = isOffered;
    for (const seat of this.m_places_v) seat.enabledSit(false);
  }

  override hidenButtons(): void {
    super.hidenButtons();
    this.m_b_continue.visible_d = this.m_b_continue.enabled = false;
  }

  /** A loser who has agreed to the next game stays, and so does one whose next game has come. */
  override onUpdateButtons(): void {
    const place = this.m_table.getSelfPlace();
    const isTurnir = this.m_base.isTurnir();
    const isOver = isTurnir ? !!place && this.m_table.isEndSparing() : !!place?.isLoser() && !place.m_agreed;
    if (!isOver && this.isStartTimerButton(EXIT)) this.startTimerButton(EXIT, 0);
    if (!isOver || this.m_table.getGameState() !== TABLE.FINISH || this.isPaying()) return;
    if (this.isStartTimerButton(EXIT)) return;
    this.enabledButton(EXIT, true);
    this.startTimerButton(EXIT, isTurnir ? TURNIR_TIME : LOSER_TIME);
  }

  override onHistoryGame(): void {
    super.onHistoryGame();
    this.m_win_history?.setAntes(this.m_table.m_antes);
  }

  onContinueGame(): void {
    this.m_table.getSelfPlace()?.sendGameAccept();
  }
}
