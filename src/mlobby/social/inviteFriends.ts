import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CAPIMailConnection } from '../../overall/social/CAPIMailConnection';
import { CAPIOdnoklassniki } from '../../overall/social/CAPIOdnoklassniki';
import { callPlatform } from '../../overall/social/outside';
import { VKAPIJScript } from '../../overall/social/VKAPIJScript';
import type { CVLobby } from '../CVLobby';

/** OK sends it to the friends, whatever language the player reads. */
const OK_INVITATION = 'Присоединяйся к игре!';

/** The box belongs to the page around the client, which the full screen would hide. Nothing waits for its outcome. */
export function inviteFriends(view: CVLobby, vuid: string): void {
  CElementsConst.setWindowScrin(false);
  if (CTBaseConst.isSocialsVK()) {
    if (VKAPIJScript.isInitVK()) VKAPIJScript.showInviteBox();
    else VKAPIJScript.initVK(view.lobby().core.paramGet('access_token') ?? '');
  } else if (CTBaseConst.isSocialsML() && CAPIMailConnection.isInitMail()) {
    callPlatform('mailru.app.friends.invite', () => CAPIMailConnection.m_mailru?.app.friends.invite());
  } else if (CTBaseConst.isSocialsOK()) {
    CTBaseConst.logDEB('CVLobby::showAddSocialFriends - isSocialsOK()')();
    if (!CAPIOdnoklassniki.isInitOK()) return;
    CTBaseConst.logDEB('CVLobby::showAddSocialFriends - CAPIOdnoklassniki.isInitOK')();
    callPlatform('FAPI.UI.showInvite', () => CAPIOdnoklassniki.m_FAPI?.UI.showInvite(OK_INVITATION, vuid));
  }
}
