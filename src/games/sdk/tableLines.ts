import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CEPlaceGame } from './CEPlaceGame';

/** A line of a table's description from one of the shared texts; empty where there is nothing to list. */
export function writeLine(key: string, things: readonly string[]): string {
  return things.length > 0 ? CELanguageConst.getLanguageStr(key).replace('{value}', () => things.join(', ')) : '';
}

/** The same for so many things of a kind. */
export function writeCount(key: string, count: number): string {
  return CELanguageConst.getCaseName(key, count).replace('{value}', String(count));
}

/** The player of a seat: "You", or the nick. */
export function nameSeat(seat: CEPlaceGame): string {
  const place = seat.getPlace();
  return place?.isSelfUID() ? CELanguageConst.getLanguageStr('GAMES_WORDS_YOU') : (place?.m_nick ?? '');
}

/** Whose turn it is, by the clocks that run; empty while none does. */
export function describeDue(seats: readonly CEPlaceGame[]): string {
  const due = seats.filter((seat) => seat.isDue());
  const isOwn = due.some((seat) => seat.getPlace()?.isSelfUID());
  return isOwn
    ? CELanguageConst.getLanguageStr('GAMES_MSG_TITLE_TURN_OFFER')
    : writeLine('GAMES_WORDS_DUE', due.map(nameSeat));
}
