/*
 * Turns one seat's account into a line of text, taking the counts from the seat itself and the
 * neighbours' nicks from its table.
 */
import type { TGetText } from '../cards/cardNames';
import { writeCount } from '../sdk/tableLines';
import type { CTPreferencePlace } from './CTPreferencePlace';

/** A seat's part of the score sheet: "Anna: score 6, pool 2, whists on Boris 4". Like there, a 0 is left out. */
export function describeSheet(seat: CTPreferencePlace, getText: TGetText): string {
  const { m_id, m_nick, m_score, m_bullet, m_mount, m_vistleft, m_vistright } = seat;
  const seats = seat.logicTable().logicPlaces();
  // With three seats and `m_id` 2, step 1 gives (2 + 1) % 3 = 0 and step 2 gives 1, the seat
  // before. The replacer is a function so that a "$&" in a nick stays plain text.
  const vists = (step: number): string =>
    getText('GAMES_PREF_WORDS_VISTS').replace('{name}', () => seats[(m_id + step) % seats.length].m_nick);
  const counts: [string, number][] = [
    [getText('GAMES_PREF_SHEET_BULLET'), m_bullet],
    [getText('GAMES_PREF_SHEET_MOUNT'), m_mount],
    [vists(1), m_vistleft],
    [vists(seats.length - 1), m_vistright],
  ];
  const words = counts.filter(([, count]) => count !== 0).map(([word, count]) => `${word} ${count}`);
  return `${m_nick}: ${[writeCount('GAMES_WORDS_SCORE', m_score), ...words].join(', ')}`;
}
