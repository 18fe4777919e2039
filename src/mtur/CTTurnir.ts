import type { CTConventionData } from '../overall/convention/CTConventionData';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { TextTable } from '../overall/language/TextTable';
import { CTFunStat } from '../overall/object/CTFunStat';
import type { CTNode } from '../overall/object/CTNode';
import type { CTUserInfo } from '../overall/struct/CTUserInfo';
import { readInt, readTime } from '../overall/struct/requestNode';
import { CTBetData } from './CTBetData';
import * as Const from './CTTurnirConst';
import { CTWinData, type TWins } from './CTWinData';
import { readFees, readNames, readPrizes, readResults, readStatusMask, referenceFee } from './readTurnir';
import * as texts from './turnirTexts';
import { htmlBlod } from './turText';
import type { CTTableTurnir } from './view/CTTableTurnir';

/** What the club keeps of the fees. */
const CLUB_SHARE = 0.05;

/**
 * One tournament. The list owns the record and merges all news into it, so that the view of the entered tournament,
 * which holds the same record, sees them at once.
 */
export class CTTurnir {
  static readonly TURNIR_STATUS_NONE = Const.TURNIR_STATUS_NONE;
  static readonly TURNIR_STATUS_SLEEP = Const.TURNIR_STATUS_SLEEP;
  static readonly TURNIR_STATUS_START = Const.TURNIR_STATUS_START;
  static readonly TURNIR_STATUS_WAITPL = Const.TURNIR_STATUS_WAITPL;
  static readonly TURNIR_STATUS_TOTE = Const.TURNIR_STATUS_TOTE;
  static readonly TURNIR_STATUS_RUN = Const.TURNIR_STATUS_RUN;
  static readonly TURNIR_STATUS_END = Const.TURNIR_STATUS_END;
  static readonly TURNIR_STATUS_CLOSE = Const.TURNIR_STATUS_CLOSE;
  static readonly TURNIR_STATUS_ERROR = Const.TURNIR_STATUS_ERROR;
  /** The step of the qualifying stage; any other step n is the 1/n final. */
  static readonly TUR_STEP_OTBOR = 100;
  static readonly TUR_ID_NAME_LANG = 'name';

  static readonly getStatusStr = texts.getStatusStr;
  static readonly getStatusInStr = texts.getStatusInStr;
  static readonly getWinsStr = texts.getWinsStr;
  static readonly getBetsStr = texts.getBetsStr;
  static readonly getHtmlParams = texts.getHtmlParams;
  static readonly htmlBlod = htmlBlod;

  m_id = 0;
  /** The name of the tournament's service. */
  m_hand = '';
  m_hand_game = '';
  /** The kind of balance that its tables play for. */
  m_cur = '';
  m_gameId = 0;
  m_dstart = '';
  /** The club's wall clock, which shows Moscow time, as a local date. */
  m_dataS: Date | null = null;
  m_pl_min = 0;
  m_pl_max = 0;
  m_state: number = Const.TURNIR_STATUS_NONE;
  /** Seconds until the start. */
  m_wait = 0;
  /** Games in a match. */
  m_min_countg = 0;
  m_bets_in = '';
  /** The fee in coins that the bank is reckoned with. */
  m_bet = 0;
  m_bets: readonly CTBetData[] = [];
  /** The statuses that may play; 0: all. */
  m_status_mask = 0;
  m_status_str = '';
  m_step = 0;
  m_pl_count = 0;
  m_name_l: TextTable = new Map();
  m_wins: TWins = new Map();
  /** Filled by the view of the entered tournament. */
  m_convention: CTConventionData | null = null;
  /** By id; filled by that view, too. */
  m_tables: Map<string, CTTableTurnir> | null = null;
  /** Place → its winner. */
  m_results: Map<number, CTUserInfo> | null = null;
  /** The players chat only with each other. */
  m_blchat = false;
  /** Seconds until the tote ends. */
  m_wtote = 0;
  /** 0: no tote. */
  m_type_tote = 0;
  m_wait_tote = 0;
  m_step_bet = 0;
  m_min_bet_ob = 0;
  /** 0: no limit. */
  m_max_bet_ob = 0;
  /** The readings of `performance.now()` at which `m_wait` and `m_wtote`, as the server last told them, run out. */
  m_wait_end = 0;
  m_wtote_end = 0;

  static parseTurnir(node: CTNode): CTTurnir;
  static parseTurnir(node: CTNode | null): CTTurnir | null;
  static parseTurnir(node: CTNode | null): CTTurnir | null {
    if (!node) return null;
    const tur = new CTTurnir();
    tur.m_id = readInt(node, 'id');
    tur.setHand(node.getAttr('name'));
    tur.readTerms(node);
    tur.readProgress(node);
    return tur;
  }

  /** "kind:wait:least:step:most". */
  static parseStrTote(tur: CTTurnir, text: string): void {
    const [type = 0, wait = 0, min = 0, step = 0, max = 0] = CTFunStat.setMas(text, CTFunStat.SET_MAS_NUMBER, ':');
    tur.m_type_tote = type;
    tur.m_wait_tote = wait;
    tur.m_min_bet_ob = min;
    tur.m_step_bet = step;
    tur.m_max_bet_ob = max;
  }

  static getHandGame(hand: string): string {
    return hand.replace(/turs$/, '');
  }

  static isToteRun(state: number): boolean {
    return state === Const.TURNIR_STATUS_TOTE;
  }

  static isSleep(state: number): boolean {
    return state === Const.TURNIR_STATUS_SLEEP;
  }

  /** Players can still join. */
  static isWaitPl(state: number): boolean {
    return state === Const.TURNIR_STATUS_START || state === Const.TURNIR_STATUS_WAITPL;
  }

  /** It can be entered, if only to watch. */
  static isRunTur(state: number): boolean {
    return CTTurnir.isWaitPl(state) || CTTurnir.isToteRun(state) || state === Const.TURNIR_STATUS_RUN;
  }

  static isEnde(state: number): boolean {
    return !CTTurnir.isSleep(state) && !CTTurnir.isRunTur(state);
  }

  static sortCompareTime(a: CTTurnir | null, b: CTTurnir | null): number {
    return a?.m_dataS && b?.m_dataS ? Math.sign(a.m_dataS.getTime() - b.m_dataS.getTime()) : 0;
  }

  setHand(hand: string): void {
    this.m_hand = hand;
    this.m_hand_game = CTTurnir.getHandGame(hand);
  }

  /** The server always tells all it knows: what the update lacks is gone. What the client has gathered stays. */
  setCopyParse(update: CTTurnir): void {
    const kept = {
      m_convention: this.m_convention,
      m_tables: this.m_tables,
      m_results: update.m_results ?? this.m_results,
    };
    Object.assign(this, update, kept);
  }

  /** In the current language; plain text. */
  getName(): string {
    const key = CTTurnir.TUR_ID_NAME_LANG;
    return CELanguageConst.getLanguageStr(key, this.m_name_l);
  }

  isWinProc(): boolean {
    return [...this.m_wins.values()].flat().some((win) => win.m_type === CTWinData.TYPE_WIN_PROCENT);
  }

  getBanck(): number {
    const fees = this.m_bet * this.m_pl_count;
    return fees - fees * CLUB_SHARE;
  }

  /** Whether the balance covers the fee of that kind. A status without a fee of its own pays the general one. */
  isBetTurnir(type: string, balance: number): boolean {
    return balance >= this.getFee(type);
  }

  /** The coins that this kind of player pays. */
  getFee(type: string): number {
    const find = (kind: string): CTBetData | undefined => this.m_bets.find((fee) => fee.m_type === kind);
    const fee = find(type || CTBetData.TYPE_BET_ANY) ?? find(CTBetData.TYPE_BET_ANY);
    return fee ? CTFunStat.parseIntDef(fee.m_value) : this.m_bet;
  }

  private readTerms(node: CTNode): void {
    this.m_cur = node.getAttr('cur');
    this.m_gameId = readInt(node, 'game');
    this.m_dstart = node.getAttr('dstr');
    this.m_dataS = readTime(node, 'dstr');
    this.m_pl_min = readInt(node, 'min');
    this.m_pl_max = readInt(node, 'max');
    this.m_min_countg = readInt(node, 'gmin');
    this.m_bets_in = node.getAttr('bet');
    this.m_bets = readFees(this.m_bets_in);
    this.m_bet = referenceFee(this.m_bets);
    this.m_status_str = node.getAttr('stat_in');
    this.m_status_mask = readStatusMask(node);
    this.m_blchat = readInt(node, 'chblk') > 0;
    this.m_wins = readPrizes(node);
    CTTurnir.parseStrTote(this, node.getAttr('tote'));
    const names = readNames(node);
    if (names) this.m_name_l.set(CTTurnir.TUR_ID_NAME_LANG, names);
  }

  private readProgress(node: CTNode): void {
    this.m_state = readInt(node, 'stid');
    this.m_step = readInt(node, 'cstep');
    this.m_pl_count = readInt(node, 'pls');
    this.m_results = readResults(node);
    this.m_wait = readInt(node, 'wait');
    this.m_wtote = readInt(node, 'wtote');
    this.m_wait_end = performance.now() + this.m_wait * 1000;
    this.m_wtote_end = performance.now() + this.m_wtote * 1000;
  }
}
