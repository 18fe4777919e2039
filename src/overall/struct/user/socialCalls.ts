/*
 * Puts the friends of three social networks behind one interface, `IFriendsSource`, and adds a few
 * calls that only VK has. `friendsSource` picks the source; each one asks through its own channel
 * and turns the raw answers into `CTSOCUser` records or ids before it calls `then`. `SOCIAL_CALLS`
 * loads all this with a dynamic import, and a static import of a value from here would undo that.
 */
import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTEvent, type TListener } from '../../events/CTEvent';
import { CNConst } from '../../network/CNConst';
import { CAPIMailConnection } from '../../social/CAPIMailConnection';
import type { CNOKQuery } from '../../social/CNOKQuery';
import { callPlatform, listAt, readJson, textAt } from '../../social/outside';
import type { TQueryParams } from '../../social/signQuery';
import { VKAPIJScript } from '../../social/VKAPIJScript';
import { CTMLUser } from '../CTMLUser';
import { CTSOCUser } from '../CTSOCUser';
import { CTVKUser } from '../CTVKUser';

/** The networks that tell of friends. */
export type TNetwork = 'vk' | 'ml' | 'ok';

/** What a network tells of the player's friends. A call that fails never calls back. */
export interface IFriendsSource {
  /**
   * From ok these records hold nothing but the id; names and photos take a further `askProfiles`.
   */
  askFriends(then: (friends: CTSOCUser[]) => void): void;
  /** The ids of those who use the application. */
  askAppUsers(then: (ids: string[]) => void): void;
  /** Names and photos. */
  askProfiles(ids: string, then: (people: CTSOCUser[]) => void): void;
}

type TThen<T> = (list: T[]) => void;

/** Turns the list at `path` of an answer into records; an answer without a list leads nowhere. */
function reading<T>(read: (entry: unknown) => T, then: TThen<T>, ...path: string[]): (answer: unknown) => void {
  // The path leads into the answer: "response", "items" finds the list in `{response: {items:
  // [...]}}`, and without a path the answer itself must be the list. An empty list still reaches
  // `then`.
  return (answer) => {
    const list = listAt(answer, ...path);
    if (list) then(list.map((entry) => read(entry)));
    else CTBaseConst.logDEB('social friends', 'an answer without a list')();
  };
}

const VK: IFriendsSource = {
  askFriends: (then) => VKAPIJScript.getFriends(reading(CTVKUser.parseVK, then, 'response', 'items')),
  askAppUsers: (then) => VKAPIJScript.getAppUsers(reading(textAt, then, 'response')),
  askProfiles: (ids, then) => VKAPIJScript.getUsers(ids, reading(CTVKUser.parseVK, then, 'response')),
};

function mailSource(): IFriendsSource {
  // Looked up anew at each call, because the object of the network may not be there yet when the
  // source is made. If it is missing, nothing is asked and `then` does not run.
  const common = () => CAPIMailConnection.m_mailru?.common;
  const call = (ask: () => void) => void callPlatform('mailru.common', ask);
  return {
    askFriends: (then) => call(() => common()?.friends.getExtended(reading(CTMLUser.parseML, then))),
    askAppUsers: (then) => call(() => common()?.friends.getAppUsers(reading(textAt, then), false)),
    askProfiles: (ids, then) => call(() => common()?.users.getInfo(reading(CTMLUser.parseML, then), ids)),
  };
}

function okSource(query: CNOKQuery): IFriendsSource {
  const ask = (method: string, params: TQueryParams, then: (answer: unknown) => void): void => {
    const onAnswer = (event: CTEvent<{ response: string | null }>): void => {
      // An error and an answer without readable JSON both become null and end here.
      const answer = event.error ? null : readJson(event.context.response);
      if (answer !== null) then(answer);
    };
    query.sendRequest(method, onAnswer, params, CNConst.VK_FORMAT_JSON);
  };
  // Anything but a list counts as no entries, so `then` runs with an empty list, where `reading`
  // would stay silent.
  const each = (answer: unknown) => listAt(answer) ?? [];
  // These are the fields that `parseOK` reads; a new one has to be added in both places.
  const fields = 'uid,first_name,last_name,pic_2,name';
  return {
    askFriends: (then) => ask('friends.get', {}, (ids) => then(each(ids).map((id) => new CTSOCUser(textAt(id))))),
    askAppUsers: (then) => ask('friends.getAppUsers', {}, reading(textAt, then, 'uids')),
    askProfiles: (uids, then) => ask('users.getInfo', { uids, fields }, (people) => then(each(people).map(parseOK))),
  };
}

function parseOK(obj: unknown): CTSOCUser {
  const user = new CTSOCUser(textAt(obj, 'uid'));
  user.m_first_name = textAt(obj, 'first_name');
  user.m_last_name = textAt(obj, 'last_name');
  user.m_nickname = textAt(obj, 'name');
  user.m_photo = textAt(obj, 'pic_2');
  return user;
}

/**
 * Null when ok is asked for without a query object to sign and send its calls.
 */
export function friendsSource(network: TNetwork, okquery: CNOKQuery | null): IFriendsSource | null {
  if (network === 'vk') return VK;
  if (network === 'ml') return mailSource();
  return okquery && okSource(okquery);
}

/** The name of a city of VK; empty when VK answers without one. */
export function askCity(id: string, then: (name: string) => void): void {
  // Takes the first entry only: `{response: [{title: "Minsk"}]}` gives "Minsk". `then` also runs
  // with an empty name, which lets `CTUserUpdate` go on with the stored city.
  VKAPIJScript.getCitiesById(id, (answer) => then(textAt(answer, 'response', 0, 'title')));
}

/** Tells of the access bits whenever the player changes them in VK, until the returned function is called. */
export function watchRights(onChange: (bits: string) => void): () => void {
  // Kept in a variable because removal needs the very same listener object.
  const listener: TListener = CTEvent.CBind(null, (event: CTEvent) => onChange(textAt(event.context)));
  const events = VKAPIJScript.getObjVK();
  events.addEventListener(VKAPIJScript.EVENT_ONSETTINGSCHANGED, listener);
  return () => events.removeEventListener(VKAPIJScript.EVENT_ONSETTINGSCHANGED, listener);
}

/**
 * Returns nothing; what the player chooses arrives through `watchRights`.
 */
export function askRights(bits: number): void {
  VKAPIJScript.showSettingsBox(bits);
}
