import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNErrors } from '../../overall/network/CNErrors';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CVLobby } from '../CVLobby';
import { showBox } from '../lobbyWindows';

/** What came of a request to a script of the club's web server. */
export interface TReply {
  /** 0: the script has answered. */
  readonly error: number;
  /** Empty without an answer. */
  readonly text: string;
}

export function readReply(event: CTEvent<CNCommandPack<string> | null>): TReply {
  return { error: event.error, text: event.context?.response ?? '' };
}

/** Without a form it is a plain GET. A request that cannot be sent ends at once. */
export function askScript(
  view: CVLobby,
  url: string,
  form: URLSearchParams | null,
  onEnd: (reply: TReply) => void,
): void {
  const id = view.lobby().urlSend(url, form, (event) => onEnd(readReply(event)));
  if (id < 0) onEnd({ error: CNErrors.ERROR_NET_IO, text: '' });
}

/** Posts a form to the script whose address the club has under that setting. */
export function postForm(
  view: CVLobby,
  setting: string,
  fields: Record<string, string>,
  onEnd: (reply: TReply) => void,
): void {
  const url = `${CTBaseConst.getParametrStr(setting)}?${CElementsConst.getNoChahe()}`;
  askScript(view, url, new URLSearchParams(fields), onEnd);
}

/** Tells that something was sent, in the words of the key `done`, or what the script said instead. */
export function showSent(view: CVLobby, isSent: boolean, done: string, { error, text }: TReply): void {
  const failed = `${CELanguageConst.getLanguageStr(CELanguageConst.MESSAGE_ERROR_SEND)}\nerr = ${error}\n${text}`;
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
  showBox(view, { text: isSent ? CELanguageConst.getLanguageStr(done) : failed }).addStyle('vmcl_lines');
}
