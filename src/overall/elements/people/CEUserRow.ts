import type { CTUserInfo } from '../../struct/CTUserInfo';
import type { TEid } from '../lists/CEListElement';
import { CEUserElement } from './CEUserElement';

/** A player as a long list keeps it. A player who changes gets a new entry. */
export interface TListedUser {
  readonly user: CTUserInfo;
  /** The signed-in player. */
  readonly self: boolean;
}

/** A player's row in a long list, which hands it its entry at every drawing. */
export class CEUserRow extends CEUserElement {
  override initData(_eid: TEid, data: unknown): boolean {
    const { user, self } = data as TListedUser;
    if (user !== this.getData()) this.setObj(user, self ? user.m_id : '');
    return true;
  }
}
