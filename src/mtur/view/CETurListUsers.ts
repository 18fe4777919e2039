import { CELongUsers } from '../../overall/elements/people/CELongUsers';
import { boolSort } from './boolSort';
import { CEUserTurElement } from './CEUserTurElement';

/** The players of a tournament, with a mark at those whom the own player waits for. */
export class CETurListUsers extends CELongUsers {
  private m_marked = new Set<string>();

  constructor(display: HTMLElement, template: HTMLElement) {
    super(display, template, boolSort, CEUserTurElement);
  }

  updateRamka(uids: readonly string[] | null = null): void {
    this.m_marked = new Set(uids);
    this.redraw();
  }

  override render(): void {
    super.render();
    for (const row of this.getShown()) if (row instanceof CEUserTurElement) this.setRamka(row);
  }

  private setRamka(row: CEUserTurElement): void {
    row.setRamka(this.m_marked.has(String(row.getEid())));
  }
}
