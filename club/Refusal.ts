/** Thrown by a service to refuse a request; the client receives the code. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    reason: string,
  ) {
    super(reason);
  }
}

/** Thrown by a service that is to leave a request without an answer. */
export class Silence extends Error {}

/** Codes that the client tells the player in words of their own. */
export const codes = {
  giftTooDear: 1,
  badForm: 7,
  nothingToDo: 12,
  giverMuted: 15,
  giverUnwanted: 16,
  wrongLogin: 1002,
  blocked: 1003,
  staleForm: 2001,
  wrongPicture: 2002,
  loginTaken: 2003,
  deviceKnown: 2003,
  nickTaken: 2003,
  nickTakenFast: 2004,
  badPassword: 2003,
  addressTaken: 2004,
  nickTooOften: 2005,
  blockedDomain: 2007,
  mailFailed: 2009,
  badDomain: 2010,
  guest: 101102,
  fewCoins: 101106,
  lowRating: 101107,
  noSeat: 101108,
  badConvention: 101110,
  noTable: 101118,
  wrongMove: 101120,
  noUser: 101140,
  noLocation: 101141,
  sameLocation: 101142,
  inGame: 101143,
  wrongKey: 101144,
  badRequest: 101400,
  unknownMethod: 101404,
  noSession: 101401,
  brokenClub: 101500,
  noFee: 202106,
  lowStatus: 202107,
  noPlace: 202108,
  notNow: 202110,
  hasPrize: 202113,
} as const;
