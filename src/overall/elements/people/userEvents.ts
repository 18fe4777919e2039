import { CElementsConst } from '../CElementsConst';
import { CEUserElement } from './CEUserElement';

/** What a press on a row's button tells the owner of the list; the context is the row's record. */
export const USER_EVENTS = new Map([
  [CEUserElement.EID_P_CHAT, CElementsConst.EVENT_SEND_PRIVAT_MESSAGE],
  [CEUserElement.EID_CONTACT, CElementsConst.EVENT_CLICK_ADD_FRIEND],
  [CEUserElement.EID_CONTACT_DEL, CElementsConst.EVENT_CLICK_DEL_FRIEND],
  [CEUserElement.EID_BLACK, CElementsConst.EVENT_CLICK_ADD_BLACK],
  [CEUserElement.EID_BLACK_DEL, CElementsConst.EVENT_CLICK_DEL_BLACK],
]);
