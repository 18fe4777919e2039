import { nameSeat, writeCount, writeLine } from '../sdk/tableLines';
import type { CENardiTable } from './CENardiTable';
import type { CTNardiPlace } from './CTNardiPlace';
import type { CTNardiTable } from './CTNardiTable';
import { BAR, homeOf, isPoint, WHITE } from './nardiPoints';
import type { TStep } from './nardiSteps';

/** A backgammon board in words: the dice, then for each seat the checkers on its points, on the bar and borne off. */
export function describeNardi(view: CENardiTable): string[] {
  const table = view.logicTable();
  const seats = table.m_places as CTNardiPlace[];
  const dice = seats.map((seat) => seat.m_brick).find((brick) => brick > 0) ?? 0;
  const own = table.getSelfPlace();
  const getText = (key: string): string => table.getCore().getLanguageStr(key);
  return [
    writeLine('GAMES_WORDS_DICE', dice > 0 ? [writeDice(dice)] : []),
    table.m_stake > 1 ? getText('LABEL_WORDS_STAKE').replace('{value}', String(table.m_stake)) : '',
    ...[...seats].sort((a, b) => Number(b === own) - Number(a === own)).map((seat) => describeColor(table, seat)),
  ];
}

/** Both dice as two digits; in the opening roll there is one. */
export function writeDice(dice: number): string {
  return String(dice).split('').join(':');
}

/** The steps of a turn: "8 – 5, 6 – 5". */
export function writeSteps(steps: readonly TStep[], getText: (key: string) => string): string {
  if (steps.length === 0) return getText('LABEL_WORDS_NONE');
  const ways = steps.map(({ from, to, hit }) => {
    const way = [from, to].map((position) => namePosition(position, getText)).join(' – ');
    return hit ? `${way} (${getText('LABEL_WORDS_HIT')})` : way;
  });
  return ways.join(', ');
}

function namePosition(position: number, getText: (key: string) => string): string {
  if (isPoint(position)) return String(position);
  return getText(position === BAR ? 'LABEL_WORDS_BAR' : 'LABEL_WORDS_OFF');
}

/** How a round of a match has ended: the scores. A single round has none, and its result is told at once. */
export function describeRoundEnd(table: CTNardiTable): string {
  if (table.m_max_score <= 1) return '';
  const scores = (table.m_places as CTNardiPlace[]).map((seat) => `${nameSeat(seat.getPlaceV())}: ${writeScore(seat)}`);
  return writeLine('GAMES_WORDS_ROUND_END', [scores.join('. ')]);
}

/** Between the rounds of a match there is only the score. */
function describeColor(table: CTNardiTable, seat: CTNardiPlace): string {
  const getText = (key: string): string => table.getCore().getLanguageStr(key);
  const counts = table.getCounts(seat.m_color);
  const checkers = [...counts.keys()].reverse().flatMap((position) => {
    const point = isPoint(position) ? `${getText('LABEL_WORDS_POINT')} ` : '';
    return counts[position] > 0 ? `${point}${namePosition(position, getText)}: ${counts[position]}` : [];
  });
  const things = [...checkers, ...(seat.m_score > 0 ? [writeScore(seat)] : [])];
  const names = [nameSeat(seat.getPlaceV()), ...(checkers.length > 0 ? nameSide(table, seat) : [])];
  return things.length > 0 ? `${names.join(', ')}: ${things.join(', ')}` : '';
}

/** The colour. Who plays hears, too, where the own checkers go. */
function nameSide(table: CTNardiTable, seat: CTNardiPlace): string[] {
  const getText = (key: string): string => table.getCore().getLanguageStr(key);
  const color = getText(seat.m_color === WHITE ? 'GAMES_WORDS_WHITE' : 'GAMES_WORDS_BLACK');
  const [first, last] = homeOf(seat.m_color, table.isNShort());
  const home = getText('LABEL_WORDS_HOME').replace('{value}', `${first}–${last}`);
  return seat.isSelfUID() ? [color, home] : [color];
}

function writeScore({ m_score }: CTNardiPlace): string {
  return writeCount('GAMES_WORDS_SCORE', m_score);
}
