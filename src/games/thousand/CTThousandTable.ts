import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCardTable } from '../cards/CTCardTable';
import { readCards } from '../cards/readCards';
import type { CEThousandTable } from './CEThousandTable';
import * as Const from './CTThousandConst';
import type { CTThousandPlace } from './CTThousandPlace';

/** The logic of a thousand table: the phase of the deal, its talons and trumps. The server knows the rules. */
export class CTThousandTable extends CTCardTable<CTThousandPlace, CEThousandTable> {
  static readonly GAMES_STATE_TORG = Const.GAMES_STATE_TORG;
  static readonly GAMES_STATE_TALON = Const.GAMES_STATE_TALON;
  static readonly GAMES_STATE_REDEAL = Const.GAMES_STATE_REDEAL;
  static readonly GAMES_STATE_SETBET = Const.GAMES_STATE_SETBET;
  static readonly GAMES_STATE_PLAY = Const.GAMES_STATE_PLAY;

  /** The trick in the order of play, as the last whole state gave it. */
  m_cards: number[] = [];
  m_widow: number[] = [];
  /** The second talon of two seats. */
  m_widow2: number[] = [];
  /** The declarer of this deal has taken the talon. */
  m_is_taken = false;
  /** Empty while no phase is known. */
  m_gstate = '';
  /** The final bet; 0 = none. */
  m_valueorder = 0;
  /** The turn that is being read has closed a trick. */
  m_clear = false;
  /** The own seat may write the deal off. */
  m_write = false;
  /** A golden deal. */
  m_gkon = false;
  /** Somebody sits on the barrel. */
  m_bochka = false;
  /** The turn that is being read opens the second talon. */
  m_talon2 = false;
  /** The second talon goes with this trick. */
  m_end = false;
  /** A suit; 0 = none. */
  m_trump = 0;

  /** Whether the deal is for two, who have a second talon. */
  isPair(): boolean {
    return this.m_places.length === 2;
  }

  override clearRound(): void {
    this.m_gstate = '';
    this.m_widow = [];
    this.m_widow2 = [];
    this.m_valueorder = 0;
    this.m_clear = this.m_write = this.m_gkon = this.m_bochka = this.m_talon2 = this.m_end = this.m_is_taken = false;
  }

  override parsingGame(game: CTNode): void {
    const data = childNode(game, 'data');
    if (!data) return;
    const read = (name: string, old: number[]): number[] => {
      const list = childNode(data, name);
      return list ? readCards(list, 'cards') : old;
    };
    this.m_cards = read('board', this.m_cards);
    this.m_widow = read('talon', this.m_widow);
    if (this.isPair()) this.m_widow2 = read('talon2', this.m_widow2);
    this.m_gkon = readInt(data, 'gkon') > 0;
    this.m_gstate = data.getAttr('state');
    this.m_trump = readInt(data, 'trump');
    this.m_is_taken = false;
  }

  /** The seat that takes the trick. */
  findPlaceBank(): CTThousandPlace | null {
    return this.findPlace((seat) => seat.m_bank);
  }

  override parseConvention(_convention: CTNode): void {
    // the attributes of the table say all: there are no partners, whatever a parameter claims
  }

  override onTableTurnMake(_data: CTNode, _places: number[]): void {
    if (this.m_talon2) this.viewTable().animOpenWidow2();
    if (this.m_clear) this.viewTable().animSetBank(this.m_end);
    this.m_clear = this.m_talon2 = false;
  }

  /** Scores, sticks and barrels stay until the next game begins. */
  override onReceiveGameEnd(data: CTNode): void {
    super.onReceiveGameEnd(data);
    this.clearRound();
    this.viewTable().clearRound();
  }
}
