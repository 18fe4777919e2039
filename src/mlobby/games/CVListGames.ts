import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEIconList } from '../../overall/elements/lists/CEIconList';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';

/** A game that the list offers. */
export interface TGameEntry {
  /** Name of the title or of the handler. */
  readonly m_id: string;
  readonly m_name: string;
  /** Players online. */
  readonly m_count: number;
}

/** The games to choose from. "event_item_change" names the one that was pressed. */
export class CVListGames extends CVObject {
  private m_name: HTMLElement | null = null;
  private m_list: CEIconList | null = null;

  override create(root: Element | null): boolean {
    const list = CVObject.getHtmlObj(root, 'eo_games_list');
    if (!list || !super.create(root)) return false;
    this.m_name = this.getHtmlObject('eo_games_name');
    this.m_list = new CEIconList(list);
    this.listenTo(this.m_list, CTEvent.EVENT_CLICK, this.onClickGame);
    return true;
  }

  override onDestroy(): void {
    this.m_list?.destroy();
    super.onDestroy();
  }

  /** Games that stay keep their places and their focus. */
  setGames(name: string, games: readonly TGameEntry[]): void {
    if (this.m_name) this.m_name.textContent = name;
    const list = this.m_list;
    if (!list) return;
    const shown = list.getListElements().map((item) => item.getEid());
    if (shown.join() !== games.map((game) => game.m_id).join()) {
      list.removeAll();
      for (const game of games) this.addGame(list, game.m_id);
    }
    games.forEach((game, index) => {
      const item = list.getItem(index);
      const count = item?.getHtmlObject('eo_count');
      item?.setText(game.m_name);
      if (count) count.textContent = game.m_count > 0 ? String(game.m_count) : '';
    });
  }

  private addGame(list: CEIconList, id: string): void {
    const item = list.getNewElement();
    if (!item) return;
    item.changeIcon(CTBaseConst.getGameImg(id));
    list.addItemElAppend(item, id);
  }

  private onClickGame(event: CTEvent<string>): void {
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_ITEM_CHANGE, 0, event.context, null, this));
  }
}
