/*
 * Keeps the list of championships up to date and shows it in step with scrolling. A showing of the
 * tab or a broadcast leads to a request, whose answer replaces the records, refits the rows to
 * them and then rewrites the sheet and the note. A stale mark decides whether a showing has to ask
 * again; news that comes while the page is off the document just sets it. All records are held at
 * once, but rows exist for a leading part of them, and a row's index, its list id and its record's
 * index are the same number.
 */
import type { CVLobby } from '../../mlobby/CVLobby';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTRequests } from '../../overall/struct/CTRequests';
import { requestNode } from '../../overall/struct/requestNode';
import { writeHtml } from '../../visuals/writePart';
import { CTChempion } from '../CTChempion';
import { CVListPage } from '../CVListPage';
import { openService } from '../openService';
import { CEChempionElement } from './CEChempionElement';

/** Rows that are built at once. */
const FIRST_ROWS = 6;
/** Pixels of rows that stand ready below the visible ones. */
const ROWS_AHEAD = 100;

/** The championships with their leaders, and the terms of the chosen one. Rows are built as the list is scrolled. */
export class CVChempions extends CVListPage<CEChempionElement> {
  static readonly METHOD_TUR_CHEMPIONS = 'chempions';
  static readonly METHOD_TUR_UPDATE_CHEMP = 'upd_chemp';

  private readonly m_sheet = this.requirePart('eo_tool_text');
  private readonly m_requests: CTRequests;
  private readonly m_handler_broadcast: CNHandler;
  /** Null until the first answer. */
  private m_chempions: readonly CTChempion[] | null = null;
  /** The next showing asks for the list. */
  private m_stale = true;
  /**
   * Whether the last answer was an error; the note then says so, while the old rows stay.
   */
  private m_failed = false;

  constructor(lobby: CVLobby) {
    super('VM_lobby_chempions_div', 'eo_template_chempion');
    this.m_requests = new CTRequests(openService(lobby, '/turnirs/'));
    this.m_handler_broadcast = openService(lobby, '/broadcast/');
    this.listenTo(this.m_handler_broadcast, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onReceiveBroadcast);
    this.listenTo(this.m_list, CTEvent.EVENT_CLICK, this.onItemClick);
    this.listenElement(this.m_rows, 'scroll', this.fillRows);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_rows, 'scroll', this.fillRows);
    this.m_requests.destroy();
    this.m_handler_broadcast.destroy();
    super.onDestroy();
  }

  onActiveWindowChemp(): void {
    if (this.m_stale) this.ask();
    // Rows that could not be measured while the page was hidden are added now, even if no request
    // is needed.
    this.fillRows();
  }

  updateLanguage(): void {
    this.m_list.updateLanguage();
    this.updateTexts();
  }

  private ask(): void {
    // Cleared before sending, so that news or an error arriving later can set it again and is not
    // lost.
    this.m_stale = false;
    const topic = CVChempions.METHOD_TUR_CHEMPIONS;
    const onEnd = (error: number, answer: CTNode | null): void => this.onAnswer(error, answer);
    this.m_requests.send(topic, requestNode('tchemp'), onEnd, { topic, kind: CNHandler.TYPE_SEND_HTTP });
  }

  private updateTexts(): void {
    writeHtml(this.m_sheet, CTChempion.getHtmlParams(this.m_list.getSelect()?.getChempion() ?? null));
    // A failure goes before the empty list. Before the first answer the records are null, not
    // empty, so the note stays blank.
    if (this.m_failed) this.setNote(CELanguageTurnir.TUR_LIST_FAILED);
    else this.setNote(this.m_chempions?.length === 0 ? CELanguageTurnir.TUR_CHEMPIONS_EMPTY : '');
  }

  /** Rows that are there take the new records, so that the list stays scrolled and the chosen position chosen. */
  private showRows(chempions: readonly CTChempion[]): void {
    // Set first, because `addRow` and `fillRows` take their records from this field.
    this.m_chempions = chempions;
    const rows = this.m_list.getListElements();
    // The loops rely on `rows` being the list's live array, whose length follows each removal and
    // addition. Surplus rows go from the end, so the indexes of the others hold: with 10 rows and
    // 8 records, 9 and then 8 are removed.
    while (rows.length > chempions.length) this.m_list.deleteItemInd(rows.length - 1);
    for (const [index, row] of rows.entries()) row.initData(String(index), chempions[index]);
    // These rows need no measuring and are built even on a hidden page: 6 for 20 records, 4 for 4.
    while (rows.length < Math.min(FIRST_ROWS, chempions.length)) this.addRow();
    this.fillRows();
  }

  private addRow(): void {
    const index = this.m_list.getListElements().length;
    // An element offered by the list is used first; a new one is made from the sample row when
    // there is none.
    const row = this.m_list.getNewElement() ?? new CEChempionElement(this.newRowElement());
    this.m_list.addItemElAppend(row, String(index), this.m_chempions?.[index]);
  }

  /** Off the page nothing can be measured; the next showing goes on. */
  private fillRows(): void {
    const box = this.m_rows;
    // With a box of 200 pixels and six rows of 100, 600 exceeds 300 and nothing is added. Scrolled
    // down by 400, 200 and then 300 pass the test, so two rows follow. A hidden box measures 0 and
    // would pass as short without the first condition, building all rows at once.
    const isShort = (): boolean =>
      box.clientHeight > 0 && box.scrollHeight - box.scrollTop <= box.clientHeight + ROWS_AHEAD;
    while (this.m_list.getListElements().length < (this.m_chempions?.length ?? 0) && isShort()) this.addRow();
  }

  private onAnswer(error: number, answer: CTNode | null): void {
    this.m_failed = error !== 0;
    if (this.m_failed) this.m_stale = true;
    else this.showRows((answer?.getNodes('chemp') ?? []).map((node) => CTChempion.parseChempion(node)));
    // Comes after the rows, since the chosen one may have been removed or given a new record.
    this.updateTexts();
  }

  private onItemClick(event: CTEvent<string>): void {
    this.m_list.selectEid(event.context);
    this.updateTexts();
  }

  private onReceiveBroadcast({ error, context }: CTEvent<CNCommandPack>): void {
    if (error || context.method !== CVChempions.METHOD_TUR_UPDATE_CHEMP) return;
    // Marked even when the request follows at once, because `ask` clears it; off the page the mark
    // waits for the next showing.
    this.m_stale = true;
    if (this.m_display?.isConnected) this.ask();
  }
}
