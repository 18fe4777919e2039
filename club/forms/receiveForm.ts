import type { Club } from '../Club';

type Form = (club: Club, fields: URLSearchParams) => string;

/** The club's form scripts by address. */
const forms: ReadonlyMap<string, Form> = new Map([
  ['/tools/sendemail', sendMail],
  ['/tools/sendemail.php', sendMail],
  ['/tools/complaint', complain],
]);

export function receiveForm(club: Club, path: string, type: string, body: Buffer): string {
  const form = forms.get(path);
  if (!form) throw new Error('no such form');
  if (!type.startsWith('application/x-www-form-urlencoded')) throw new Error(`a form sent as ${type}`);
  return form(club, new URLSearchParams(body.toString()));
}

/** Mail to the club's support stays in memory. */
function sendMail(club: Club, fields: URLSearchParams): string {
  const mail = Object.fromEntries(fields);
  club.mails.push(mail);
  club.log(`mail to "${mail.email_to}": ${mail.subj}`);
  return mail.email_to && mail.body ? 'ok' : 'nobody to write to, or nothing to say';
}

/** A player reports another player's line in the chat. */
function complain(club: Club, fields: URLSearchParams): string {
  const session = [...club.sessions].find((one) => one.key === fields.get('key'));
  if (!session?.member) throw new Error('a complaint from nobody');
  club.log(`${session} complains about ${fields.get('mes_uid')}`);
  return '<ok/>';
}
