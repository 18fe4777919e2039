/*
 * Keeps one chosen item in step between a grid and the details beside it. A click in the grid, or
 * a call to setSelectThing, goes through select, which stores the item and has showThing redraw
 * the details. New data drops the choice first, and both new data and a change of language end in
 * the same redraw. The edit flag decides whether answering and deleting are offered.
 */
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CTUserItem } from '../../struct/CTUserItem';
import type { TEid } from '../lists/CEListElement';
import { CEThingsContainers } from '../things/CEThingsContainers';
import { CELKTab } from './CELKTab';

/** What stands in place of a giver's words on the club's own things, by their kind. */
const COMMENTS = new Map<number, string>([
  [CTUserItem.TYPE_THING_TOP_DAY, CELanguageConst.THINGS_TOPTUR_TOPDAY_COMMENT],
  [CTUserItem.TYPE_THING_TUR, CELanguageConst.THINGS_TOPTUR_TURNIR_COMMENT],
  [CTUserItem.TYPE_THING_TUR_SER, CELanguageConst.THINGS_TOPTUR_CHEMPION_COMMENT],
  [CTUserItem.TYPE_THING_BIRTHDAY, CELanguageConst.THINGS_BIRTHDAY_COMMENT],
]);
const NOBODY = '---';

/** The page of gifts and awards: their grid, and beside it the one that is chosen. */
export class CELKUserThings extends CELKTab {
  static readonly EID_OPEN_MARKET = 'market';
  static readonly EID_DEL_THING = 'del_thing';
  static readonly EID_PAY_ANSVER = 'pay_ansver';
  static readonly EID_USER_INFO = 'user_info';

  /**
   * Null until the first updateData; an empty list already counts as loaded.
   */
  private m_all_things: CTUserItem[] | null = null;
  private m_edit = false;
  private m_cur: CTUserItem | null = null;
  private readonly m_list = this.own(new CEThingsContainers(this.requirePart('eo_th_list')));
  private readonly m_market = this.newAction('eo_b_market', CELKUserThings.EID_OPEN_MARKET);
  private readonly m_answer = this.newAction('eo_pay_ansver', CELKUserThings.EID_PAY_ANSVER);
  private readonly m_delete = this.newAction('eo_del_thing', CELKUserThings.EID_DEL_THING);
  private readonly m_from = this.newAction(
    'eo_th_from_v',
    CELKUserThings.EID_USER_INFO,
    CTSoundConst.SOUND_TYPE_CLICK_LINK,
  );

  constructor(element: Element) {
    super(element);
    this.listenTo(this.m_list, CTEvent.EVENT_CLICK, (event: CTEvent<TEid>) => this.select(event.context));
    this.showThing();
  }

  /** Nothing is chosen afterwards. */
  updateData(data: CTUserInfo, edit = false): void {
    // A copy, so that changes to this array leave the record's own list alone.
    this.m_all_things = [...(data.m_itemsAll ?? [])];
    this.m_edit = edit;
    this.m_cur = null;
    this.m_list.setDataUser(this.m_all_things);
    // A missing list compares as undefined, not 0, so it is told apart from one that is present
    // and empty.
    CVObject.setVisibleD(this.requirePart('vmcl_lk_none'), data.m_itemsAll?.length === 0);
    this.m_answer.visible = this.m_delete.visible = edit;
    this.updateLanguage();
  }

  /**
   * Redraws the chosen thing too, since its comment may be a translated text.
   */
  updateLanguage(): void {
    const { THINGS_WIN_LK_USER_MARKET: own, THINGS_WIN_LK_USER_PAY: gift } = CELanguageConst;
    this.m_market.label = CELanguageConst.getLanguageStr(this.m_edit ? own : gift);
    this.m_list.updateLanguage();
    this.showThing();
  }

  isItemsLoad(): boolean {
    return this.m_all_things !== null;
  }

  getCurItem(): CTUserItem | null {
    return this.m_cur;
  }

  setSelectThing(item_id: number): void {
    // Must come before select, which finds the thing through its grid element and does nothing
    // when there is none.
    this.m_list.buildUpTo(item_id);
    this.select(item_id);
  }

  /** Scrolls the grid to the chosen thing. */
  revealThing(): void {
    this.m_list.getSelect()?.display()?.scrollIntoView({ block: 'nearest' });
  }

  private select(eid: TEid): void {
    const item = this.m_list.getItemEid(eid)?.getData();
    // An unknown id or an element with other data leaves the previous choice standing.
    if (!(item instanceof CTUserItem)) return;
    this.m_list.selectEid(eid);
    this.m_cur = item;
    this.showThing();
  }

  /**
   * Also handles no choice: the panel is hidden, its texts are emptied and the three buttons are
   * disabled.
   */
  private showThing(): void {
    const item = this.m_cur;
    const isGift = !!item?.isThing();
    CVObject.setVisible(this.requirePart('eo_thing_div'), item !== null);
    this.requirePart('eo_th_name').textContent = item && CEThingsContainers.getName(item.m_id);
    this.requirePart('eo_th_date_v').textContent = item?.m_own_from ?? '';
    this.requirePart('eo_th_date_to_v').textContent = item?.m_own_till ?? '';
    this.requirePart<HTMLTextAreaElement>('eo_th_comment_v').value = item ? commentOf(item) : '';
    this.requirePart('eo_th_from_v').innerHTML = item ? senderOf(item) : '';
    this.m_from.enabled = isGift;
    this.m_answer.enabled = isGift && this.m_edit;
    // Unlike answering, deleting does not need a gift: on an editable page any chosen item will
    // do.
    this.m_delete.enabled = item !== null && this.m_edit;
  }
}

/** Markup. */
function senderOf(item: CTUserItem): string {
  return item.isThing() ? CTUserInfo.getHtmlNickBase(item.m_user_from_nick, item.m_user_from_status) : NOBODY;
}

/**
 * A kind without an entry in COMMENTS shows the item's own text; the others fill in a translated
 * pattern.
 */
function commentOf(item: CTUserItem): string {
  const key = COMMENTS.get(item.m_type);
  if (!key) return item.m_info;
  // The replacements are functions so that a "$&" inside a value is inserted as it stands and not
  // read as a replacement pattern.
  return CELanguageConst.getLanguageStr(key)
    .replace('{data}', () => item.m_data)
    .replace('{game}', () => CELanguageConst.getLanguageStr(item.m_game + CELanguageConst.PREFIX_GAMES_NAME))
    .replace('{place}', () => item.m_place)
    .replace('{coins}', () => item.m_amount);
}
