import { CTEvent } from '../overall/events/CTEvent';
import { ITArrCircle } from '../overall/object/ITArrCircle';
import { maskSecrets } from '../overall/object/maskSecrets';
import { type IConsole, silentConsole } from './IConsole';

/** Writes the entry that was prepared; in release mode an entry exists only once this was called. */
export type TLogWriter = () => void;

/** The second line of an entry. Release mode calls a function only when the log is read. */
export type TLogData = string | (() => string);

interface TDeferredCall {
  fn: (param: unknown) => void;
  param: unknown;
}

/** The log that travels with every support report, the console that shows it, and the deferred calls. */
export class CTBaseLog {
  static readonly SIZE_LOGER_RELEASE = 100;

  private static readonly m_start = Date.now();
  private static m_debug = true;
  private static m_size = 480;
  private static readonly m_log = new ITArrCircle<TLogData>(CTBaseLog.m_size);
  private static m_log_all = '';
  private static m_console = silentConsole;
  private static m_console_release = silentConsole;
  private static m_calls: TDeferredCall[] = [];

  static get DEBUG(): boolean {
    return CTBaseLog.m_debug;
  }

  /** How many entries the log holds beside its start-up section. */
  static get SIZE_LOGER(): number {
    return CTBaseLog.m_size;
  }

  /** The entries of the start-up, which no later entry pushes out. */
  static get ADD_LOG_INFO_ALL(): string {
    return CTBaseLog.m_log_all;
  }

  /** Ends debug mode for the life of the page. */
  static setRelease(): void {
    CTBaseLog.m_debug = false;
    CTBaseLog.m_console.destroy();
    CTBaseLog.m_console = CTBaseLog.m_console_release;
    CTBaseLog.m_size = CTBaseLog.SIZE_LOGER_RELEASE;
    CTBaseLog.m_log.initSize(CTBaseLog.m_size);
  }

  /** Prepares an entry; the call of the result writes it: `logDEB('loadLanguage', path)()`. */
  static logDEB(name: string, data: TLogData = ''): TLogWriter {
    return CTBaseLog.logDEB_ex(name, data, false);
  }

  /** The same for the start-up section of the log. */
  static logDebInfoAll(name: string, data = ''): TLogWriter {
    return CTBaseLog.logDEB_ex(name, data, true);
  }

  static logDEB_ex(name: string, data: TLogData, infoAll: boolean): TLogWriter {
    const elapsed = Date.now() - CTBaseLog.m_start;
    const entry = () => {
      const detail = typeof data === 'string' ? data : data();
      return maskSecrets(`(${elapsed}) ${name}${detail ? `\n${detail}` : ''}`);
    };
    const write = infoAll ? CTBaseLog.writeLogInfoAll : CTBaseLog.writeLog;
    if (!CTBaseLog.m_debug && typeof data !== 'string') return () => CTBaseLog.m_log.add(() => `${entry()}\n\n`);
    if (!CTBaseLog.m_debug) return () => write(`${entry()}\n\n`);
    const text = entry();
    CTBaseLog.m_console.loginoutpack(text);
    write(`${text}\n\n`);
    return () => console.log(`${text}\n`);
  }

  static writeLog(text: string): void {
    CTBaseLog.m_log.add(text);
  }

  static writeLogInfoAll(text: string): void {
    CTBaseLog.m_log_all += text;
  }

  /** The log as support receives it. */
  static readLog(): string {
    let text = `${globalThis.navigator?.userAgent ?? 'No navigator'}\n${CTBaseLog.m_log_all}`;
    for (let i = 0; i < CTBaseLog.m_log.length; i++) {
      const entry = CTBaseLog.m_log.itemInd(i);
      text += typeof entry === 'function' ? entry() : entry;
    }
    return text;
  }

  /** The start-up hands over both console views, as this module may not know the views. */
  static installConsole(debug: IConsole, release: IConsole): void {
    CTBaseLog.m_console = CTBaseLog.m_debug ? debug : release;
    CTBaseLog.m_console_release = release;
  }

  static createCosole(layer: Element | null): boolean {
    window.addEventListener('error', CTBaseLog.onErrorWindow);
    window.addEventListener('unhandledrejection', CTBaseLog.onRejection);
    return CTBaseLog.m_console.create(layer);
  }

  static getConsole(): IConsole {
    return CTBaseLog.m_console;
  }

  static onErrorWindow(event: ErrorEvent): void {
    const place = `${event.filename}  LINE: ${event.lineno}   COLUMN: ${event.colno}`;
    CTBaseLog.logDEB('!!!! ERROR onErrorWindow start')();
    CTBaseLog.logDEB(event.message, place)();
    CTBaseLog.logDEB('!!!! ERROR onErrorWindow end')();
  }

  private static onRejection(event: PromiseRejectionEvent): void {
    const reason: unknown = event.reason;
    CTBaseLog.logDEB('!!!! ERROR onErrorWindow start')();
    CTBaseLog.logDEB(String(reason), (reason instanceof Error && reason.stack) || '')();
    CTBaseLog.logDEB('!!!! ERROR onErrorWindow end')();
  }

  /** Calls `fn` a little later, after all calls queued before it. In release mode one that throws holds up no other. */
  static addFunRunQueryFreeCursor<T>(fn: ((param: T) => void) | null | undefined, param: T): boolean {
    if (!fn) return false;
    CTBaseLog.m_calls.push({ fn: fn as (param: unknown) => void, param });
    if (CTBaseLog.m_calls.length === 1) setTimeout(CTBaseLog.onFreeCursorRunQuery, 20);
    return true;
  }

  static onFreeCursorRunQuery(): void {
    const calls = CTBaseLog.m_calls;
    CTBaseLog.m_calls = []; // what these calls queue waits for the next round
    for (const { fn, param } of calls) CTEvent.CBind_apply(CTEvent.CBind(null, fn, [param]));
  }
}
