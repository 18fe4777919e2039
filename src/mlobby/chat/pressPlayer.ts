import { CEUserElement } from '../../overall/elements/people/CEUserElement';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CVLobby } from '../CVLobby';
import { changeContact } from './changeContact';

/** Does what a button of a player's row stands for; a profile opens on `layer`. */
export function pressPlayer(
  view: CVLobby,
  eid: string,
  { m_id, m_nick }: Pick<CTUserInfo, 'm_id' | 'm_nick'>,
  layer = view.layerModal(),
): void {
  const write = (): void => {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    view.onClickPravatMess(m_id, m_nick);
  };
  const actions = new Map<string, () => void>([
    [CEUserElement.EID_PROFILE, () => view.showProfile(m_id, layer)],
    [CEUserElement.EID_P_CHAT, write],
    [CEUserElement.EID_CONTACT, () => changeContact(view, m_id, true, true)],
    [CEUserElement.EID_CONTACT_DEL, () => changeContact(view, m_id, true, false)],
    [CEUserElement.EID_BLACK, () => changeContact(view, m_id, false, true)],
    [CEUserElement.EID_BLACK_DEL, () => changeContact(view, m_id, false, false)],
  ]);
  actions.get(eid)?.();
}
