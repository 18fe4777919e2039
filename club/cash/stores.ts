import type { Club } from '../Club';
import { findSocialMember } from '../platforms/people';
import { sign } from '../platforms/signatures';
import { Refusal } from '../Refusal';
import { el } from '../wire/XmlNode';
import { pricesInYandex } from './prices';
import { creditPurchase, findPurchase } from './purchase';

// Purchases on the platforms: what their stand-ins ask, and the club's scripts that confirm a store's receipts.

const ERROR_TABLE = 100;
const ERROR_SIGN = 102;
const ERROR_PARAMS = 103;

/** A purchase as a practice store keeps it. */
interface Receipt {
  readonly productId: string;
  readonly purchaseToken: string;
  /** Ids of payee, price and payer, then a stamp. */
  readonly developerPayload: string;
}

/** A network tells the club that one of its people has paid. */
export function takeOrder(club: Club, fields: URLSearchParams): string {
  const uid = findSocialMember(club, `${fields.get('network')}${fields.get('user')}`)?.uid;
  const purchase = findPurchase(club, uid, fields.get('item'), uid);
  if (!purchase) throw new Refusal(ERROR_PARAMS, 'an order without player or price');
  creditPurchase(club, purchase);
  return 'ok';
}

/** What Yandex Games sells, in its own money. */
export function tellCatalog(): string {
  return JSON.stringify(
    pricesInYandex.map(({ id, price }) => ({
      id: `yandex_pay_${id}`,
      priceValue: String(price),
      priceCurrencyCode: 'YAN',
    })),
  );
}

/** The practice stores have no keys of their own. */
export function signReceipt(_club: Club, fields: URLSearchParams): string {
  return sign(`${fields.get('store')} receipt`, fields.get('text') ?? '');
}

export function confirmGoogle(club: Club, fields: URLSearchParams): string {
  if (fields.get('version') !== 'v2') throw new Refusal(ERROR_PARAMS, 'an unknown version');
  credit(club, readSigned('google', fields.get('json') ?? '', fields.get('sign')));
  return '<ok/>';
}

/** The signature of Yandex holds what it signs: one purchase or a list. The answer names those to be consumed. */
export function confirmYandex(club: Club, fields: URLSearchParams): string {
  const [signature, data = ''] = (fields.get('sign') ?? '').split('.');
  const text = Buffer.from(data, 'base64').toString();
  const receipts = [readSigned<Receipt | Receipt[]>('yandex', text, signature)].flat();
  if (text.startsWith('[') !== (fields.get('version') === 'list')) throw new Refusal(ERROR_PARAMS, 'a wrong version');
  // the store may remember members of an earlier run of the club
  const known = receipts.length > 1 ? receipts.filter((receipt) => readPurchase(club, receipt)) : receipts;
  for (const receipt of known) credit(club, receipt);
  return el('ok', { value: known.map(({ purchaseToken }) => purchaseToken).join() }).toString();
}

function readSigned<T = Receipt>(store: string, text: string, signature: string | null): T {
  if (signature !== sign(`${store} receipt`, text)) throw new Refusal(ERROR_SIGN, 'wrong signature');
  return JSON.parse(text);
}

/** What is credited follows from the product that was paid, whatever price the payload names. */
function readPurchase(club: Club, { productId, developerPayload }: Receipt) {
  const [payee, , payer] = developerPayload.split('_');
  return findPurchase(club, payee, productId.split('_').pop(), payer);
}

/** A receipt that comes again is accepted again, and credited once. */
function credit(club: Club, receipt: Receipt): void {
  const purchase = readPurchase(club, receipt);
  if (!purchase) throw new Refusal(ERROR_TABLE, 'a receipt without player or price');
  if (club.orders.has(receipt.purchaseToken)) return;
  club.orders.add(receipt.purchaseToken);
  creditPurchase(club, purchase);
}
