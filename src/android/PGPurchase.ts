import { CTBaseConst } from '../base/CTBaseConst';
import { textAt, valueAt } from '../overall/social/outside';

/** In the order in which they are undone: the percent sign last. */
const ESCAPES = [
  ['%7D', '}'],
  ['%7B', '{'],
  ['%22', '"'],
  ['%5C', '\\'],
  ['%25', '%'],
];

/** A purchase as Google Play reports it. Nothing of it may reach the log. */
export class PGPurchase {
  static readonly STATE_UNSPECIFIED_STATE = 0;
  static readonly STATE_PURCHASED = 1;
  static readonly STATE_PENDING = 2;

  private constructor(
    /** The store's record, letter for letter as it was signed. */
    readonly purchase_json: string,
    readonly purchase_obj: unknown,
    readonly signedId: string,
  ) {}

  /** Undoes the escaping with which the application hands JSON to the page. */
  static decodeToString(text: string): string {
    return ESCAPES.reduce((result, [escaped, letter]) => result.replaceAll(escaped, letter), text);
  }

  /** Undefined, and a line in the log under the name of `step`, when the text is no escaped JSON. */
  static parse(text: unknown, step: string): unknown {
    try {
      return JSON.parse(PGPurchase.decodeToString(textAt(text)));
    } catch (error) {
      // the parser quotes the text
      CTBaseConst.logDEB(`${step} error parse`, String(error).replace(/".*"/s, '…'))();
      return undefined;
    }
  }

  /** The purchases of a report that are paid; null when the report cannot be read. */
  static readList(text: unknown, step: string): PGPurchase[] | null {
    const list = PGPurchase.parse(text, step);
    return Array.isArray(list) ? list.flatMap((container) => PGPurchase.read(container, step) ?? []) : null;
  }

  private static read(container: unknown, step: string): PGPurchase | null {
    const escaped = textAt(container, 'purchase');
    const record = PGPurchase.parse(escaped, step);
    const state = valueAt(record, 'purchaseState');
    if (state !== PGPurchase.STATE_PURCHASED && state !== PGPurchase.STATE_UNSPECIFIED_STATE) return null;
    return new PGPurchase(PGPurchase.decodeToString(escaped), record, textAt(container, 'signedId'));
  }

  get token(): string {
    return textAt(this.purchase_obj, 'purchaseToken');
  }
}
