import { CTBaseConst } from '../../base/CTBaseConst';
import type { ByteArray } from '../object/ByteArray';
import { type CNBody, type CNHeader, CNHttpRequester } from './CNHttpRequester';
import { readConfig, readVersions, type TConfigEntry } from './configText';
import { printText } from './printText';

/** Fetches the client's text files, one at a time, and uploads pictures. */
export class CNHttpFileLoader extends CNHttpRequester {
  constructor(print = false) {
    super(print, 'text/plain; charset=utf-8');
  }

  /** Reads "config/CLoader.ini". */
  static parserConfig(text: string | null | undefined): TConfigEntry[] {
    return readConfig(text);
  }

  /** Reads "versions/versions.ini". */
  static parserConfigVersion(text: string | null | undefined): TConfigEntry[] {
    return readVersions(text);
  }

  isCNHttpFileLoader(): boolean {
    return true;
  }

  /** Ends the use of the loader, without an event for a request under way. */
  dispose(): void {
    this.destroy();
  }

  override toString(): string {
    return `[CNHttpFileLoader state:${this.state}, data:${this.text}]`;
  }

  protected override logSend(url: string, body: Exclude<CNBody, ByteArray>, headers: readonly CNHeader[]): void {
    const list = headers.map(({ key, value }) => `${key}:${value}`).join(', ');
    const data = typeof body === 'string' ? body : '';
    CTBaseConst.logDEB(`>>> HTTP_Load File url = ${url}${list && `\n${list}`}`, data)();
  }

  protected override logReceive(text: string): void {
    CTBaseConst.logDEB(`<<< HTTP_RECEIVE ${printText(text)}`)();
  }

  protected override logError(error: number, id: number): void {
    CTBaseConst.logDEB(`<<< HTTP_RECEIVE Error CNHttpFileLoader error = ${error} id = ${id}`)();
  }
}
