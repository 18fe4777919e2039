import { CTContact } from '../../struct/CTContact';
import { CTSOCUser } from '../../struct/CTSOCUser';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CElementsConst } from '../CElementsConst';

/** What a player is to the signed-in one. */
export interface TRelation {
  readonly friend: boolean;
  /** A friend on the social network. */
  readonly social: boolean;
  readonly black: boolean;
}

/** For the record of a row in any list of players. */
export function getRelation(data: unknown): TRelation {
  if (data instanceof CTContact) return { friend: data.m_friend, social: false, black: !data.m_friend };
  if (data instanceof CTSOCUser) return { friend: CElementsConst.isFriend(data.m_id), social: false, black: false };
  if (!(data instanceof CTUserInfo)) return { friend: false, social: false, black: false };
  const { m_id, m_vuid } = data;
  return {
    friend: CElementsConst.isFriend(m_id),
    social: CElementsConst.isFriendsSoc(m_vuid, m_id),
    black: CElementsConst.isBlack(m_id),
  };
}
