import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTEvent, type TListener } from '../../overall/events/CTEvent';
import { CTEventor } from '../../overall/events/CTEventor';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { pluralKey } from '../../overall/language/pluralKey';
import type { TextTable } from '../../overall/language/TextTable';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNErrors } from '../../overall/network/CNErrors';
import { CTNode } from '../../overall/object/CTNode';
import type { CTControlGame } from '../../overall/struct/games/CTControlGame';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTCacheHtmlTemlates } from '../../overall/template/CTCacheHtmlTemlates';
import type { CEPlaceGame } from './CEPlaceGame';
import type { CETableGame } from './CETableGame';
import { CTConstGames } from './CTConstGames';
import type { CTPlaceGame } from './CTPlaceGame';
import type { CTTableGame } from './CTTableGame';
import type { IGameHooks } from './gameHooks';
import { warnOfExit } from './tableStake';

/** Sound id → sound. */
export type TGameSounds = ReadonlyMap<string, HTMLAudioElement>;

/** An action that the result window offers beside OK. */
export interface TGamePost {
  readonly m_fun: TListener;
  readonly m_name: string;
  readonly m_data: unknown;
}

/** The answers that may build a table. */
const OPENING: readonly string[] = [
  CTConstGames.METHOD_GAME_READY,
  CTConstGames.METHOD_GAME_WATCH,
  CTConstGames.METHOD_GAME_REPLACE,
];

/**
 * A game at one table, for as long as the player stays there. The loader gives it the game's page, texts and sounds,
 * the host what the server says. A game derives from it, names itself and makes its own table and seats.
 */
export class CTBaseGame extends CTEventor implements IGameHooks {
  static readonly STATE_NONE = 0;
  static readonly STATE_LOAD = 1;
  static readonly STATE_LOAD_COMPLETE = 2;
  /** The table is asked for; its first good answer builds it. */
  static readonly STATE_GAME_INFO = 3;
  static readonly STATE_GAME_IN = 4;

  /** The game's id. */
  m_name = '';
  m_stat = CTBaseGame.STATE_NONE;
  /** The game's page, from which the table view copies its layout. */
  m_sketch!: Element;
  m_language: TextTable = new Map();
  m_window!: HTMLElement;
  m_control: CTControlGame | null = null;
  m_watch = false;
  /** The player comes back to a seat. */
  m_replace = false;
  m_turnir = false;
  m_table: CTTableGame | null = null;
  private readonly m_cache_htmls = new CTCacheHtmlTemlates();
  private m_audios: TGameSounds | null = null;

  newTableT(): CTTableGame | null {
    return null;
  }

  newTableE(): CETableGame | null {
    return null;
  }

  newPlaceT(_id: number, _table: CTTableGame): CTPlaceGame | null {
    return null;
  }

  newPlaceE(_pos: number, _table_v: CETableGame): CEPlaceGame | null {
    return null;
  }

  /** Puts the game's templates into its page: here the seats' avatars. A game that has more calls this too. */
  insertReplaceSketchTemplate(): boolean {
    this.insertTemplateObj('vmid_game_avatar_svg_template', 'eo_container_game_avatar_svg');
    return true;
  }

  /** Appends a copy of a template to every element of the page that has this class and can hold it. */
  insertTemplateObj(id: string, className: string): number {
    const template = this.m_cache_htmls.getTemplateHTMLs<Element>(id);
    if (!template) return 0;
    for (const place of this.m_sketch.querySelectorAll(`.${className}`)) {
      if (canHold(place, template)) place.append(template.cloneNode(true));
    }
    return 0;
  }

  getName(): string {
    return this.m_name;
  }

  /** A text of the game, or else of the client. */
  getLanguageStr(key: string): string {
    return CELanguageConst.getLanguageStr(key, this.m_language) || CELanguageConst.getLanguageStr(key);
  }

  /** The form of a counted noun. */
  getLanguageCaseName(key: string, count = 1): string {
    return this.getLanguageStr(pluralKey(key, count, CELanguageConst.getCurLanguage()));
  }

  init(
    sketch: Element,
    language: TextTable,
    templates: Element | null = null,
    audios: TGameSounds | null = null,
  ): boolean {
    this.m_sketch = sketch;
    this.m_audios = audios;
    this.m_language = language;
    if (templates) this.cacheTemplates(templates);
    this.m_window = document.createElement('div');
    this.m_window.className = 'vm_cl_layer_game_window';
    this.m_stat = CTBaseGame.STATE_LOAD_COMPLETE;
    this.insertReplaceSketchTemplate();
    return true;
  }

  private cacheTemplates(templates: Element): void {
    this.m_cache_htmls.addTemplateHTMLs(templates);
    const drawings = this.m_cache_htmls.getTemplateHTMLs<Element>('vmid_game_svg_temlates');
    if (drawings) this.m_cache_htmls.addTemplateHTMLs(drawings);
  }

  getAudioObj(id: string): HTMLAudioElement | null {
    return this.m_audios?.get(id) ?? null;
  }

  /** Whether the player may leave without being asked. A tournament match holds its players to its end, and no longer. */
  isExit(): boolean {
    if (!this.m_table) return true;
    return this.m_turnir && this.m_table.isPlayer() ? this.m_table.isEndSparing() : this.m_table.isExit();
  }

  getExitWarning(): string {
    return warnOfExit(this);
  }

  /** A tournament tells by itself how it has ended for the player. */
  getFarewell(): string {
    const table = this.m_table;
    if (this.m_turnir || !table) return '';
    if (table.isWatcher()) return this.getLanguageStr(CELanguageConst.LOBBY_GOTO_LOCATION_NOT_FOUND);
    // the last result goes with the table, and its player may have been away since
    return [table.m_table_v.getUnreadResult(), this.tellSeatGone(table)].filter(Boolean).join('. ');
  }

  private tellSeatGone(table: CTTableGame): string {
    const gone = this.getLanguageStr('GAMES_SEAT_GONE');
    if (!this.canPay(table.getConvention().getBet()))
      return `${gone} ${this.getLanguageStr(CELanguageConst.LOBBY_ERROR_JOIN_GAME_NO_COINS)}`;
    return table.hasDeclined() ? this.getLanguageStr('GAMES_SEAT_GONE_OFFER') : gone;
  }

  getConvention(): CTConventionData | null {
    return this.m_table?.getConvention() ?? null;
  }

  updateLanguage(): void {
    this.m_table?.updateLanguage();
  }

  onResize(): void {
    this.m_table?.onResize();
  }

  CloseGame(): void {
    this.m_stat = CTBaseGame.STATE_NONE;
    this.m_table?.closeGame();
    this.m_turnir = false;
  }

  run(
    control: CTControlGame,
    watch = false,
    replace = false,
    _pack: CTNode | null = null,
    turnir = false,
    _data: unknown = null,
  ): void {
    this.m_control = control;
    this.m_watch = watch;
    this.m_replace = replace;
    this.m_turnir = turnir;
    this.m_stat = CTBaseGame.STATE_GAME_INFO;
    if (replace) this.sendToServer(CTConstGames.METHOD_GAME_REPLACE);
    this.sendToServer(watch ? CTConstGames.METHOD_GAME_WATCH : CTConstGames.METHOD_GAME_READY);
  }

  onAnswerServer(event: CTEvent<CNCommandPack>): void {
    const { method, response, commandID } = event.context;
    const node = response ?? new CTNode();
    if (OPENING.includes(method)) {
      if (event.error) return;
      if (this.m_stat === CTBaseGame.STATE_GAME_INFO) {
        this.runGame(method, node);
        return;
      }
    }
    if (this.m_stat !== CTBaseGame.STATE_GAME_IN) return;
    const refusal = childNode(node, 'error');
    const error = event.error || (refusal ? readInt(refusal, 'id') : 0);
    this.m_table?.onMsg(method, node, error, commandID);
  }

  onReceiveServer(event: CTEvent<CNCommandPack>): void {
    if (event.error || this.m_stat !== CTBaseGame.STATE_GAME_IN) return;
    this.m_table?.onCmd(event.context.method, event.context.response ?? new CTNode());
  }

  /** Builds the table. One that can't be built is taken apart again, and the host is told. */
  runGame(method: string, node: CTNode): void {
    try {
      this.m_table = this.newTableT();
      if (this.m_table?.init(node, this.m_sketch)) {
        this.m_stat = CTBaseGame.STATE_GAME_IN;
        return;
      }
    } catch (error) {
      CTEvent.logFailure(`runGame ${this.m_name} ${method}`, error);
    }
    this.CloseGame();
    this.m_table = null;
    this.m_window.replaceChildren();
    this.sendGameEventsStr(CTConstGames.EVENT_GAME_ERROR, CNErrors.ERROR_UNKNOWN_PACK);
  }

  /** The first answer lacks a part. The text is the node that should hold it, with the table's password if it has one. */
  fatalError(text: string): void {
    CTBaseConst.logDEB(`fatalError ${this.m_name}`, text)();
  }

  /** A copy of a template of the game, or else of the lobby. */
  getHtmlTemlate(id: string): HTMLElement | null {
    return this.m_cache_htmls.getTemplateHTMLs(id) ?? this.m_control?.getHtmlTemlate(id) ?? null;
  }

  getWindow(): HTMLElement {
    return this.m_window;
  }

  isReplace(): boolean {
    return this.m_replace;
  }

  isTurnir(): boolean {
    return this.m_turnir;
  }

  // ---------- services of the host ----------

  /** Gives the request id, or -1 when nothing could be sent. */
  sendToServer(method: string, node: CTNode | null = null): number {
    return this.m_control?.sendToServer(method, node) ?? -1;
  }

  sendBeginAuthor(): void {
    this.m_control?.sendBeginAuthor();
  }

  getUID(): number {
    return this.m_control?.getUID() ?? 0;
  }

  isLogin(): boolean {
    return this.m_control?.isLogin() ?? false;
  }

  /** False when the player's rating is too low for the room; the host has told the player. */
  isRatingRoom(): boolean {
    return this.m_control?.isRatingRoom() ?? false;
  }

  canPay(bet: number): boolean {
    return this.m_control?.canPay(bet) ?? true;
  }

  getNameGame(): string {
    return this.m_control?.getNameGame() ?? '';
  }

  getUrlAvatar(icon: string, uid: number): string {
    return this.m_control?.getUrlAvatar(icon, uid) ?? '';
  }

  /** What the game has stored in the player's browser. */
  getSharedGame(): unknown {
    return this.m_control?.getSharedGame() ?? null;
  }

  saveSharedGame(data: object): void {
    this.m_control?.saveSharedGame(data);
  }

  /** Leaves the table; the host asks the player first when `isExit` is false. `isLate`: silence has done it. */
  exitIsGame(isLate = false): void {
    this.m_control?.exitIsGame(isLate);
  }

  /** Whoever has pressed "Play" is led to the table. Silence, which accepts at tournaments, leads nobody away. */
  leadToTable(): void {
    if (!this.m_table?.m_table_v.isAnswerLate()) this.sendGameEventsStr(CTConstGames.EVENT_GAME_ACCEPT);
  }

  sendEndGame(): void {
    this.m_control?.sendEndGame();
  }

  /** Calls for the player's attention: `SELECT_…` of `CTConstGames`. */
  sendGameEvents(flags: number): void {
    this.m_control?.sendGameEvents(flags);
  }

  sendGameEventsStr(type: string, data: unknown = null, error = 0): void {
    this.m_control?.sendGameEventsStr(type, data, error);
  }

  getIsPostGame(): TGamePost | null {
    return this.m_control?.getIsPostGame() ?? null;
  }
}

/** SVG goes into SVG and HTML into HTML; a whole drawing may stand in HTML too. */
function canHold(place: Element, template: Element): boolean {
  if (place instanceof SVGElement) return template instanceof SVGElement;
  return !(template instanceof SVGElement) || template instanceof SVGSVGElement;
}
