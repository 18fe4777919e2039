import { beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTMessage } from '../../overall/object/CTMessage';
import { fill, opened, part, pressOk, type TAsked, toAsked, topText, useLobby } from '../lobbyForms.fixture';

const scene = useLobby();
let mails: TAsked[];

beforeEach(() => {
  mails = [];
  const network = { sendHTTPCritical: (...request: Parameters<typeof toAsked>) => mails.push(toAsked(...request)) };
  vi.spyOn(scene.club.lobby, 'network', 'get').mockReturnValue(network as never);
});

const mail = (): Record<string, string> => Object.fromEntries(mails[0].fields);

function signIn(): void {
  const { account } = scene.club;
  account.user.doLogin('anna', 'secret', '1');
  account.answer('author', '<ok><user id="5" limit="1"/></ok>');
  Object.assign(account.user, { m_nick: 'Anna', m_login: 'anna', m_email: 'anna@club.ru', m_password: 'secret' });
}

async function write(fields: Record<string, string>): Promise<void> {
  scene.club.view.onSendSupport();
  await opened('eo_message_v');
  fill(fields);
}

test('a member’s letter goes to the address for its subject, with the account and the log', async () => {
  signIn();
  await write({ eo_message_v: 'Help' });
  (part('eo_type_mes_v') as unknown as HTMLSelectElement).selectedIndex = 3;
  pressOk();
  expect(mail()).toMatchObject({ email_to: 'EMAIL_SEND_ERROR_MES', email_from: 'EMAIL_SEND_FROM', name: 'Anna' });
  expect([mail().subj, mail().body]).toEqual(['4 Аккаунт заблокирован', expect.stringContaining(navigator.userAgent)]);
  expect(mail().descr).toMatch(/^nick = Anna\r\nset_email = anna@club.ru\r\n.*\r\nmobil = false\r\n-{16}\r\nHelp$/s);
  expect([JSON.stringify(mail()).includes('secret'), scene.club.view.m_navigators]).toEqual([false, []]);
  mails[0].answer('ok');
  expect([topText(), scene.club.view.m_forms.take('sendsp')]).toEqual([expect.stringContaining('Спасибо'), null]);
});

test('a guest’s letter that does not arrive is there again', async () => {
  await write({ eo_email_v: 'a@b.ru', eo_message_v: 'Help' });
  pressOk();
  expect(mail().descr).toMatch(/^anonimus\r\nset_last_login = \r\nset_email = a@b.ru\r\nmobil/);
  mails[0].answer(null, 1001);
  expect(topText()).toContain('err = 1001');
  pressOk();
  await write({});
  expect(part('eo_message_v').value).toBe('Help');
});

test.each([
  ['', 'Help', false, 'eo_email_v'],
  ['a@b', 'Help', true, 'eo_email_v'],
  ['', '', true, 'eo_message_v'],
])('address %j and text %j (in a network: %s) are refused at %s', async (eo_email_v, eo_message_v, isSocial, field) => {
  CTBaseConst.SOCIALS = isSocial;
  await write({ eo_email_v, eo_message_v });
  pressOk();
  expect([mails, document.activeElement]).toEqual([[], part(field)]);
});

test('a report of the client’s own is silent, cuts the log, and leaves an open letter alone', async () => {
  await write({ eo_message_v: 'Dear' });
  scene.club.view.sendMessageSupport('label', 'report', 20);
  mails[0].answer('no');
  expect([mail().email_to, mail().body.length]).toEqual(['EMAIL_SEND_OFFER_MES', 20]);
  expect([part('eo_message_v').value, topText()]).toEqual(['Dear', expect.not.stringContaining('err =')]);
});

test('a blocked account writes over its box, on a phone too', async () => {
  vi.spyOn(CTBaseConst, 'isReSizeRem').mockReturnValue(true);
  scene.club.view.showAuthorizationError(1003);
  pressOk();
  await opened('eo_message_v');
  expect([topText(), part('eo_message_v').inert]).toEqual([expect.stringContaining('Опишите'), false]);
});

test.each([
  ['<ok/>', 'Спасибо'],
  ['ok', 'err = 0\nok'],
])('another’s line of the chat is reported, and the answer %j is told', (answer, told) => {
  signIn();
  const { view } = scene.club;
  view.onShowWinMessageInfo(new CTMessage(3, '5', '', 'mine', 'Anna', 0, ''));
  expect(topText()).toBe('');
  view.onShowWinMessageInfo(new CTMessage(4, '7', '', '<b>я', '$&', 0, ''));
  expect(topText()).toContain('$& (7)?\n<b>я');
  pressOk();
  expect(scene.asked[0].fields.join(' ').toLowerCase()).toBe('key, uid,5 lidm,4 mes_uid,7 text,%3c%62%3e%ff ver,2');
  scene.asked[0].answer(answer);
  expect(topText()).toContain(told);
});

test('where the club takes no such reports, nothing is sent, and the player hears of it', () => {
  vi.mocked(CTBaseConst.getParametrStr).mockReturnValue('');
  scene.club.view.onShowWinMessageInfo(new CTMessage(4, '7', '', 'Oops', 'Oskar', 0, ''));
  pressOk();
  expect([scene.asked, topText()]).toEqual([[], expect.stringContaining('err = ')]);
});
