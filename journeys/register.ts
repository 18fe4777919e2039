import { pictureCodes } from '../club/members/pictureCodes';
import type { TestClub } from '../club/testClient';
import { OK, type Visitor } from './Visitor';

/** What the usual and the fast registration both ask for. */
export async function fillForm(visitor: Visitor, nick: string): Promise<void> {
  const picture = (await visitor.find('.eo_code_img').getAttribute('src')) ?? '';
  await visitor.find('.eo_nick_input').fill(nick);
  await visitor.find('.eo_code_input').fill(pictureCodes.get(/(\w+)\.jpeg/.exec(picture)?.[1] ?? '') ?? '');
  await visitor.press('.eo_label_license');
  await visitor.press(OK);
}

/** Registers with an address, and signs in with the password from the mail. */
export async function register(visitor: Visitor, club: TestClub, nick: string): Promise<void> {
  const address = `${nick}@club.example`;
  await visitor.press('.eo_login');
  await visitor.press('.vm_eo_create_view');
  await visitor.find('.eo_email_input').fill(address);
  await fillForm(visitor, nick);
  await visitor.reads('.vm_eo_text_view', address.toLowerCase());
  await visitor.press(OK);
  await visitor.find('input.vm_eo_password').fill((await readMail(club)).password ?? '');
  await visitor.press(OK);
  await visitor.reads('.eo_coins', /1\D000/);
}

export async function readMail(club: TestClub): Promise<Record<string, string>> {
  return (await club.run<Record<string, string>[]>('mails')).at(-1) ?? {};
}
