import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCardTable } from '../cards/CTCardTable';
import { readCards } from '../cards/readCards';
import type { CEPreferenceTable } from './CEPreferenceTable';
import type { CTPreferencePlace } from './CTPreferencePlace';
import { CTPreferenceConst as Pref } from './elements/CTPreferenceConst';

/** The cards of a hand after the first trick, by which open hands have been shown, and after the second. */
const AFTER_FIRST_TRICK = 9;
const AFTER_SECOND_TRICK = 8;

/** What the seats of a preference table share during a deal. They write it while they read a report; the table acts after them. */
export class CTPreferenceTable extends CTCardTable<CTPreferencePlace, CEPreferenceTable> {
  /** The trick of a whole state, in the order of play. */
  m_cards: number[] = [];
  /** The talon as it is shown. */
  m_widow: number[] = [];
  m_exitnot3 = false;
  /** The state that the report being read has announced; 0 = none. */
  m_newstate = 0;
  m_maxbullet = 0;
  m_passround = 0;
  m_gstate = 0;
  /** The code of the contract. */
  m_valueorder = 0;
  /** All have passed, and the talon names the suits of the first two tricks. */
  m_raspass = false;
  /** The report being read completes a trick. */
  m_clear = false;
  /** The talon's cards, told with the last bid. */
  m_temp_arr: number[] = [];

  /** The declarer. */
  findPlaceVist(): CTPreferencePlace | null {
    return this.findPlace((seat) => seat.m_type === Pref.GAME_TYPE_PLAY_ORDER);
  }

  findPlacePass(): CTPreferencePlace | null {
    return this.findPlace((seat) => seat.m_type === Pref.GAME_TYPE_PLAY_PASS);
  }

  findPlaceBank(): CTPreferencePlace | null {
    return this.findPlace((seat) => seat.m_bank);
  }

  isPlaying(): boolean {
    return this.m_gstate === Pref.GAME_STAT_PLAY || this.m_gstate === Pref.GAME_STAT_MY_GAME;
  }

  /** The own seat's answer to its offer. */
  sendChoice(set: number | string): void {
    this.getSelfPlace()?.sendTurnMake([
      ['gamestate', this.m_gstate],
      ['set', set],
    ]);
  }

  override clearGame(): void {
    this.m_passround = 0;
    super.clearGame();
  }

  override clearRound(): void {
    this.m_newstate = this.m_gstate = this.m_valueorder = 0;
    this.m_cards = [];
    this.m_widow = [];
    this.m_raspass = this.m_clear = false;
  }

  override parsingGame(game: CTNode): void {
    const board = childNode(game, 'board');
    if (!board) return;
    this.m_cards = readCards(board, 'cards');
    this.m_widow = readCards(board, 'widow');
    this.m_gstate = readInt(board, 'gamestate');
    this.m_passround = readInt(board, 'passround');
    this.m_valueorder = readInt(board, 'valueorder');
  }

  override parseConvention(convention: CTNode): void {
    super.parseConvention(convention);
    const read = (name: string): number => CTFunStat.parseIntDef(this.m_convention.m_object.get(name));
    this.m_exitnot3 = read('exitnot3') > 0;
    this.m_maxbullet = read('maxbullet');
  }

  override onTableTurnMake(): void {
    if (this.m_newstate > 0) this.switchState();
    if (this.m_clear) this.gatherTrick();
    if (this.m_gstate !== Pref.GAME_STAT_PLAY) return;
    for (const seat of this.takenPlaces()) if (seat.m_cards.length >= AFTER_FIRST_TRICK) seat.viewPlace().animSetHand();
  }

  override onReceiveRoundEnd(): void {
    this.clearRound();
    this.viewTable().animRoundEnd();
  }

  /** The sheet stays until the next game begins. */
  override onReceiveGameEnd(): void {
    this.clearRound();
    this.viewTable().animGameEnd();
  }

  private takenPlaces(): CTPreferencePlace[] {
    return this.logicPlaces().filter((seat) => !seat.isFree());
  }

  private switchState(): void {
    const state = this.m_newstate;
    [this.m_gstate, this.m_newstate] = [state, 0];
    const declarer = state === Pref.GAME_STAT_PULLING ? this.findPlaceVist() : null;
    declarer?.viewPlace().animShowWidow(this.m_temp_arr, declarer.isSelfUID());
    if (state === Pref.GAME_STAT_PLAY || state === Pref.GAME_STAT_SELECT) {
      for (const seat of this.takenPlaces()) seat.viewPlace().animPlayBegin();
    }
    this.viewTable().setTextState(state);
  }

  private gatherTrick(): void {
    this.m_clear = false;
    this.viewTable().animSetBank();
    if (!this.m_raspass || this.takenPlaces()[0]?.m_cards.length !== AFTER_SECOND_TRICK) return;
    this.m_widow = [];
    this.viewTable().animOpenWidow();
  }
}
