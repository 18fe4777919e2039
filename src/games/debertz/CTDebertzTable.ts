import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCardTable } from '../cards/CTCardTable';
import { findNewCards } from '../cards/findNewCards';
import { endTurns } from '../sdk/tableRounds';
import type { CEDebertzTable } from './CEDebertzTable';
import type { CTDebertzPlace } from './CTDebertzPlace';

/** The logic of a debertz table: the phase of the round, trumps, and the cards that lie open. The server knows the rules. */
export class CTDebertzTable extends CTCardTable<CTDebertzPlace, CEDebertzTable> {
  /** Trumps are being named. */
  static readonly GAMES_STATE_TRUMP = 'trump';
  /** The seven may be exchanged for the open card. */
  static readonly GAMES_STATE_REPLACE = 'replace';
  /** Tricks are played. */
  static readonly GAMES_STATE_DRAWING = 'drawing';
  /** Looks like the play of tricks, but no card can be played. */
  static readonly GAMES_STATE_VOTING = 'voting';

  /** The trick in the order of play, as the last whole state gave it. */
  m_cards: number[] = [];
  /** Empty while no phase is known. */
  m_gstate = '';
  /** The turn that is being read has closed a trick. */
  m_clear = false;
  /** A suit; 0 = none. */
  m_trump = 0;
  /** The card under the deck. */
  m_card_open = 0;
  /** The card that is shown after the second deal; 0 = none. */
  m_card_fres = 0;
  /** The second deal that the turn being read has brought: the own new cards, or as many backs. */
  m_deal: number[] | null = null;

  override clearRound(): void {
    this.m_gstate = '';
    this.m_clear = false;
    this.m_trump = this.m_card_open = this.m_card_fres = 0;
    this.m_deal = null;
  }

  override parsingGame(game: CTNode): void {
    const round = childNode(game, 'debertz');
    if (!round) return;
    const read = (name: string, old: number): number => (round.isAttr(name) ? readInt(round, name) : old);
    this.m_cards = CTFunStat.setMas(round.getAttr('table_cards'));
    this.m_trump = read('trump', this.m_trump);
    this.m_card_open = read('card_open', this.m_card_open);
    this.m_card_fres = read('card_fres', this.m_card_fres);
    this.m_gstate = round.getAttr('state');
  }

  /** The seat that takes the trick. */
  findPlaceBank(): CTDebertzPlace | null {
    return this.findPlace((seat) => seat.m_bank);
  }

  /** All seats were asked for the seven, and one answer has settled it for all. */
  setCancelTurn(): void {
    endTurns(this);
    this.viewTable().m_words.endTurn();
  }

  override onTableTurnMake(_data: CTNode, _places: number[]): void {
    const own = this.getSelfPlace();
    if (this.m_deal && own) this.m_deal = findNewCards(own.m_cards, own.m_cards_old);
    if (this.m_deal) this.viewTable().animAddDealPlaceCards();
    for (const seat of this.logicPlaces()) seat.viewPlace().sayCombs();
    if (this.m_clear) this.viewTable().animSetBank();
    this.m_deal = null;
    this.m_clear = false;
    this.viewTable().updateHint();
  }
}
