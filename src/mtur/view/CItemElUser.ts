import { CTUserInfo } from '../../overall/struct/CTUserInfo';

/** A user as a list keeps one. */
export class CItemElUser extends CTUserInfo {
  /** The signed-in player; set by whoever makes the record. */
  m_self = false;
}
