import { maskSecrets } from '../overall/object/maskSecrets';
import { CVObject } from './CVObject';

/**
 * The debug console over the whole page: Home opens it, Escape closes it. The right pane takes the log, the left one
 * what objects write to the console and the lines of the command line.
 */
export class CVConsole extends CVObject {
  private m_edit: HTMLInputElement | null = null;
  private m_log: HTMLTextAreaElement | null = null;
  private m_logpack: HTMLTextAreaElement | null = null;
  private m_checkbox: HTMLInputElement | null = null;
  /** The entered lines, newest first. */
  private readonly m_history: string[] = [];
  /** -1 is the fresh line, the number of entries the empty one past the oldest. */
  private m_historyCurrent = -1;

  override create(layer: Element | null): boolean {
    if (!super.create(layer)) return false;
    const page = this.document();
    this.m_edit = page.getElementById('VM_console_command_edit') as HTMLInputElement | null;
    this.m_log = page.getElementById('VM_console_log') as HTMLTextAreaElement | null;
    this.m_logpack = page.getElementById('VM_console_command_logpack') as HTMLTextAreaElement | null;
    this.m_checkbox = page.getElementById('VM_console_checkbox_div') as HTMLInputElement | null;
    scrollToEnd(this.m_log);
    scrollToEnd(this.m_logpack);
    this.listenElement(this.m_edit, 'keydown', this.onKeyCommand);
    this.listenElement(page, 'keydown', this.onKeyPage);
    this.visible_d = false;
    return true;
  }

  override onDestroy(): void {
    if (this.m_display) this.unlistenElement(this.document(), 'keydown', this.onKeyPage);
    this.unlistenElement(this.m_edit, 'keydown', this.onKeyCommand);
    CVObject.removeChildScene(this.m_display);
    if (this.m_logpack) this.m_logpack.value = '';
    super.onDestroy();
  }

  log(...values: unknown[]): void {
    if (values.length === 0 || !this.m_display) return;
    const text = maskSecrets(values.map(String).join(' '));
    console.log(text);
    if (this.m_log) this.m_log.value += text;
  }

  /** Takes an entry of the log. */
  loginoutpack(text = ''): void {
    if (!this.m_display || !this.m_logpack) return;
    const scroll = this.m_checkbox?.checked;
    this.m_logpack.value += `${text}\n\n`;
    if (scroll) scrollToEnd(this.m_logpack);
  }

  add(_name: string, _run: unknown, _owner: unknown = null, _legend: string | null = null): void {
    // objects offer their commands, but the console keeps none
  }

  run(..._words: string[]): void {
    // there are no commands
  }

  del(_name: string): void {
    // there are no commands
  }

  help(): void {
    // there are no commands
  }

  private onKeyPage(event: KeyboardEvent): void {
    const layer = this.displayHTML();
    if (event.key === 'Escape' && layer?.style.visibility === 'visible') {
      this.visible = false;
      this.visible_d = false;
    } else if (event.key === 'Home' && layer?.style.visibility === 'hidden') {
      this.visible = true;
      this.visible_d = true;
      this.m_edit?.focus();
      if (this.m_checkbox?.checked) scrollToEnd(this.m_logpack); // it could not follow while it was hidden
    }
  }

  private onKeyCommand(event: KeyboardEvent): void {
    if (event.key === 'Enter') this.enterLine();
    else if (event.key === 'ArrowUp') this.showHistory(Math.min(this.m_historyCurrent + 1, this.m_history.length));
    else if (event.key === 'ArrowDown') this.showHistory(Math.max(this.m_historyCurrent - 1, -1));
  }

  private enterLine(): void {
    const line = this.m_edit?.value;
    if (!line || !this.m_edit) return;
    this.m_edit.value = '';
    this.m_history.unshift(line);
    this.m_historyCurrent = -1;
    if (this.m_log) this.m_log.value += `${maskSecrets(line)}\n`;
    if (this.m_checkbox?.checked) scrollToEnd(this.m_log);
    this.run(...line.split(' '));
  }

  private showHistory(current: number): void {
    this.m_historyCurrent = current;
    if (this.m_edit) this.m_edit.value = this.m_history[current] ?? '';
  }
}

function scrollToEnd(pane: HTMLTextAreaElement | null): void {
  if (pane) pane.scrollTop = pane.scrollHeight;
}
