import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEUserElement } from '../../overall/elements/people/CEUserElement';
import { USER_EVENTS } from '../../overall/elements/people/userEvents';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';
import { CETurGameTools } from '../play/CETurGameTools';
import { CEUserTurElement } from './CEUserTurElement';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';

/** Presses on people in the players' list and in the side panel, and news about them from elsewhere in the lobby. */
export class CTTurPeople extends CTObject {
  constructor(private readonly m_view: CVNavigatorTurnir) {
    super();
    const { m_game_tools: tools, m_people, m_players } = m_view;
    for (const type of [CElementsConst.EVENT_CLICK_INFO, CElementsConst.EVENT_CLICK_NICK, ...USER_EVENTS.values()]) {
      this.listenTo(tools, type, (event: CTEvent) => this.onClickInfo(event.type, event.context));
    }
    this.listenTo(tools, CETurGameTools.EVENT_CLICK_GAME_INFO, this.onClickConvention);
    this.listenTo(m_players.m_list_pl_control, CTEvent.EVENT_CLICK, this.onClickInfoListPl);
    if (m_people.user) this.listenTo(m_people.user.dispatcher, CTUserConst.EVENT_FB_LIST_UPDATE, this.onUpdateFBList);
    CElementsConst.addFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    m_people.listen(this);
  }

  override onDestroy(): void {
    CElementsConst.delFunCacheUsers(CTEvent.CBind(this, this.onUpdateUser));
    super.onDestroy();
  }

  private onClickInfoListPl({ context: eid, target }: CTEvent<string>): void {
    const user = target instanceof CEUserElement ? target.getData() : null;
    if (!(user instanceof CTUserInfo)) return;
    if (eid === CEUserTurElement.EID_TOTE_ACT) this.m_view.m_tote.onClickAdd(user.m_id);
    else if (eid === CEUserElement.EID_PROFILE) this.onClickInfo(CElementsConst.EVENT_CLICK_INFO, user.m_id);
    else if (eid === CEUserElement.EID_AVATAR) this.onClickInfo(CElementsConst.EVENT_CLICK_NICK, user.m_nick);
    else if (USER_EVENTS.has(eid)) this.onClickInfo(USER_EVENTS.get(eid) ?? '', user);
  }

  /** Messages and contacts go the same way as in the games tab. */
  private onClickInfo(type: string, context: unknown): void {
    const { m_turnirs, m_game_tools } = this.m_view;
    if (!this.m_view.isInTurnir()) return;
    if (type === CElementsConst.EVENT_SEND_PRIVAT_MESSAGE) CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    if (type === CElementsConst.EVENT_CLICK_INFO) m_turnirs.onClickInfo(String(context));
    else if (type === CElementsConst.EVENT_CLICK_NICK) m_game_tools.onSetMessageToPlayer(String(context));
    else this.eventCast(type, 0, context);
  }

  private onClickConvention(): void {
    if (this.m_view.m_tur) this.m_view.m_turnirs.showConvention(this.m_view.m_tur);
  }

  private onUpdateFBList(): void {
    if (!this.m_view.isInTurnir()) return;
    this.m_view.m_players.m_list_pl_control.updateFBList();
    this.m_view.m_game_tools.updateFBList();
    this.m_view.m_tables.updateMarks();
  }

  /** Somebody has another nick or status. */
  private onUpdateUser({ context: uid }: CTEvent<string>): void {
    const { m_people, m_players, m_watchers, m_game_tools } = this.m_view;
    const user = this.m_view.isInTurnir() ? m_people.cache.isNick(uid) : null;
    if (!user) return;
    m_game_tools.updateUser(user, m_people.getSelfId());
    if (m_watchers.has(uid)) m_watchers.set(user);
    const player = m_players.get(uid);
    if (!player) return;
    user.setInfo(player);
    m_players.updateUser(player);
  }
}
