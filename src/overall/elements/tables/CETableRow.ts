import { CTBaseConst } from '../../../base/CTBaseConst';
import { CVObject } from '../../../visuals/CVObject';
import { ELobbyListTables } from '../../../visuals/ELobbyListTables';
import { writeText } from '../../../visuals/writePart';
import { CTEvent } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CElementsConst } from '../CElementsConst';
import { CEListElement, type TEid } from '../lists/CEListElement';
import { CTTableRow } from './CTTableRow';
import { getStepName } from './getStepName';

const { USE_CL_ITEM_PLAY_FREE: FREE, USE_CL_ITEM_PLAY_LEAVE: LEFT } = ELobbyListTables;
/** Nobody sits there. */
const EMPTY: readonly string[] = [FREE, LEFT];

/** A row of the list of tables. Its events carry the table's id. */
export class CETableRow extends CEListElement {
  private readonly m_num = this.getHtmlObject('eo_num');
  private readonly m_bet = this.getHtmlObject('eo_bet');
  private readonly m_conv = this.getHtmlObject('eo_conv');
  private readonly m_step = this.getHtmlObject('eo_step');
  private readonly m_places = this.getHtmlObject('eo_places');
  private readonly m_see = this.getHtmlObject('eo_see');
  private readonly m_lock = this.getHtmlObject('eo_lock');
  private readonly m_friend = this.getHtmlObject('eo_frnd');
  private readonly m_social = this.getHtmlObject('eo_frnd_soc');
  private readonly m_wait = this.getHtmlObject('eo_wait');
  private readonly m_play = this.getHtmlObject('eo_play');
  private readonly m_view = this.getHtmlObject('eo_view');
  private readonly m_info = this.getHtmlObject('eo_info');
  private m_language = '';

  constructor(display: Element) {
    super(display);
    this.listenElement(this.m_play, CTEvent.MOUSE_CLICK, this.onPlay);
    this.listenElement(this.m_view, CTEvent.MOUSE_CLICK, this.onView);
    this.listenElement(this.m_info, CTEvent.MOUSE_CLICK, this.onInfo);
    if (!CTBaseConst.isMobilDevice()) this.listenElement(this.getElement(), CTEvent.EVENT_DBLCLICK, this.onPlay);
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_play, CTEvent.MOUSE_CLICK, this.onPlay);
    this.unlistenElement(this.m_view, CTEvent.MOUSE_CLICK, this.onView);
    this.unlistenElement(this.m_info, CTEvent.MOUSE_CLICK, this.onInfo);
    this.unlistenElement(this.getElement(), CTEvent.EVENT_DBLCLICK, this.onPlay);
    super.onDestroy();
  }

  override initData(eid: TEid, data: unknown = null): boolean {
    if (!(data instanceof CTTableRow)) return false;
    super.initData(eid, data);
    this.updateLanguageEl();
    this.draw();
    return true;
  }

  /** Labels that the markup names by key; a row that waited for its next use may have missed a language. */
  override updateLanguageEl(): void {
    const language = CELanguageConst.getCurLanguage();
    if (this.m_language === language || !this.m_display) return;
    this.m_language = language;
    CELanguageConst.labelParts(this.m_display);
    const single = CTBaseConst.isSingleGame();
    const { LOBBY_TABLE_PLAY, LOBBY_TABLE_PLAY_SINGLE, LOBBY_TABLE_VIEW, LOBBY_TABLE_VIEW_SINGLE } = CELanguageConst;
    setCaption(this.m_play, single ? LOBBY_TABLE_PLAY_SINGLE : LOBBY_TABLE_PLAY);
    setCaption(this.m_view, single ? LOBBY_TABLE_VIEW_SINGLE : LOBBY_TABLE_VIEW);
  }

  /** Writes what has changed. */
  draw(): void {
    const row = this.getData();
    if (!(row instanceof CTTableRow)) return;
    writeText(this.m_num, `№${row.m_num || row.m_id}`);
    writeText(this.m_bet, ELobbyListTables.getBetStr(row.m_bet).replace(' ', '\u00a0'));
    writeText(this.m_conv, row.m_conv);
    writeText(this.m_step, getStepName(row.m_step));
    setShown(this.m_see, row.m_see);
    setShown(this.m_lock, row.m_private);
    setShown(this.m_friend, row.m_friend);
    setShown(this.m_social, row.m_social);
    setShown(this.m_wait, row.m_wait);
    setShown(this.m_play, row.canPlay());
    setShown(this.m_view, row.canView());
    setShown(this.m_info, !row.m_gone);
    if (row.m_gone) this.setDisable();
    else this.setEnable();
    this.drawPlaces(row);
  }

  private drawPlaces(row: CTTableRow): void {
    const seats = this.m_places;
    if (!seats) return;
    const classes = getSeatClasses(row);
    const key = classes.join();
    if (seats.dataset.seats === key) return;
    seats.dataset.seats = key;
    seats.setAttribute('aria-label', `${classes.filter((name) => !EMPTY.includes(name)).length}/${classes.length}`);
    CVObject.removeAllChildren(seats);
    const { USE_HREF_ITEM_PLAY, USE_HREF_ITEM_PLAY_CONTUR } = ELobbyListTables;
    for (const name of classes) {
      const drawing = EMPTY.includes(name) ? USE_HREF_ITEM_PLAY_CONTUR : USE_HREF_ITEM_PLAY;
      CVObject.appendChildLUL(seats, ELobbyListTables.getPlaySVG(this.document(), drawing, name));
    }
  }

  /** The second click of a double click chooses nothing new. */
  override onItemClick(event?: Event): void {
    if (event instanceof MouseEvent && event.detail > 1) return;
    this.cast(CTEvent.EVENT_CLICK, true);
  }

  private onPlay(): void {
    this.cast(CElementsConst.EVENT_TABLE_PLAY, this.row?.canPlay());
  }

  private onView(): void {
    this.cast(CElementsConst.EVENT_TABLE_VIEW, this.row?.canView());
  }

  private onInfo(): void {
    this.cast(CElementsConst.EVENT_TABLE_INFO, true);
  }

  private get row(): CTTableRow | null {
    const data = this.getData();
    return data instanceof CTTableRow ? data : null;
  }

  private cast(type: string, allowed = false): void {
    if (!allowed || !this.row || this.row.m_gone) return;
    this.dispatchEvent(new CTEvent(type, 0, this.row.m_id, null, this));
  }
}

function getSeatClasses(row: CTTableRow): string[] {
  const { USE_CL_ITEM_PLAY_BUSY: busy, USE_CL_ITEM_PLAY_GRATE_PREF: grade } = ELobbyListTables;
  const players = Array.from({ length: row.m_players }, (_, i) => (row.m_grates[i] ? grade + row.m_grates[i] : busy));
  const robots = Array.from({ length: row.m_robots }, () => busy);
  const left = Array.from({ length: row.m_exiters }, () => LEFT);
  const free = Array.from({ length: row.m_places }, () => FREE);
  return [...players, ...robots, ...left, ...free].slice(0, row.m_places);
}

function setCaption(button: HTMLElement | null, key: string): void {
  writeText(CVObject.getHtmlObj(button, 'eo_text'), CELanguageConst.getLanguageStr(key));
}

function setShown(element: HTMLElement | null, shown: boolean): void {
  const display = shown ? '' : 'none';
  if (element && element.style.display !== display) element.style.display = display;
}
