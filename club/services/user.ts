import { gameStatistics, getInfo, getPersonal, getRatings, tournamentStatistics } from '../members/cards';
import { lastPayment } from '../members/lastPayment';
import { getContacts, getItems, getProfile } from '../members/profile';
import { writeRefills } from '../members/Refill';
import { saveProfile } from '../members/saveProfile';
import { author, registerDevice } from '../members/signIn';
import { takeRefill } from '../members/takeRefill';
import { signInFromFrame, signInFromSite } from '../platforms/socialSignIn';
import { byHttp, byProgram, type Service } from './Service';

export const user: Service = new Map([
  ['author', byHttp(author)],
  ['vkreg', byProgram(signInFromFrame)],
  ['soc_ra', byProgram(signInFromSite)],
  ['fastreg', byProgram(registerDevice)],
  ['prof_get', byProgram(getProfile)],
  ['prof_fb', byProgram(getContacts)],
  ['prof_it', byProgram(getItems)],
  ['prof_set', byHttp(saveProfile)],
  ['stat', byHttp(gameStatistics)],
  ['sttur', byHttp(tournamentStatistics)],
  ['rate', byHttp(getRatings)],
  ['info', byHttp(getInfo)],
  ['personal', byHttp(getPersonal)],
  ['balanc_refund_inf', byHttp(({ player }) => [writeRefills(player)])],
  ['balanc_refund', byHttp(takeRefill)],
  ['lpay', byHttp(lastPayment)],
  ['settelefon', byHttp(() => [])],
]);
