import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { CTEvent } from '../../events/CTEvent';
import { CTTimer } from '../../events/CTTimer';
import { CTTimerEvent } from '../../events/CTTimerEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTFunStat } from '../../object/CTFunStat';
import type { CTTopDayData } from '../../struct/CTTopDayData';
import type { CTTopDayDataAll } from '../../struct/CTTopDayDataAll';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';
import { CHIconLabel } from '../controls/CHIconLabel';
import { CEComboList } from '../lists/CEComboList';
import type { IToolsLobby } from '../tables/IToolsLobby';
import { CHUserElementTop } from './CHUserElementTop';

/** Milliseconds between a record and the next look for a newer one. */
const RENEW = 600_000;
/** The bank is this part of the day's profit, within limits. */
const BANK_SHARE = 20;
const BANK_MIN = 100;
const BANK_MAX = 50_000;

/** The best players of the current game, today and yesterday. A part of the panels beside rooms and tables. */
export class CVNavigatorTopDay extends CVObject {
  private readonly m_header_today: CHIconLabel | null;
  private readonly m_header_yesterday: CHIconLabel | null;
  private readonly m_list_today: CEComboList<CHUserElementTop> | null;
  private readonly m_list_yesterday: CEComboList<CHUserElementTop> | null;
  private readonly m_timer = new CTTimer(RENEW, 1);
  /** Year, month and day of the record that is shown, and of the day before. */
  private m_day = '';
  private m_last = '';

  constructor(
    display: HTMLElement,
    private readonly m_lobby: IToolsLobby | null,
  ) {
    super();
    this.create(display);
    this.m_header_today = CHIconLabel.newCHIconLabel(this.getHtmlObject('eo_header_top_today'));
    this.m_header_yesterday = CHIconLabel.newCHIconLabel(this.getHtmlObject('eo_header_top_yesterday'));
    this.m_list_today = this.createList('eo_list_top_today');
    this.m_list_yesterday = this.createList('eo_list_top_yesterday');
    if (m_lobby) this.listenTo(m_lobby.lobby(), CElementsConst.EVENT_RECIVER_TOPDAY, this.onReceiveTop);
    this.listenTo(this.m_timer, CTTimerEvent.TIMER, this.onTimer);
    this.clear();
    this.updateLanguage();
    this.updateState();
  }

  override onDestroy(): void {
    this.m_timer.stop();
    for (const part of [...this.getHeaders(), ...this.getLists()]) part?.destroy();
    super.onDestroy();
  }

  clear(): void {
    this.clearList();
  }

  updateLanguage(): void {
    this.setText('eo_top_empty', CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_TOP_DAY_NOLOGIN));
    this.setText('eo_top_bank', CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_TOP_DAY_BANK));
    this.setText('eo_top_value', CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_TOP_DAY_VALUE));
    this.setText('eo_top_comment', CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_TOP_DAY_UPDATE));
    this.updateHeaders();
  }

  /** The panel shows this part. */
  setVisibleTab(): void {
    this.updateState();
  }

  /** The player has come to another game, or has signed in. */
  setNewHandler(): void {
    this.updateState();
  }

  updateState(): void {
    const lobby = this.m_lobby?.lobby();
    if (!lobby) return;
    const isLogin = lobby.user?.isLogin ?? false;
    CVObject.setVisibleD(this.getHtmlObject('eo_top_empty'), !isLogin);
    CVObject.setVisibleD(this.getHtmlObject('eo_list_top_today_data'), isLogin);
    for (const part of [...this.getHeaders(), ...this.getLists()]) CVObject.setVisibleD(part?.display(), isLogin);
    if (!isLogin) return;
    const record = lobby.cacheTopDay(this.m_lobby?.getHandlerLocation() ?? '');
    if (record) this.setEls(record);
    else this.clearList();
  }

  setEls({ m_profit, m_value, m_day, m_top, m_last }: CTTopDayDataAll): void {
    const bank = Math.min(Math.max(Math.floor(m_profit / BANK_SHARE), BANK_MIN), BANK_MAX);
    this.setText('eo_top_bank_v', String(bank));
    this.setText('eo_top_value_v', String(m_value));
    this.m_day = m_day;
    this.m_last = dayBefore(m_day);
    this.updateHeaders();
    this.setListEls(m_top, this.m_list_today);
    this.setListEls(m_last, this.m_list_yesterday);
    this.m_timer.reset();
    this.m_timer.start();
  }

  setListEls(entries: readonly CTTopDayData[], list: CEComboList<CHUserElementTop> | null): void {
    entries.forEach(({ m_uid, m_nick, m_status, m_value }, index) => {
      const row = list?.getItem(index) ?? this.addRow(list, m_uid);
      row?.setEl(String(index + 1), CTUserInfo.getHtmlNickBase(m_nick, m_status), String(m_value));
      row?.setEid(m_uid);
    });
    const count = list?.getListElements().length ?? 0;
    for (let last = count - 1; last >= entries.length; last--) list?.deleteItemInd(last);
  }

  onReceiveTop(event: CTEvent<CTTopDayDataAll | null>): void {
    if (event.context && event.context.m_gid === this.m_lobby?.getHandlerLocation()) this.setEls(event.context);
  }

  onClickNick(event: CTEvent<string>): void {
    CElementsConst.showWinUserInfo(event.context);
  }

  onTimer(): void {
    this.m_timer.stop();
    this.updateState();
  }

  private clearList(): void {
    for (const list of this.getLists()) list?.removeAll();
    for (const part of ['eo_top_bank_v', 'eo_top_value_v']) this.setText(part, '');
  }

  private updateHeaders(): void {
    const today = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_TOP_DAY_TAB_NOW);
    const yesterday = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_TOP_DAY_TAB_LAST);
    this.m_header_today?.setText(`${today} (${this.m_day})`);
    this.m_header_yesterday?.setText(`${yesterday} (${this.m_last})`);
  }

  private getHeaders(): (CHIconLabel | null)[] {
    return [this.m_header_today, this.m_header_yesterday];
  }

  private getLists(): (CEComboList<CHUserElementTop> | null)[] {
    return [this.m_list_today, this.m_list_yesterday];
  }

  private createList(className: string): CEComboList<CHUserElementTop> | null {
    const container = this.getHtmlObject(className);
    if (!container) return null;
    CVObject.removeAllChildren(container);
    const template = CTBaseConst.getTemplateHTMLs('vm_lib_template_user_el_topday');
    const list = new CEComboList<CHUserElementTop>(container, true, template);
    this.listenTo(list, CTEvent.EVENT_CLICK, this.onClickNick);
    return list;
  }

  private addRow(list: CEComboList<CHUserElementTop> | null, uid: string): CHUserElementTop | null {
    const element = list?.getTemplateEl();
    const row = list?.getNewElement() ?? (element ? new CHUserElementTop(element) : null);
    if (row) list?.addItemElAppend(row, uid);
    return row;
  }

  private setText(className: string, text: string): void {
    const part = this.getHtmlObject(className);
    if (part) part.textContent = text;
  }
}

/** Empty when the text is no date. */
function dayBefore(day: string): string {
  const date = CTFunStat.parsingDate(day, '-', 2, 1, 0);
  date?.setDate(date.getDate() - 1); // a day of the calendar, not of 24 hours
  return CTFunStat.getStrDateTime(date, 'yyyy-mm-dd');
}
