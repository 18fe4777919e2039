import { changeCoins, changeRating, type Tell } from '../members/changes';
import type { Member } from '../members/Member';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import type { Conditions } from './Conditions';
import type { Ending, Game, Outcome, Result } from './Game';

/** Every player puts the bet into the bank. */
export function takeStakes(players: readonly Member[], bet: number): void {
  if (bet > 0) for (const player of players) changeCoins(player, player.coins - bet);
}

/** In pairs opposite seats win and lose together. */
export function isSameSide({ places, own }: Conditions, one: number, other: number): boolean {
  const sides = own.team === '1' && places === 4 ? 2 : places;
  return one % sides === other % sides;
}

/** A game that ends early is a draw, or has one loser, whose partner loses too. */
export function usualResult(conditions: Conditions, ending: Ending): Result {
  const outcomeOf = (seat: number): Outcome => {
    if (!('seat' in ending)) return 'draw';
    return isSameSide(conditions, seat, ending.seat) ? 'lose' : 'win';
  };
  return { outcomes: Array.from({ length: conditions.places }, (_none, seat) => outcomeOf(seat)) };
}

/** Pays the bank out, and gives what each seat has got. */
export function payOut(players: readonly Member[], { outcomes, cash }: Result, bet: number): readonly number[] {
  const shares = cash ?? shareOut(outcomes, bet);
  for (const [seat, player] of players.entries()) {
    const share = shares[seat] ?? 0;
    if (share > 0) changeCoins(player, player.coins + share);
  }
  return shares;
}

/** The rows of "gend". The client has a text for each reason. */
export function writeResults(
  players: readonly Member[],
  { outcomes, reason: rule }: Result,
  ending: Ending | undefined,
  amountsOf: (seat: number) => Record<string, number>,
): XmlNode[] {
  return players.map(({ uid, nick }, seat) => {
    const result = outcomes[seat] ?? 'draw';
    const usual = result === 'win' ? result : (rule ?? result);
    const reason = ending && 'seat' in ending && ending.seat === seat ? ending.reason : usual;
    const place = el('place', { id: seat + 1 }, el('result', { ...amountsOf(seat), result, reason }));
    return el('user', { uid, nick: encodeText(nick) }, place);
  });
}

/** Counts a game for ratings and statistics, and writes the `rtgs` that tells of it. */
export function rateGame(game: Game, players: readonly Member[], outcomes: readonly Outcome[], when?: Tell): XmlNode {
  for (const [seat, player] of players.entries()) count(game, player, outcomes[seat] ?? 'draw');
  return el('rtgs', {}, ...rate(game, players, outcomes, when));
}

/** The winners share the bank evenly; without one everybody takes the bet back. Coins that are left over go to the first. */
function shareOut(outcomes: readonly Outcome[], bet: number): number[] {
  const winners = outcomes.filter((outcome) => outcome === 'win').length;
  if (winners === 0) return outcomes.map(() => bet);
  const bank = bet * outcomes.length;
  const share = Math.floor(bank / winners);
  const first = outcomes.indexOf('win');
  return outcomes.map((outcome, seat) => (outcome === 'win' ? share + (seat === first ? bank % winners : 0) : 0));
}

/** Beating a better player counts for more. No rating falls below 0. */
function rate(game: Game, players: readonly Member[], outcomes: readonly Outcome[], when?: Tell): XmlNode[] {
  const before = players.map((player) => player.ratings.get(game.number) ?? 0);
  const average = before.reduce((sum, rating) => sum + rating, 0) / before.length;
  return players.map((player, seat) => {
    const own = before[seat] ?? 0;
    const change = Math.max(-own, changeFor(outcomes[seat], average - own));
    const total = player.rating;
    if (change !== 0) changeRating(player, game.number, own + change, when);
    return el('rtg', { user: player.uid, urch: change, grch: change, urv: total, grv: own });
  });
}

function changeFor(outcome: Outcome | undefined, lead: number): number {
  const step = Math.round(Math.min(8, Math.max(-8, lead / 20)));
  return outcome === 'win' ? 10 + step : outcome === 'lose' ? step - 10 : 0;
}

function count(game: Game, player: Member, outcome: Outcome): void {
  const counts = player.games.get(game.name) ?? { win: 0, draw: 0, lose: 0 };
  counts[outcome]++;
  player.games.set(game.name, counts);
}
