import { banker, bankerfun } from './banker';
import { cash } from './cash';
import { chat } from './chat';
import { item } from './item';
import { lobby } from './lobby';
import type { Service } from './Service';
import { session } from './session';
import { thing } from './thing';
import { top } from './top';
import { turnirs } from './turnirs';
import { user } from './user';

/** The services with a fixed path. Rooms and tables are found by `findService` of the club. */
export const services: ReadonlyMap<string, Service> = new Map([
  ['/session/', session],
  ['/lobby/', lobby],
  ['/user/', user],
  ['/user/item/', item],
  ['/bankerfun/', bankerfun],
  ['/banker/', banker],
  ['/chat/', chat],
  ['/cash/', cash],
  ['/thing/', thing],
  ['/top/', top],
  ['/turnirs/', turnirs],
]);
