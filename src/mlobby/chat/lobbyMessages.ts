import type { CVLobby } from '../CVLobby';
import type { TPrivateLine } from '../messages/privateLines';

export function onClickPravatMess(view: CVLobby, uid: string, nick: string): void {
  view.m_inbox.needTab((tab) => tab.showWindowClick(uid, nick));
}

/** Takes the messages that were held back while a tournament blocked the chat. */
export function onShowPrivatMessBlock(view: CVLobby, stack: object[]): void {
  view.m_inbox.deliver(stack as TPrivateLine[]);
}

/** Players of one table must not tell each other their cards. */
export function isBlockGamePrivatMess(view: CVLobby, uid: string): boolean {
  return view.m_navigator_game?.isBlockGamePrivatMess(uid) ?? false;
}
