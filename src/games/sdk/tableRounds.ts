import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt } from '../../overall/struct/requestNode';
import type { CTPlaceGame } from './CTPlaceGame';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';
import { eachPlace } from './tableSeats';

/* Rounds and turns: what each message does to the state, and in which order the seats and the game's hooks hear of it. */

export function offerRound(table: CTTableGame): void {
  table.addState(CTTableConst.STATE_OFFER);
  if (!table.isState(CTTableConst.STATE_ROUND_END)) table.addState(CTTableConst.STATE_ROUND_BEGIN);
}

export function beginRound(table: CTTableGame, data: CTNode): void {
  table.setState(CTTableConst.STATE_GAME_RUN | CTTableConst.STATE_ROUND_RUN);
  table.m_table_v.closeRequestWin();
  table.m_table_v.m_words.forget();
  clearTurnOffers(table);
  table.onClearRoundBegin(data);
  eachPlace(table, listUsers(data), (user, place, seat) => {
    if (!isHeldBy(seat, user)) return false;
    seat.timerSet(place);
    seat.receiveRoundBegin(user, place);
  });
  table.onReceiveRoundBegin(data);
}

export function offerTurn(table: CTTableGame, data: CTNode): void {
  const users = listUsers(data);
  if (!users) return;
  eachPlace(table, users, (user, place, seat) => {
    if (!isHeldBy(seat, user)) return false;
    seat.beginOffer(user, place);
    const isTaken = seat.receiveTurnOffer(user, place);
    if (isTaken && !table.m_turnOfferPlaces.includes(seat)) table.m_turnOfferPlaces.push(seat);
  });
  table.updateTurnOfferUsers();
  const isSelf = table.m_turnOffer.includes(table.m_base.getUID());
  if (isSelf) table.addState(CTTableConst.STATE_TURN_OFFER);
  if (!isSelf || table.m_turnOffer.length > 1) table.addState(CTTableConst.STATE_OPPONENT_TURN_OFFER);
  table.tableTurnOffer(data);
}

/** All seats read their turns before any of them acts. */
export function makeTurn(table: CTTableGame, data: CTNode): void {
  const users = data.getChildren();
  const places: number[] = [];
  eachPlace(table, users, (user, place, seat) => seat.parseTurnMake(user, place));
  eachPlace(table, users, (user, place, seat) => {
    places.push(seat.getId());
    makeSeatTurn(table, user, place, seat);
  });
  table.onTableTurnMake(data, places);
}

function makeSeatTurn(table: CTTableGame, user: CTNode, place: CTNode, seat: CTPlaceGame): void {
  const isEnding = place.isNode('turn') && !seat.keepsOffer(place);
  const isUnanswered = isEnding && seat.isSelfUID() && seat.isOfferOpen();
  const read = (): void => {
    if (isEnding) seat.endOffer();
    seat.receiveTurnMake(user, place);
  };
  if (isUnanswered) seat.getPlaceV().sayLateTurn(read);
  else read();
  if (readInt(user, 'uid') === table.m_base.getUID()) {
    table.delState(CTTableConst.STATE_TURN_OFFER);
    table.addState(CTTableConst.STATE_TURN_MAKE);
  } else {
    table.addState(CTTableConst.STATE_OPPONENT_TURN_MAKE);
    // also of who was passed over, and never had a clock running
    if (place.isNode('turn')) table.m_table_v.m_words.startTurn(false);
  }
  table.m_turnOfferPlaces = table.m_turnOfferPlaces.filter((other) => other !== seat);
  table.updateTurnOfferUsers();
}

export function endRound(table: CTTableGame, data: CTNode): void {
  table.delState(CTTableConst.STATE_MASK_TURN | CTTableConst.STATE_OFFER);
  table.addState(CTTableConst.STATE_ROUND_END);
  table.m_table_v.closeRequestWin();
  endTurns(table);
  table.m_votes.endRound();
  eachPlace(table, listUsers(data), (user, place, seat) => {
    if (!isHeldBy(seat, user)) return false;
    seat.receiveRoundEnd(user, place);
  });
  table.onReceiveRoundEnd(data);
}

/** Nobody is to move any more: the round is over, or one answer has settled what several were asked. */
export function endTurns(table: CTTableGame): void {
  for (const seat of table.m_places) seat.getPlaceV().stopTimer();
  clearTurnOffers(table);
}

function clearTurnOffers(table: CTTableGame): void {
  table.m_turnOfferPlaces = [];
  table.m_turnOffer = [];
  for (const seat of table.m_places) seat.endOffer();
}

/** The players whom a message lists, in a list of their own or directly. */
function listUsers(data: CTNode): CTNode[] | null {
  return (childNode(data, 'users') ?? data).getNodes('user');
}

function isHeldBy(seat: CTPlaceGame, user: CTNode): boolean {
  return seat.m_uid === readInt(user, 'uid');
}
