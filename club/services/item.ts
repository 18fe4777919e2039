import { destroyItem, listItems } from '../members/cards';
import { byHttp, type Service } from './Service';

/** The things that members own. */
export const item: Service = new Map([
  ['list', byHttp(listItems)],
  ['destroy', byHttp(destroyItem)],
]);
