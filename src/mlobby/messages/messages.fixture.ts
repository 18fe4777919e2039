import type { TestLobby } from '../../base/TestLobby';
import { CTFunStat } from '../../overall/object/CTFunStat';

export const code = (text: string): string => CTFunStat.codeURL_COI_1251(text);

/** Anna signs in. Her contacts are given as "uid:nick". */
export function signIn(club: TestLobby, friends: string[] = [], enemies: string[] = [], id = 5): void {
  beginSignIn(club, id);
  sendContacts(club, friends, enemies, id);
}

/** Up to the moment at which the contacts are asked for. */
export function beginSignIn(club: TestLobby, id = 5): void {
  const { account } = club;
  account.user.doLogin('anna', 'secret', '1');
  account.answer('author', `<ok><user id="${id}" limit="1"/></ok>`);
  localStorage.clear(); // the browser may have seen another account
  club.view.showUser();
  account.answer('prof_get', `<msc><ok><user id="${id}" nick="Anna" status="ordinary"/></ok></msc>`);
  account.user.m_nick = 'Anna';
}

export function sendContacts({ account }: TestLobby, friends: string[], enemies: string[], id = 5): void {
  const list = (people: string[]): string =>
    people
      .map((one) => one.split(':'))
      .map(([uid, nick]) => `<user id="${id}" uid="${uid}" nick="${code(nick)}" status="ordinary"/>`)
      .join('');
  const lists = `<friendslist>${list(friends)}</friendslist><enemieslist>${list(enemies)}</enemieslist>`;
  account.answer('prof_fb', `<msc><ok>${lists}</ok></msc>`);
  account.answer('contact_online', `<msc><ok><contacts id="${id}"><friends/></contacts></ok></msc>`);
  account.sent.splice(0);
}

export const texts = (selector: string): string[] =>
  [...document.querySelectorAll(selector)].map((one) => one.textContent.trim());
