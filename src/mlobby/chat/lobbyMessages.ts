import type { CVLobby } from '../CVLobby';
import { notOffered } from '../notOffered';

export function onClickPravatMess(_view: CVLobby, _uid: string, _nick: string): void {
  notOffered('onClickPravatMess');
}

/** Takes the messages that were held back while a tournament blocked the chat. */
export function onShowPrivatMessBlock(_view: CVLobby, _stack: object[]): void {
  notOffered('onShowPrivatMessBlock');
}

/** Players of one table must not tell each other their cards. */
export function isBlockGamePrivatMess(view: CVLobby, uid: string): boolean {
  return view.m_navigator_game?.isBlockGamePrivatMess(uid) ?? false;
}
