import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { readInt } from '../../overall/struct/requestNode';
import { CTCard } from '../cards/CTCard';
import { CTPlaceGame } from '../sdk/CTPlaceGame';

/** What the own seat of a durak table may do with which cards, as the server last offered it. */
export class CTDurakOffer extends CTPlaceGame {
  static readonly STATE_NONE = 0;
  /** May lead. */
  static readonly STATE_SET = 1;
  /** Has to beat or to take. */
  static readonly STATE_BEAT = 2;
  /** May pass the attack on. */
  static readonly STATE_MOVE = 4;
  /** May add cards, or end adding. */
  static readonly STATE_ADD = 8;
  static readonly STATE_TAKE = 16;

  /** Any of the states together. */
  m_state = CTDurakOffer.STATE_NONE;
  /** The cards that may be led: by rank, and all of them. */
  m_grups: number[][] = [];
  m_sets: number[] = [];
  /** How many cards of one rank may be led. */
  m_maxset = 0;
  /** Own card → the attack cards that it beats. */
  m_beats = new Map<number, number[]>();
  /** The own cards that beat something, as often as they do. */
  m_cardbeats: number[] = [];
  m_moves: number[] = [];
  m_maxmov = 0;
  m_adds: number[] = [];

  isState(state: number): boolean {
    return (this.m_state & state) !== 0;
  }

  /** The attack cards that an own card may beat now; none when there is nothing to beat with it. */
  getBeatsCards(id: number): number[] | null {
    return (this.isState(CTDurakOffer.STATE_BEAT) && this.m_beats.get(id)) || null;
  }

  isMove(id: number): boolean {
    return this.isState(CTDurakOffer.STATE_MOVE) && this.m_moves.includes(id);
  }

  /** After the first card the others of its rank can follow, each as an added one. */
  setToAdds(card: number): void {
    if (this.m_maxset <= 1) return;
    this.m_maxset = 0;
    this.m_adds = this.m_sets.filter((id) => id !== card && CTCard.getRang(id) === CTCard.getRang(card));
    this.m_state = CTDurakOffer.STATE_ADD;
  }

  /** Lists that the offer leaves out stay as they were, but out of use. */
  protected readOffer(turn: CTNode): void {
    this.m_state = CTDurakOffer.STATE_NONE;
    if (turn.isAttr('set')) this.readSets(turn);
    if (turn.isAttr('beat')) this.readBeats(turn.getAttr('beat'));
    if (turn.isAttr('move')) this.readMoves(turn);
    if (turn.isAttr('add')) this.readAdds(turn.getAttr('add'));
  }

  private readSets(turn: CTNode): void {
    this.m_state |= CTDurakOffer.STATE_SET;
    const groups = CTFunStat.setMas(turn.getAttr('set'), CTFunStat.SET_MAS_STRING, ';');
    this.m_grups = groups.map((group) => CTFunStat.setMas(group));
    this.m_sets = this.m_grups.flat();
    this.m_maxset = readInt(turn, 'maxset');
  }

  /** "5:20,21;6:20" says what beats 5 and what beats 6. */
  private readBeats(text: string): void {
    this.m_state |= CTDurakOffer.STATE_BEAT;
    this.m_beats = new Map();
    this.m_cardbeats = [];
    for (const entry of text.split(';')) {
      const [attack, own, ...rest] = entry.split(':');
      if (own === undefined || rest.length > 0) continue;
      for (const card of CTFunStat.setMas(own)) {
        this.m_cardbeats.push(card);
        this.m_beats.set(card, [...(this.m_beats.get(card) ?? []), CTFunStat.parseIntDef(attack)]);
      }
    }
  }

  private readMoves(turn: CTNode): void {
    this.m_state |= CTDurakOffer.STATE_MOVE;
    this.m_moves = CTFunStat.setMas(turn.getAttr('move'));
    this.m_maxmov = readInt(turn, 'maxmov');
  }

  /** "0" alone: there is nothing to add, but adding can be ended. */
  private readAdds(text: string): void {
    this.m_state |= CTDurakOffer.STATE_ADD;
    this.m_adds = text === '0' ? [] : CTFunStat.setMas(text);
  }
}
