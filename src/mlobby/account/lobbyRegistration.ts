import type { CVLobby } from '../CVLobby';
import { notOffered } from '../notOffered';

export function onShowForgotPass(_view: CVLobby): void {
  notOffered('onShowForgotPass');
}

export function onShowRegistration(_view: CVLobby): void {
  notOffered('onShowRegistration');
}

export function onShowLicense(_view: CVLobby): void {
  notOffered('onShowLicense');
}
