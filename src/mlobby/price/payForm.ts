import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { TPurchase } from './IPayChannel';
import { RBK_ESHOP_ID, type TWebSystem } from './paySystems';
import { CURRENCY, getPayStr } from './priceTexts';

type TFields = Readonly<Record<string, string>>;

const MAX_PAYLOAD = 64;

let windows = 0;

/** What a web payment system is told, in the order in which it is sent. */
export function getPayFields(system: TWebSystem, { offer, type, payee, payer }: TPurchase, email: string): TFields {
  const { LANGUAGE_CODE_EN, LANGUAGE_CODE_RU } = CELanguageConst;
  return {
    eshopId: CTBaseConst.getParametrStr(RBK_ESHOP_ID),
    orderId: [payee, offer.m_id, payer, ...getToday(), Math.random() * 1000].join('_'),
    serviceName: getPayStr(type, offer),
    recipientAmount: String(offer.m_price),
    recipientCurrency: CURRENCY,
    language: CELanguageConst.getCurLanguage() === LANGUAGE_CODE_EN ? LANGUAGE_CODE_EN : LANGUAGE_CODE_RU,
    version: '2',
    ...(system.isCard && { user_email: email, preference: 'bankcard' }),
    userField_1: payee,
    userField_2: String(offer.m_id),
    userField_3: payer,
  };
}

/** What an application's store keeps with a purchase, for the club. */
export function getStorePayload({ offer, payee, payer }: TPurchase): string {
  const stamp = [...getToday(), Math.round(Math.random() * 1000)].join('-');
  return [payee, offer.m_id, payer, stamp].join('_').slice(0, MAX_PAYLOAD);
}

function getToday(): number[] {
  const now = new Date();
  return [now.getTime(), now.getDate(), now.getMonth(), now.getFullYear()];
}

/** Posts a form in a new window; false when the browser opens none or the form cannot be sent. */
export function sendPostToUrl(url: string, fields: TFields): boolean {
  // a form that opens the window itself does not tell when it is blocked
  const target = `vm_pay_${Date.now()}_${++windows}`;
  const form = Object.assign(document.createElement('form'), { method: 'POST', action: url, target });
  for (const [name, value] of Object.entries(fields)) {
    form.append(Object.assign(document.createElement('input'), { type: 'hidden', name, value }));
  }
  let opened: Window | null = null;
  try {
    opened = window.open('', target);
    if (!opened) return false;
    document.body.append(form);
    form.submit();
    opened.opener = null; // the other site gets no hold on the club's page
    return true;
  } catch (error) {
    CTBaseConst.logDEB('sendPostToUrl', String(error))();
    opened?.close();
    return false;
  } finally {
    form.remove();
  }
}
