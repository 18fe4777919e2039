import { CELongList } from '../lists/CELongList';
import { findPlace, sortItems, type TSortItems } from '../lists/findPlace';
import { CEUserElement } from './CEUserElement';
import { CEUserRow, type TListedUser } from './CEUserRow';

/**
 * A sorted list of players who may be thousands. Its rows behave as those of `CEListUsers`, and those in view stay in
 * their places while others come and go.
 */
export class CELongUsers extends CELongList<TListedUser> {
  private m_users = new Map<string, TListedUser>();
  private m_sorted: TListedUser[] = [];
  /** The order that was drawn last; null: it is still the same. */
  private m_drawn: readonly TListedUser[] | null = null;

  constructor(
    display: HTMLElement,
    template: HTMLElement,
    private readonly m_sort: TSortItems<TListedUser>,
    Row: typeof CEUserRow = CEUserRow,
  ) {
    const newRow = (): CEUserRow => new Row(template.cloneNode(true) as HTMLElement);
    super(display, { getKey: ({ user }) => user.m_id, newRow });
  }

  /** Everybody, by id. The list keeps the map and the records. */
  setUsers(users: Map<string, TListedUser>): void {
    this.m_users = users;
    this.m_sorted = sortItems([...users.values()], this.m_sort);
    this.m_drawn = null;
    this.setRows(this.m_sorted);
  }

  hasUser(uid: string): boolean {
    return this.m_users.has(uid);
  }

  /** A player who is there already is shown anew, and moves if the order asks for it. */
  setUser(entry: TListedUser): void {
    this.delUser(entry.user.m_id);
    this.change().splice(findPlace(this.m_sorted, entry, this.m_sort, true), 0, entry);
    this.m_users.set(entry.user.m_id, entry);
  }

  delUser(uid: string): void {
    const entry = this.m_users.get(uid);
    if (entry) this.change().splice(this.m_sorted.indexOf(entry), 1);
    this.m_users.delete(uid);
  }

  updateFBList(): void {
    for (const row of this.getShown()) if (row instanceof CEUserElement) row.updateFB();
  }

  protected override arrange(): number {
    this.followHighlight();
    const drawn = this.m_drawn;
    if (!drawn) return 0;
    this.m_drawn = null;
    this.setRows(this.m_sorted);
    const first = this.getView().m_from;
    return first > 0 && drawn[first] ? findPlace(this.m_sorted, drawn[first], this.m_sort, true) - first : 0;
  }

  /** Gives the order to change, which is a copy until it is drawn. */
  private change(): TListedUser[] {
    if (!this.m_drawn) {
      this.m_drawn = this.m_sorted;
      this.m_sorted = [...this.m_sorted];
    }
    this.redraw();
    return this.m_sorted;
  }

  /** The rows highlight themselves; one that is out of view stays as it was. */
  private followHighlight(): void {
    const rows = this.getShown();
    const key = String(rows.find((row) => row.isSelect())?.getEid() ?? '');
    const old = this.getSelected();
    if (key !== old && (key || rows.some((row) => row.isEid(old)))) this.select(key);
  }
}
