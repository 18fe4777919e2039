import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CVLobby } from '../CVLobby';
import { CEWinThingsMarket } from './CEWinThingsMarket';

/** The first of the players is offered as the receiver. Words for them that were not sent are there again. */
export function openMarket(view: CVLobby, users: readonly CTUserInfo[]): void {
  const win = new CEWinThingsMarket(view.load(CEWinThingsMarket.DEF_ID_WINDOW), view);
  win.initWindowMarket(users);
  const id = `gift ${users[0]?.m_id ?? ''}`;
  win.words = view.m_forms.take<string>(id) ?? '';
  view.m_forms.watch(win, { id, getTyped: () => win.words || null, isPlain: true });
  view.m_windows.open(win);
  win.setInitThings();
}
