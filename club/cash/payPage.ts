import type { Club } from '../Club';
import { codes, Refusal } from '../Refusal';
import { el } from '../wire/XmlNode';
import { creditPurchase, findPurchase } from './purchase';

// The practice club's pages in place of the payment systems. No money is asked for.

const WORDS = {
  ru: {
    title: 'Учебная оплата',
    lead: 'Эта страница заменяет платёжную систему. Настоящие деньги не нужны.',
    confirm: 'Оплатить',
    refuse: 'Отказаться',
    paid: 'Оплачено. Покупка уже в клубе, страницу можно закрыть.',
    refused: 'Оплата отменена. Ничего не списано.',
    settled: 'Этот заказ уже закрыт.',
    lower: 'У игрока статус выше этого. Ничего не списано.',
    close: 'Закрыть',
  },
  en: {
    title: 'Practice payment',
    lead: 'This page stands in for the payment system. No real money is needed.',
    confirm: 'Pay',
    refuse: 'Decline',
    paid: 'Paid. Your purchase is in the club; you can close this page.',
    refused: 'The payment was declined. Nothing was charged.',
    settled: 'This order is already closed.',
    lower: 'The player has a higher status. Nothing was charged.',
    close: 'Close',
  },
};

type Words = (typeof WORDS)['en'];

const STYLE = `:root { color-scheme: light dark } body { margin: 8vh auto; max-width: 36em; padding: 1em; font: 16px/1.5 sans-serif }
label { display: grid; grid-template-columns: 9em 1fr; font-size: 14px } input { min-width: 0; border: 0; background: none; font: inherit }
button { margin: 0 .5em 1.5em 0; padding: .6em 1.6em; font: inherit }`;

/** Shows what was posted, and asks whether to pay. */
export function showOrder(system: string): (club: Club, fields: URLSearchParams) => string {
  return (_club, fields) => {
    const words = wordsOf(fields);
    const rows = [...fields].map(([name, value]) => {
      const input = el('input', { name, value, readonly: '' });
      return `<label>${name.replace(/\W/g, '?')}${input}</label>`;
    });
    const buttons = `<button name="answer" value="confirm">${words.confirm}</button><button name="answer" value="refuse">${words.refuse}</button>`;
    const form = `<form method="post" action="/pay/answer">${buttons}${rows.join('')}</form>`;
    return writePage(`${words.title}: ${system}`, `<p>${words.lead}</p>${form}`);
  };
}

export function answerOrder(club: Club, fields: URLSearchParams): string {
  const words = wordsOf(fields);
  const outcome = words[settle(club, fields)];
  return writePage(words.title, `<p>${outcome}</p><button onclick="window.close()">${words.close}</button>`);
}

export function refuseOrder(code: number): string {
  return writePage(
    `${WORDS.ru.title} / ${WORDS.en.title}`,
    `<p>${WORDS.ru.refused}<br>${WORDS.en.refused} (${code})</p>`,
  );
}

/** What is credited follows from the price id alone, and an order is settled once. */
function settle(club: Club, fields: URLSearchParams): keyof Words {
  const purchase = findPurchase(club, fields.get('userField_1'), fields.get('userField_2'), fields.get('userField_3'));
  const order = fields.get('orderId');
  if (!purchase || !order) throw new Refusal(codes.badForm, 'an order without player or price');
  if (club.orders.has(order)) return 'settled';
  club.orders.add(order);
  if (fields.get('answer') !== 'confirm') return 'refused';
  if (purchase.offer.status === 'club' && purchase.payee.status === 'vip') return 'lower';
  creditPurchase(club, purchase);
  return 'paid';
}

function wordsOf(fields: URLSearchParams): Words {
  return fields.get('language') === 'en' ? WORDS.en : WORDS.ru;
}

function writePage(title: string, body: string): string {
  return `<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>${title}</title><link rel="icon" href="/favicon.svg"><style>${STYLE}</style><h1>${title}</h1>${body}`;
}
