import { CTObject } from '../../overall/object/CTObject';
import { Rectangle } from '../../overall/object/Rectangle';
import { EBase } from '../../visuals/EBase';
import { writeText } from '../../visuals/writePart';
import type { CEPlaceGame } from '../sdk/CEPlaceGame';
import { nameSeat, writeCount, writeLine } from '../sdk/tableLines';
import { CECardVzyatka } from './CECardVzyatka';

/**
 * What a seat has won: its score in the game, and its points and tricks in the round. The seat's view owns it. A table
 * may lack any of these parts.
 */
export class CESeatScore extends CTObject {
  private readonly m_eo_score: Element | null;
  private readonly m_eo_rscore: Element | null;
  /** An empty group at whose origin taken tricks arrive. */
  private readonly m_coord_bank: Element | null;
  private readonly m_count_vs: CECardVzyatka;
  private m_score = Number.NaN;
  private m_tricks = 0;
  private m_points = 0;

  constructor(private readonly m_seat: CEPlaceGame) {
    super();
    const find = (name: string) => m_seat.getTableV().getResInTable<Element>(`${name}_${m_seat.getPos()}`);
    this.m_eo_score = find('eo_score');
    this.m_eo_rscore = find('eo_rscore');
    this.m_coord_bank = find('eo_coord_bank');
    this.m_count_vs = new CECardVzyatka(find('eo_vsatka_list'));
    this.clear();
  }

  override onDestroy(): void {
    this.m_count_vs.destroy();
    super.onDestroy();
  }

  /** As at a free seat. */
  clear(): void {
    this.setScore(Number.NaN);
    this.setRound(0);
  }

  /** NaN shows nothing. */
  setScore(score = 0): void {
    this.m_score = score;
    writeText(this.m_eo_score, Number.isNaN(score) ? '' : String(score));
  }

  /** Points show from 1 on. */
  setRound(tricks: number, points = 0): void {
    [this.m_tricks, this.m_points] = [tricks, points];
    this.m_count_vs.setCount(tricks);
    writeText(this.m_eo_rscore, points > 0 ? String(points) : '');
  }

  /** In words what is not 0; as a result, the score is told in any case. */
  describe(isResult = false): string[] {
    const counts = { TRICKS: this.m_tricks, POINTS: this.m_points, SCORE: this.m_score };
    const isTold = (name: string, count: number): boolean => !!count || (isResult && name === 'SCORE' && count === 0);
    return Object.entries(counts).flatMap(([name, count]) =>
      isTold(name, count) ? writeCount(`GAMES_WORDS_${name}`, count) : [],
    );
  }

  /** Those who listen hear who takes the trick. */
  sayTaken(): void {
    const key = this.m_seat.getPlace()?.isSelfUID() ? 'GAMES_WORDS_TAKEN_OWN' : 'GAMES_WORDS_TAKEN';
    this.m_seat.getTableV().m_words.say(writeLine(key, [nameSeat(this.m_seat)]));
  }

  /** Where on the screen a taken trick ends. */
  getRectBank(): Rectangle | null {
    if (!(this.m_coord_bank instanceof SVGGraphicsElement)) return null;
    const mark = new Rectangle(0, 0, CECardVzyatka.DEF_WIDTH, CECardVzyatka.DEF_HEIGHT);
    return EBase.localToGlobalRect(this.m_coord_bank, mark);
  }
}
