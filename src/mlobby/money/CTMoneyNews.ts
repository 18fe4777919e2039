import { readTab, writeTab } from '../../overall/struct/store/tabStore';
import type { CVLobby } from '../CVLobby';
import type { ILobbyPart } from '../ILobbyPart';
import { newBox, type TBox } from '../lobbyWindows';

const TAB_NEWS = 'vm_tab_money';

interface TNews extends Pick<TBox, 'text' | 'name'> {
  readonly uid: string;
}

/**
 * What the club tells the player of their money by itself. It may have to wait for the end of a game, so it is there until
 * it is read, also over a lost connection or a page that is loaded anew. The lobby owns it.
 */
export class CTMoneyNews implements ILobbyPart {
  private m_unread: readonly TNews[] = JSON.parse(readTab(TAB_NEWS) || '[]');

  constructor(private readonly m_view: CVLobby) {}

  /** `name`: the text key of a title. */
  tell(text: string, name?: string): void {
    this.show(this.add(text, name));
  }

  /** For a session that ends: the player reads it when they are back. */
  add(text: string, name?: string): TNews {
    const news = { uid: this.m_view.lobby().uid, text, name };
    this.keep([...this.m_unread, news]);
    return news;
  }

  /** Somebody else's are not kept any longer. */
  startSession(uid: string): void {
    this.keep(this.m_unread.filter((news) => news.uid === uid));
    for (const news of this.m_unread) this.show(news);
  }

  private show(news: TNews): void {
    const onOk = (): void => this.keep(this.m_unread.filter((other) => other !== news));
    this.m_view.m_windows.openUnasked(newBox(this.m_view, { ...news, onOk }));
  }

  private keep(unread: readonly TNews[]): void {
    this.m_unread = unread;
    writeTab(TAB_NEWS, unread.length > 0 ? JSON.stringify(unread) : '');
  }
}
