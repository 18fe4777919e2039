import { CTBaseConst } from '../../base/CTBaseConst';
import type { ByteArray } from '../object/ByteArray';
import { type CNBody, type CNHeader, CNHttpRequester } from './CNHttpRequester';
import { printText } from './printText';

const CONTENT_TYPE = 'Content-Type';
const FORM_TYPE = 'application/x-www-form-urlencoded;charset=UTF-8';
const PRINT_LENGTH = 1024;
const WEB_PAGE = /<(!doctype|html|script|meta)\b/i;

/** The channel for protocol commands and form posts over HTTP, one at a time. */
export class CNIOHttp extends CNHttpRequester {
  constructor(print = true) {
    super(print);
  }

  isCNIOHttp(): boolean {
    return true;
  }

  override toString(): string {
    return `[CNIOHttp state:${this.state}, data:${this.text}]`;
  }

  /** A public network answers everything with its own page until one has signed in there. */
  protected override isAnswer(text: string): boolean {
    return !WEB_PAGE.test(text);
  }

  /** A body without a content type goes out as a form. */
  protected override completeHeaders(
    body: Exclude<CNBody, ByteArray>,
    headers: readonly CNHeader[],
  ): readonly CNHeader[] {
    const named = headers.some(({ key }) => key.toLowerCase().includes(CONTENT_TYPE.toLowerCase()));
    return body === null || named ? headers : [...headers, { key: CONTENT_TYPE, value: FORM_TYPE }];
  }

  protected override logSend(url: string, body: Exclude<CNBody, ByteArray>, headers: readonly CNHeader[]): void {
    const list = headers.map(({ key, value }) => `${key}:${value}`).join(', ');
    CTBaseConst.logDEB(`>>> HTTP_SEND url = ${url}\n${list}`, printBody(body))();
  }

  protected override logReceive(text: string): void {
    CTBaseConst.logDEB(`<<< HTTP_RECEIVE ${printText(text)}`)();
  }

  protected override logError(error: number, id: number): void {
    CTBaseConst.logDEB(`<<< HTTP_RECEIVE CNIOHttp Error = ${error} id = ${id}`)();
  }
}

/** A mail to support holds the log: written whole, each one would hold all former ones. */
function printBody(body: Exclude<CNBody, ByteArray>): string {
  const text = body instanceof URLSearchParams ? body.toString() : body;
  if (typeof text !== 'string') return '';
  return text.length > PRINT_LENGTH ? `no show data - len > ${PRINT_LENGTH}` : printText(text);
}
