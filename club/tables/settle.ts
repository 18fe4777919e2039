import { changeCoins, changeRating } from '../members/changes';
import type { Member } from '../members/Member';
import { encodeText } from '../wire/playerText';
import { el, type XmlNode } from '../wire/XmlNode';
import { betOf } from './Conditions';
import type { Game, Outcome } from './Game';
import type { Match } from './Match';

/** Why a game ended so for a player; the client has a text for each. */
export type Reason = Outcome | 'leave' | 'time' | 'surrender';

/** Every player puts the bet into the bank. */
export function takeStakes(players: readonly Member[], bet: number): void {
  if (bet > 0) for (const player of players) changeCoins(player, player.coins - bet);
}

/** Pays the bank out, counts the game for ratings and statistics, and writes the result. */
export function settle(match: Match, outcomes: readonly Outcome[], reasons: ReadonlyMap<number, Reason>): XmlNode[] {
  const { players, table } = match;
  const { game } = table.room;
  const shares = shareOut(outcomes, betOf(table.conditions));
  const ratings = rate(game, players, outcomes);
  const rows = players.map((player, seat) => {
    const result = outcomes[seat] ?? 'draw';
    const cash = shares[seat] ?? 0;
    if (cash > 0) changeCoins(player, player.coins + cash);
    count(game, player, result);
    const place = el('place', { id: seat + 1 }, el('result', { cash, result, reason: reasons.get(seat) ?? result }));
    return el('user', { uid: player.uid, nick: encodeText(player.nick) }, place);
  });
  return [el('rtgs', {}, ...ratings), el('users', { next: 0 }, ...rows)];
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
function rate(game: Game, players: readonly Member[], outcomes: readonly Outcome[]): XmlNode[] {
  const before = players.map((player) => player.ratings.get(game.number) ?? 0);
  const average = before.reduce((sum, rating) => sum + rating, 0) / before.length;
  return players.map((player, seat) => {
    const own = before[seat] ?? 0;
    const change = Math.max(-own, changeFor(outcomes[seat], average - own));
    const total = player.rating;
    if (change !== 0) changeRating(player, game.number, own + change);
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
