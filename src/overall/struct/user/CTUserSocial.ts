import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTUserForm } from './CTUserForm';

/**
 * What screens ask of the social networks. This client signs nobody in through them and knows no friends there, and
 * says so in the log.
 */
export class CTUserSocial extends CTUserForm {
  /** Signs in through a network's button on the site; false: nothing was sent. */
  doRegLogin(..._identity: string[]): boolean {
    return this.refuse('doRegLogin');
  }

  /** Signs in inside a network's frame; false: nothing was sent. */
  doRegLoginSocial(..._identity: string[]): boolean {
    return this.refuse('doRegLoginSocial');
  }

  /** Brings the profile in line with the network's data. */
  doUpdateData(): void {
    this.refuse('doUpdateData');
  }

  doGetFriendsVK(): void {
    this.refuse('doGetFriendsVK');
  }

  doGetFriendsML(): void {
    this.refuse('doGetFriendsML');
  }

  doGetFriendsOK(): void {
    this.refuse('doGetFriendsOK');
  }

  doGetFriendsAppML(): void {
    this.refuse('doGetFriendsAppML');
  }

  doGetFriendsAppOK(): void {
    this.refuse('doGetFriendsAppOK');
  }

  /** Refreshes a network friend from the cache of other players. */
  updateUserFriends(_uid: string): void {
    this.refuse('updateUserFriends');
  }

  /** The network friends who use the client have come. */
  isLoadFriendsList(): boolean {
    return false;
  }

  getFriendsList(): Map<string, object> | null {
    return null;
  }

  getFriendVisible(): object[] | null {
    return null;
  }

  private refuse(operation: string): false {
    CTBaseConst.logDEB(`CTUser.${operation}()`, 'no social network is connected')();
    return false;
  }
}
