import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CNConst } from '../../overall/network/CNConst';
import type { CNHandler } from '../../overall/network/CNHandler';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTCacheUsers } from '../../overall/struct/CTCacheUsers';
import { readText } from '../../overall/struct/requestNode';
import type { CVLobby } from '../CVLobby';

/** A line of a room. Without nick and status the club has written it. */
export interface TChatLine {
  readonly uid: string;
  readonly nick: string;
  /** 0xRRGGBB. */
  readonly color: number;
  readonly text: string;
  readonly status: string;
  /** Blocks "name:value" that come with the text. */
  readonly param: string;
}

/** Null while the player has the chat switched off. */
export function readLine(message: CTNode): TChatLine | null {
  return CTBaseConst.isDisableChat() ? null : parseLine(message);
}

export function parseLine(message: CTNode): TChatLine {
  return {
    uid: message.getAttr('uid'),
    nick: readText(message, 'nick'),
    color: CTFunStat.parseIntDef(message.getAttr('chatcolor'), 0, 16),
    text: CElementsConst.checkMessageUser(readText(message, 'text'), false),
    status: message.getAttr('status'),
    param: message.getAttr('param'),
  };
}

/** Keeps the line, so that it can be reported or covered later, and gives its number. */
export function storeLine({ uid, param, text, nick, color, status }: TChatLine): number {
  return CElementsConst.addGlobalMessage(uid, param, text, nick, color, status);
}

/** A message of the club to everybody, as the rooms show it. */
export function readClubMessage(message: CTNode): string {
  const name = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_GAME_TOOLS_SYSMES);
  return `${name}  ${readText(message, 'text')}`;
}

/** Learns from a line who has written it; gives the writer's status, which the line may leave out. */
export function learnWriter(cache: CTCacheUsers, { uid, nick, status, color }: TChatLine): string {
  const known = cache.isChat(uid);
  const current = status || (known?.m_status ?? '');
  if (!nick && !current) return ''; // the club has written it
  if (!known || known.m_nick !== nick || known.m_status !== current) {
    cache.addChat(uid, nick, current, color, known?.m_ids, true);
  }
  return current;
}

/**
 * What the player may send to a room now, ready for the server. Empty: nothing, and the player knows why. `isPaced`: the
 * room takes no lines in quick succession.
 */
export function takeLine(view: CVLobby, getText: () => string, isPaced = true): string {
  const isGuest = !view.lobby().user?.isLogin;
  if (isGuest || CTBaseConst.isDisableChat()) {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WARNING);
    if (isGuest) view.beginAuthorization();
    else CElementsConst.viewWinChatTypeWork();
    return '';
  }
  const text = getText();
  if (!text) return '';
  if (!isPaced || CTBaseConst.sendChatMess())
    return CElementsConst.encodeChatMessage(CElementsConst.checkMessageUser(text));
  CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WARNING);
  const answer = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_CHAT_FAST_MES);
  const title = CELanguageConst.getLanguageStr(CELanguageConst.LOBBY_NAME_WINDOW_WARNING);
  view.onShowError(answer.replace('{count}', String(CTBaseConst.getChatLockSeconds())), title);
  return '';
}

/** False when nothing was sent. `onRefuse` gets what to tell the player when the club does not take the line. */
export function sendLine(
  view: CVLobby,
  handler: CNHandler,
  message: CTNode,
  onRefuse: (notice: string) => void,
): boolean {
  const { m_lines } = view.m_return;
  m_lines.add(message);
  const id = handler.sockSend(CNConst.METHOD_CHAT_MESSAGE, message, '', ({ error }) => {
    m_lines.delete(message);
    if (error) onRefuse(writeNotice('LOBBY_CHAT_LINE_REFUSED', readText(message, 'text')));
  });
  if (id <= 0) m_lines.delete(message);
  return id > 0;
}

/** The room has sent a line to everybody: the player's own has arrived. */
export function settleLine(view: CVLobby, message: CTNode): void {
  const { user } = view.lobby();
  if (user?.isLogin && message.getAttr('uid') === user.m_id) view.m_return.m_lines.onShown(message);
}

/** What to tell the player whom a room has let in again about lines that were on their way there. */
export function takeLostLines(view: CVLobby, id: string, room: CTNode): string[] {
  return view.m_return
    .takeLines(id, room.getNodes('history.message') ?? [])
    .map((text) => writeNotice('LOBBY_CHAT_LINE_UNANSWERED', text));
}

function writeNotice(key: string, text: string): string {
  return CELanguageConst.getLanguageStr(key).replace('{text}', () => text);
}
