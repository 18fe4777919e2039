import type { CTMessage } from '../../overall/object/CTMessage';
import type { CVLobby } from '../CVLobby';
import { notOffered } from '../notOffered';

export function onSendSupport(_view: CVLobby): void {
  notOffered('onSendSupport');
}

export function sendMessageSupport(_view: CVLobby, _label: string, _text: string, _log: number): void {
  notOffered('sendMessageSupport');
}

export function onShowWinMessageInfo(_view: CVLobby, _message: CTMessage): void {
  notOffered('onShowWinMessageInfo');
}
