// What elements may ask about the signed-in player, offered by `CElementsConst`. The account installs the tests;
// until then every answer is no.

type UserTest = (uid: string) => boolean;

let biletTest: ((bilet: string) => boolean) | null = null;
let friendTest: UserTest | null = null;
let blackTest: UserTest | null = null;
let socFriendTest: ((vuid: string, uid: string) => boolean) | null = null;
let findSocFriend: ((vuid: string, uid: string) => object | null) | null = null;

export function initFunIsBilet(fun: typeof biletTest): void {
  biletTest = fun;
}

/** Whether the signed-in player holds that tournament ticket. */
export function isBilet(bilet: string): boolean {
  return biletTest?.(bilet) ?? false;
}

export function initFunFriendsBlack(isFriends: UserTest | null, isBlack: UserTest | null): void {
  friendTest = isFriends;
  blackTest = isBlack;
}

export function isFriend(uid: string): boolean {
  return friendTest?.(uid) ?? false;
}

export function isBlack(uid: string): boolean {
  return blackTest?.(uid) ?? false;
}

export function initFunFriendsSoc(isFriendsSoc: typeof socFriendTest, getFriendsSoc: typeof findSocFriend): void {
  socFriendTest = isFriendsSoc;
  findSocFriend = getFriendsSoc;
}

export function isFriendsSoc(vuid: string, uid = ''): boolean {
  return socFriendTest?.(vuid, uid) ?? false;
}

export function getFriendsSoc(vuid: string, uid = ''): object | null {
  return findSocFriend?.(vuid, uid) ?? null;
}
