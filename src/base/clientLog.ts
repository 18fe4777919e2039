import { ITArrCircle } from '../overall/object/ITArrCircle';
import { maskSecrets } from '../overall/object/maskSecrets';
import { type IConsole, silentConsole } from './IConsole';

// The log that travels with every support report, and the console that shows it. Offered by `CTBaseConst`.

/** Writes the entry that was prepared; in release mode an entry exists only once this was called. */
type TLogWriter = () => void;

/** The second line of an entry. Release mode calls a function only when the log is read. */
type TLogData = string | (() => string);

const SIZE_LOGER_RELEASE = 100;

const startedAt = Date.now();
let debugMode = true;
let size = 480;
const ring = new ITArrCircle<TLogData>(size);
let startSection = '';
let consoleView = silentConsole;
let releaseView = silentConsole;

export function isDebug(): boolean {
  return debugMode;
}

/** How many entries the log holds beside its start-up section. */
export function getSize(): number {
  return size;
}

/** The entries of the start-up, which no later entry pushes out. */
export function getStartSection(): string {
  return startSection;
}

/** Ends debug mode for the life of the page. */
export function setRelease(): void {
  debugMode = false;
  consoleView.destroy();
  consoleView = releaseView;
  size = SIZE_LOGER_RELEASE;
  ring.initSize(size);
}

/** Prepares an entry; the call of the result writes it: `logDEB('loadLanguage', path)()`. */
export function logDEB(name: string, data: TLogData = ''): TLogWriter {
  return logDEB_ex(name, data, false);
}

/** The same for the start-up section of the log. */
export function logDebInfoAll(name: string, data = ''): TLogWriter {
  return logDEB_ex(name, data, true);
}

export function logDEB_ex(name: string, data: TLogData, infoAll: boolean): TLogWriter {
  const elapsed = Date.now() - startedAt;
  const entry = () => {
    const detail = typeof data === 'string' ? data : data();
    return maskSecrets(`(${elapsed}) ${name}${detail ? `\n${detail}` : ''}`);
  };
  const write = infoAll ? writeLogInfoAll : writeLog;
  if (!debugMode && typeof data !== 'string') return () => ring.add(() => `${entry()}\n\n`);
  if (!debugMode) return () => write(`${entry()}\n\n`);
  const text = entry();
  consoleView.loginoutpack(text);
  write(`${text}\n\n`);
  return () => console.log(`${text}\n`);
}

export function writeLog(text: string): void {
  ring.add(text);
}

export function writeLogInfoAll(text: string): void {
  startSection += text;
}

/** The log as support receives it. */
export function readLog(): string {
  let text = `${globalThis.navigator?.userAgent ?? 'No navigator'}\n${startSection}`;
  for (let i = 0; i < ring.length; i++) {
    const entry = ring.itemInd(i);
    text += typeof entry === 'function' ? entry() : entry;
  }
  return text;
}

/** The start-up hands over both console views, as this module may not know the views. */
export function installConsole(debug: IConsole, release: IConsole): void {
  consoleView = debugMode ? debug : release;
  releaseView = release;
}

export function createCosole(layer: Element | null): boolean {
  window.addEventListener('error', onErrorWindow);
  window.addEventListener('unhandledrejection', onRejection);
  return consoleView.create(layer);
}

export function getConsole(): IConsole {
  return consoleView;
}

export function onErrorWindow(event: ErrorEvent): void {
  const place = `${event.filename}  LINE: ${event.lineno}   COLUMN: ${event.colno}`;
  logDEB('!!!! ERROR onErrorWindow start')();
  logDEB(event.message, place)();
  logDEB('!!!! ERROR onErrorWindow end')();
}

function onRejection(event: PromiseRejectionEvent): void {
  const reason: unknown = event.reason;
  logDEB('!!!! ERROR onErrorWindow start')();
  logDEB(String(reason), (reason instanceof Error && reason.stack) || '')();
  logDEB('!!!! ERROR onErrorWindow end')();
}
