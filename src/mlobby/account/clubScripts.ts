import { CTBaseConst } from '../../base/CTBaseConst';
import type { TSetting } from '../../base/clubSettings';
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

/**
 * Asks the script whose address the club has under that setting; without a form it is a plain GET. A request that
 * cannot be sent ends at once.
 */
export function askScript(
  view: CVLobby,
  setting: TSetting,
  query: string,
  form: URLSearchParams | null,
  onEnd: (reply: TReply) => void,
): void {
  const url = CTBaseConst.getParametrStr(setting);
  const id = url ? view.lobby().urlSend(`${url}?${query}`, form, (event) => onEnd(readReply(event))) : -1;
  if (id < 0) onEnd({ error: CNErrors.ERROR_NET_IO, text: '' });
}

export function postForm(
  view: CVLobby,
  setting: TSetting,
  fields: Record<string, string>,
  onEnd: (reply: TReply) => void,
): void {
  askScript(view, setting, CElementsConst.getNoChahe(), new URLSearchParams(fields), onEnd);
}

/** Tells that something was sent, in the words of the key `done`, or what the script said instead. */
export function showSent(view: CVLobby, isSent: boolean, done: string, { error, text }: TReply): void {
  const failed = `${CELanguageConst.getLanguageStr(CELanguageConst.MESSAGE_ERROR_SEND)}\nerr = ${error}\n${text}`;
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WIN_MESSAGE);
  showBox(view, { text: isSent ? CELanguageConst.getLanguageStr(done) : failed }).addStyle('vmcl_lines');
}
