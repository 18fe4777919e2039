import { CVObject } from '../../../visuals/CVObject';
import type { CTUserInfo } from '../../struct/CTUserInfo';
import { CEComboList } from '../lists/CEComboList';
import { CEListElement, type TEid } from '../lists/CEListElement';
import { CERowGroups } from '../lists/CERowGroups';
import type { TSortItems } from '../lists/findPlace';
import { CEUserElement } from './CEUserElement';

export type TSortUsers = TSortItems<CEUserElement>;

/**
 * Players in rows, which keep copies of their records. `selfid` is the signed-in player's id, empty for a guest. The
 * rows of a long list are empty until they come near the view.
 */
export class CEListUsers extends CEComboList<CEUserElement> {
  /** The rows that a list being filled will have; 0: none is. */
  private m_filling = 0;
  /** Whether a row can be empty at first; not where a part of it takes its clicks. */
  private readonly m_is_lazy: boolean;

  /** With `m_star` the rows show each player's grade in the game at hand. */
  constructor(
    display: Element,
    template: Element | null,
    protected readonly m_star = false,
  ) {
    super(display, true, template);
    this.m_is_lazy = !CVObject.getHtmlObj(template, CEListElement.NAME_EO_ELM);
  }

  override onDestroy(): void {
    this.unSelects();
    super.onDestroy();
  }

  override getNewElement(): CEUserElement | null {
    const row = super.getNewElement();
    row?.clearAll();
    const template = row ? null : this.getTemplateEl(!this.m_is_lazy || !this.isLong());
    return template ? new CEUserElement(template) : row;
  }

  /** Puts the row's element into the page as well. */
  override addItemEx(
    eid: TEid,
    data: unknown,
    item: CEUserElement,
    sort: TSortUsers | null = null,
    position = -1,
    initialised = false,
  ): number {
    const index = this.addItemAppendChild(super.addItemEx(eid, data, item, sort, position, initialised), item);
    if (this.m_filling === 0) this.fillRow(item);
    return index;
  }

  addEl(user: CTUserInfo, selfid = '', sort: TSortUsers | null = null): void {
    const row = this.newRow(user, selfid);
    if (row) this.addItemEx(user.m_id, row.getData(), row, sort);
  }

  delEl(uid: string, _selfid = ''): void {
    this.deleteItemEid(uid);
  }

  clearList(): void {
    this.removeAll();
  }

  /** Shows the players in the given order. */
  setEls(users: readonly CTUserInfo[], selfid = ''): void {
    users.forEach((user, index) => {
      const row = this.getItem(index);
      if (!row) {
        this.addEl(user, selfid);
        return;
      }
      row.unSelect();
      row.setObj(user.clone(), selfid, this.m_star);
    });
    for (let last = this.getListElements().length - 1; last >= users.length; last--) this.deleteItemInd(last);
  }

  /** Shows the players of a map by user id anew; a row that was selected is selected again. */
  setElsSort(users: ReadonlyMap<string, CTUserInfo>, selfid = '', sort: TSortUsers | null = null): void {
    const selected = this.getSelect()?.getEid();
    this.clearList();
    const entries = [...users].sort(([one], [other]) => Number(one) - Number(other));
    this.m_filling = entries.length;
    try {
      if (sort)
        this.addItemsSorted(
          entries.flatMap(([, user]) => this.newRow(user, selfid) ?? []),
          sort,
        );
      else for (const [, user] of entries) this.addEl(user, selfid);
    } finally {
      this.m_filling = 0;
      this.onRowsSeen();
    }
    if (selected !== undefined) this.selectEid(selected);
  }

  /** False when the player has no row. In a sorted list another status or nick moves the row. */
  updateUser(user: CTUserInfo, selfid = ''): boolean {
    const row = this.getItemEid(user.m_id);
    row?.setObj(user.clone(), selfid, this.m_star);
    if (row) this.resortItem(row);
    return row !== null;
  }

  updateFBList(): void {
    for (const row of this.getListElements()) row.updateFB();
  }

  updateSelfId(selfid = ''): void {
    for (const row of this.getListElements()) row.updateSelfId(selfid);
  }

  protected override onRowsSeen(): void {
    for (const row of this.getListElements()) this.fillRow(row);
  }

  /** The order asks for the record and for whose row it is. */
  private newRow(user: CTUserInfo, selfid: string): CEUserElement | null {
    const row = this.getNewElement();
    row?.setObj(user.clone(), selfid, this.m_star);
    row?.unSelect();
    return row;
  }

  private isLong(): boolean {
    return Math.max(this.m_filling, this.getListElements().length) >= CERowGroups.LONG;
  }

  private fillRow(row: CEUserElement): void {
    if (!row.isEmpty() || this.m_groups.isUnseen(row.display())) return;
    const template = this.getTemplateEl();
    if (template) row.fill(template, this.m_star);
  }
}
