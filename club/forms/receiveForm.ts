import type { Club } from '../Club';
import { answerOrder, refuseOrder, showOrder } from '../cash/payPage';
import * as stores from '../cash/stores';
import * as platform from '../platforms/platformScripts';
import * as site from '../platforms/siteLogins';
import { Refusal } from '../Refusal';
import { el } from '../wire/XmlNode';
import { nextPicture, register, remind } from './accountForms';
import { convertAccount, offerAddress, takePhoto } from './cabinetForms';

type Form = (club: Club, fields: URLSearchParams, file: Buffer | null) => string | null;
/** A script, and how it words a refusal. */
type Script = readonly [form: Form, refuse: (code: number) => string];

const inWords = (code: number): string => `ERROR ${code}`;
const inXml = (id: number): string => el('error', { id }).toString();

/** The club's form scripts by address. */
const scripts: ReadonlyMap<string, Script> = new Map([
  ['/tools/sendemail', [sendMail, inWords]],
  ['/tools/sendemail.php', [sendMail, inWords]],
  ['/tools/complaint', [complain, inXml]],
  ['/pay/rbk', [showOrder('RBK'), refuseOrder]],
  ['/pay/yandex', [showOrder('Yandex'), refuseOrder]],
  ['/pay/answer', [answerOrder, refuseOrder]],
  ['/tools/code', [nextPicture, inWords]],
  ['/tools/register', [register, inXml]],
  ['/tools/avatar', [takePhoto, inXml]],
  ['/tools/convert', [offerAddress, inXml]],
  ['/tools/convert_set', [convertAccount, inXml]],
  ['/tools/forgot', [remind, inWords]],
  ['/tools/social_avatar', [platform.takeSocialPhoto, inXml]],
  ['/tools/send_api.php', [platform.answerML, inXml]],
  ['/platform/vk/api.php', [platform.answerVK, inXml]],
  ['/platform/ok/fb.do', [platform.answerOK, inWords]],
  ['/platform/login', [site.tellLogin, inWords]],
  ['/tools/signfb', [site.signFacebook, inXml]],
  ['/platform/order', [stores.takeOrder, inWords]],
  ['/platform/catalog', [stores.tellCatalog, inWords]],
  ['/platform/receipt', [stores.signReceipt, inWords]],
  ['/pay/google', [stores.confirmGoogle, inXml]],
  ['/pay/yandex_app', [stores.confirmYandex, inXml]],
  ['/platform/people', [platform.tellPeople, inWords]],
  ['/platform/outcome', [platform.tellOutcome, inWords]],
  ['/platform/choose', [platform.takeOutcomes, inWords]],
]);

export function isScript(path: string): boolean {
  return scripts.has(path);
}

export async function receiveForm(club: Club, path: string, type: string, body: Buffer): Promise<string | null> {
  if (type.startsWith('multipart/form-data')) return runScript(club, path, ...(await readParts(type, body)));
  if (!type.startsWith('application/x-www-form-urlencoded')) throw new Error(`a form sent as ${type}`);
  return runScript(club, path, new URLSearchParams(body.toString()));
}

/** The fields of a form, and the file that came with them. */
async function readParts(type: string, body: Buffer): Promise<[URLSearchParams, Buffer | null]> {
  const parts = await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData();
  const fields = new URLSearchParams();
  let file: Buffer | null = null;
  for (const [name, value] of parts) {
    if (typeof value === 'string') fields.append(name, value);
    else file = Buffer.from(await value.arrayBuffer());
  }
  return [fields, file];
}

/** The script's answer, or null where a fault wants none. */
export function runScript(
  club: Club,
  path: string,
  fields: URLSearchParams,
  file: Buffer | null = null,
): string | null {
  const [form, refuse] = scripts.get(path) ?? [];
  if (!form || !refuse) throw new Error('no such form');
  if (club.faults.unanswered.has(path)) return null;
  if (club.faults.garbled.has(path)) return 'Gateway on fire';
  try {
    const fault = club.faults.refused.get(path);
    if (fault !== undefined) throw new Refusal(fault, 'fault on demand');
    return form(club, fields, file);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
    club.log(`${path} refused with ${error.code}: ${error.message}`);
    return refuse(error.code);
  }
}

/** Mail to the club's support stays in memory. */
function sendMail(club: Club, fields: URLSearchParams): string {
  const mail = Object.fromEntries(fields);
  club.mail(mail);
  club.log(`mail to "${mail.email_to}": ${mail.subj}\n${mail.descr ?? ''}`);
  return mail.email_to && mail.body ? 'ok' : 'nobody to write to, or nothing to say';
}

/** Somebody, guests included, reports another player's line in the chat. */
function complain(club: Club, fields: URLSearchParams): string {
  const session = [...club.sessions].find((one) => one.key === fields.get('key'));
  if (!session) throw new Error('a complaint from nobody');
  club.log(`${session} complains about ${fields.get('mes_uid')}`);
  return '<ok/>';
}
