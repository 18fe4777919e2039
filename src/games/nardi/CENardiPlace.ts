import { TextField } from '../../overall/elements/controls/TextField';
import { isolateNick } from '../../overall/object/isolateNick';
import { CVObject } from '../../visuals/CVObject';
import { CEPlaceGame } from '../sdk/CEPlaceGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import { writeLine } from '../sdk/tableLines';
import type { CENardiTable } from './CENardiTable';
import { CTNardiPlace } from './CTNardiPlace';
import { writeDice, writeSteps } from './describeNardi';
import type { TStep } from './nardiSteps';

/** A seat beside the backgammon board: the player, the ring of whose turn it is, and the scores of match and round. */
export class CENardiPlace extends CEPlaceGame {
  private m_score: TextField | null = null;
  private m_score_raund: TextField | null = null;
  private m_turn: Element | null = null;

  override init(place: CTPlaceGame | null): void {
    super.init(place);
    this.createScores();
    this.m_turn = this.getPart('eo_turn_');
    this.setTurn(false);
  }

  /** A short game of one round has no score of the match: that of the round moves to the middle. */
  private createScores(): void {
    const table = this.viewTable().logicTable();
    const [score, round, centre] = ['eo_score_', 'eo_score_raund_', 'eo_score_centr_'].map((name) =>
      this.getPart(name),
    );
    const isSingle = table.isNShort() && table.m_max_score <= 1;
    const used = isSingle ? [null, round && (centre ?? round)] : [score, round];
    [this.m_score, this.m_score_raund] = used.map(TextField.newTextField);
    if (table.isNShort()) for (const part of [score, round, centre]) if (!used.includes(part)) part?.remove();
  }

  override onDestroy(): void {
    this.m_score?.destroy();
    this.m_score_raund?.destroy();
    super.onDestroy();
  }

  private getPart(name: string): Element | null {
    return this.m_table_v.getResInTable(name + this.m_pos);
  }

  private viewTable(): CENardiTable {
    return this.m_table_v as CENardiTable;
  }

  private logicPlace(): CTNardiPlace {
    return this.m_place as CTNardiPlace;
  }

  override updatePlace(): void {
    super.updatePlace();
    if (this.isJoin()) {
      this.updateScores();
    } else {
      this.stopTimer();
      this.clearRound();
    }
  }

  /** A long game is one round, so its score is that of the round. */
  updateScores(): void {
    const { m_score, m_scoreraund } = this.logicPlace();
    this.setScore(this.viewTable().logicTable().isNShort() ? m_score : m_scoreraund);
    this.setScoreRaund(m_scoreraund);
  }

  /** Shows the scores and the dice of a game that is under way. */
  animReplace(): void {
    const seat = this.logicPlace();
    this.updateScores();
    if (seat.m_firstbrick > 0) this.viewTable().setCubiks(...seat.getOpening(seat.m_firstbrick));
    else this.viewTable().setCubiks(Math.trunc(seat.m_brick / 10), seat.m_brick % 10);
  }

  /** Tells the others how this seat has answered a double. */
  showActionDawe(type: number): void {
    const key = type === CTNardiPlace.DAWE_NO ? 'LABEL_DAWE_TEXT_NO' : 'LABEL_DAWE_TEXT_YES';
    const text = this.m_table_v.getCore().getLanguageStr(key);
    this.showSwim(text.replace('{player}', () => isolateNick(this.logicPlace().m_nick)));
  }

  /** Those who listen hear every roll, and every step that was not made here. */
  sayDice(dice: number): void {
    this.say(writeLine('GAMES_WORDS_DICE', [writeDice(dice)]), true);
  }

  saySteps(steps: readonly TStep[]): void {
    this.say(
      writeSteps(steps, (key) => this.m_table_v.getCore().getLanguageStr(key)),
      true,
    );
  }

  animRoundEnd(): void {
    this.clearRound();
  }

  clearRound(): void {
    if (!this.viewTable().logicTable().isNShort()) this.setScore(0);
    this.setScoreRaund(0);
  }

  private setScore(score: number): void {
    if (this.m_score) this.m_score.text = String(score);
  }

  private setScoreRaund(score: number): void {
    if (this.m_score_raund) this.m_score_raund.text = String(score);
  }

  private setTurn(show: boolean): void {
    CVObject.setVisible(this.m_turn, show);
  }

  override onStartTurn(): void {
    this.setTurn(true);
  }

  override onStopTurn(): void {
    this.setTurn(false);
  }

  override onCloseOffer(): void {
    this.viewTable().closeTurnOffer();
  }
}
