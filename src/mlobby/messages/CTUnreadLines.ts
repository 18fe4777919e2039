import { readTab, writeTab } from '../../overall/struct/store/tabStore';
import type { TPrivateLine } from './privateLines';

const NAME = 'vm_unread_lines';

interface TStored {
  readonly uid: string;
  readonly lines: readonly TPrivateLine[];
}

/** The private lines by partner. The browser's tab keeps the unread ones, so that a reload does not take them away. */
export class CTUnreadLines {
  private readonly m_lines = new Map<string, TPrivateLine[]>();
  private m_player = '';
  /** What somebody had not read when the page was loaded anew. */
  private m_left = read();

  add(line: TPrivateLine): void {
    this.m_lines.set(line.m_uid, [...this.getFrom(line.m_uid), line]);
  }

  getFrom(uid: string): readonly TPrivateLine[] {
    return this.m_lines.get(uid) ?? [];
  }

  /** The lines are this player's from now on. Hands over, once, what is left from before a reload. */
  takeLeft(player: string): readonly TPrivateLine[] {
    const left = this.m_left;
    this.m_left = null;
    this.m_player = player;
    return left?.uid === player ? left.lines : [];
  }

  /** `count` tells how many lines of a partner are unread: the last ones. */
  store(count: (uid: string) => number): void {
    for (const [uid, lines] of this.m_lines) {
      const unread = count(uid);
      if (unread > 0) this.m_lines.set(uid, lines.slice(-unread));
      else this.m_lines.delete(uid);
    }
    write({ uid: this.m_player, lines: [...this.m_lines.values()].flat() });
  }

  forget(): void {
    this.m_lines.clear();
    write(null);
  }
}

function read(): TStored | null {
  return JSON.parse(readTab(NAME) || 'null') as TStored | null;
}

function write(stored: TStored | null): void {
  writeTab(NAME, stored?.lines.length ? JSON.stringify(stored) : '');
}
