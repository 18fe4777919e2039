import { CEBoardPlace } from '../board/CEBoardPlace';
import { ATTACK_MATE, ATTACK_STALEMATE } from './TShahmatiStep';

const NOTICES = new Map([
  [ATTACK_MATE, 'TEXT_ACTION_MAT'],
  [ATTACK_STALEMATE, 'TEXT_ACTION_PAT'],
]);

/** A seat at chess on the screen, which says check, mate and stalemate. */
export class CEShahmatiPlace extends CEBoardPlace {
  /** The notice comes when the move is drawn. The own player's has words of its own. */
  animSetStep(attack: number, own = false): void {
    if (attack <= 0) return;
    const key = `${NOTICES.get(attack) ?? 'TEXT_ACTION_STEP'}${own ? '_YA' : ''}`;
    const text = this.m_table_v.getCore().getLanguageStr(key);
    this.m_table_v.addStep(() => this.showAction(text));
  }

  showAction(text: string): void {
    this.m_table_v.showMsg(text, this.viewTable().m_table_svg);
  }
}
