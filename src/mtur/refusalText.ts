import { CELanguageTurnir } from '../overall/language/CELanguageTurnir';
import { CTRequests } from '../overall/struct/CTRequests';
import { turText } from './turText';

const REFUSALS = new Map<number, string>([
  [202106, CELanguageTurnir.TUR_NO_MANY_TO_IN_TURNIR],
  [202107, CELanguageTurnir.TUR_NO_STATUS_TO_IN_TURNIR],
  [202108, CELanguageTurnir.TUR_NO_UP_MAX_PLAYERS_TURNIR],
  [202113, CELanguageTurnir.TUR_USER_VINNER_BILET_SERIES],
  [CTRequests.ERROR_SILENCE, 'LOBBY_ERROR_NO_ANSWER'],
]);

/** Why the server has refused; it has words only for a player whom it does not let in. */
export function refusalText(error: number): string {
  const key = REFUSALS.get(error);
  return key ? turText(key) : `Error: ${error}`;
}
