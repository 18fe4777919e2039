import { sayOverWindows } from '../../overall/elements/windows/sayOverWindows';
import { CTObject } from '../../overall/object/CTObject';
import type { CETableGame } from './CETableGame';
import { describeDue } from './tableLines';

const OWN_TURN = 'GAMES_MSG_TITLE_TURN_OFFER';

/**
 * The table in words, for those who listen: line by line what lies there, and what is said as the game goes on. It is
 * not seen, and no window that covers the table silences it. The table's view owns it.
 */
export class CETableWords extends CTObject {
  private readonly m_root: HTMLElement;
  private readonly m_lines: HTMLElement;
  private readonly m_log: HTMLElement;
  /** Counts what may have changed the table. */
  private m_news = 0;
  /** The own turn has not been told since somebody else had theirs. */
  private m_is_waiting = true;
  /** Somebody else has had a turn since then, maybe beside the own one. */
  private m_is_rivals = false;
  /** What was shown last. */
  private m_call: HTMLElement | null = null;

  constructor(private readonly m_table_v: CETableGame) {
    super();
    this.m_root = this.newPart();
    this.m_lines = this.newPart('group');
    this.m_log = this.newPart('log');
    this.m_root.className = 'vmcl_table_words';
    this.m_root.append(this.m_lines, this.m_log);
    m_table_v.getCore().getWindow().prepend(this.m_root);
  }

  override onDestroy(): void {
    this.endCall();
    this.m_root.remove();
    super.onDestroy();
  }

  updateLanguage(): void {
    const game = this.m_table_v.getCore();
    this.m_lines.setAttribute('aria-label', game.getLanguageStr('GAMES_WORDS_TABLE'));
    this.m_log.setAttribute('aria-label', game.getLanguageStr('GAMES_WORDS_LOG'));
    this.update();
  }

  /** Writes what has changed once nothing moves any more. Of several news the last one does it. */
  update(): void {
    const news = ++this.m_news;
    this.m_table_v.addStep(() => {
      if (news === this.m_news) this.updateNow();
    });
  }

  /** Writes what has changed while more is still to move. */
  updateNow(): void {
    if (this.isDestroy()) return;
    const view = this.m_table_v;
    // who has asked the others cannot move before they answer
    this.write([...view.describe(), view.isWaitingForAnswer() ? '' : describeDue(view.m_places_v)]);
  }

  /** At once, and once only. */
  say(text: string): void {
    if (text) this.m_log.append(this.newLine(text));
  }

  /** Says and shows it to a player who has something else before them: another tab, a window, a menu or a phone's panel. */
  call(text: string): void {
    const table = this.m_table_v.getCore().getWindow();
    const { left, top, width, height } = table.getBoundingClientRect();
    if (table.contains(document.elementFromPoint(left + width / 2, top + height / 2))) return;
    this.endCall();
    this.m_call = sayOverWindows(text);
    this.m_call.classList.add('vmcl_tooltip');
  }

  /** The player is back at the table. */
  endCall(): void {
    this.m_call?.remove();
  }

  /** It is somebody's turn. Only the own one is told, and of several steps in a row the first. */
  startTurn(isOwn: boolean): void {
    const game = this.m_table_v.getCore();
    if (isOwn && this.m_is_waiting) {
      const text = game.getLanguageStr(OWN_TURN);
      this.say(text);
      // a tournament calls its players from other tabs by itself
      if (!game.isTurnir() || this.m_root.isConnected) this.callToTurn(text);
    }
    this.m_is_waiting &&= !isOwn;
    this.m_is_rivals ||= !isOwn || this.hasRivalTurn();
    this.settleTurn();
  }

  /** With the next frame, which lays the page out anyway. */
  private callToTurn(text: string): void {
    requestAnimationFrame(() => {
      if (!this.isDestroy() && this.m_table_v.isOwnTurn()) this.call(text);
    });
  }

  /** Call after each message, which may stop and start several clocks: the own turn goes on while its clock does. */
  settleTurn(): void {
    if (!this.m_is_rivals || this.m_table_v.isOwnTurn()) return;
    this.m_is_rivals = false;
    this.m_is_waiting = true;
    if (this.m_call?.textContent === this.m_table_v.getCore().getLanguageStr(OWN_TURN)) this.endCall();
  }

  /** A rival's clock may have started first, in the same message. */
  private hasRivalTurn(): boolean {
    return this.m_table_v.m_places_v.some((seat) => seat.isDue() && !seat.getPlace()?.isSelfUID());
  }

  /** The next turn is told, also when it is the own one again. */
  endTurn(): void {
    this.m_is_waiting = true;
  }

  /** What was said belongs to a round that is over. */
  forget(): void {
    this.m_is_waiting = true;
    this.m_log.replaceChildren();
  }

  private write(lines: readonly string[]): void {
    const parts = this.m_lines.children;
    while (parts.length < lines.length) this.m_lines.append(this.newLine());
    for (const [i, part] of [...parts].entries()) {
      const line = lines[i] ?? '';
      if (part.textContent !== line) part.textContent = line;
    }
  }

  private newPart(role = ''): HTMLElement {
    const part = this.m_table_v.getDocument().createElement('div');
    if (role) part.setAttribute('role', role);
    return part;
  }

  private newLine(text = ''): HTMLElement {
    const line = this.m_table_v.getDocument().createElement('p');
    line.textContent = text;
    return line;
  }
}
