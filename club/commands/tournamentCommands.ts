import type { Club } from '../Club';
import { layOut } from '../tournaments/bracket';
import { planFor } from '../tournaments/plans';
import { states } from '../tournaments/states';
import { type Command, findMember, readNumber } from './Command';

/** More robots than that would leave none to the rooms. */
const MOST_PLAYERS = 700;

export const tournamentCommands: Command[] = [
  {
    usage: 'tournament GAME_NAME PLAYERS [SECONDS] [people]',
    does: 'opens one for entry; with "people" no robots enter',
    run: open,
  },
  { usage: 'hurry TOURNAMENT_ID [WHO]', does: 'ends the entry, or all matches; WHO wins theirs', run: hurry },
  {
    usage: 'tournaments',
    does: 'lists the tournaments',
    run: ({ tournaments }) =>
      tournaments.present.map(({ id, plan, state, entrants, tables }) => ({
        id,
        game: plan.game,
        state: Object.entries(states).find(([, number]) => number === state)?.[0],
        players: entrants.size,
        step: tables.steps.step,
        matches: tables.all.filter(({ isOn }) => isOn).length,
      })),
  },
];

/** Gives its number. */
function open(club: Club, name: string, count: string, ...words: string[]): number {
  const game = club.games.find((one) => one.name === name);
  if (!game) throw new Error(`the club does not play "${name ?? ''}"`);
  const players = readNumber(count);
  if (!Number.isInteger(players) || players < 2 || players > MOST_PLAYERS)
    throw new Error(`2 to ${MOST_PLAYERS} players`);
  const plan = planFor(game, players);
  const sizes = layOut(players, plan.seats).flatMap(({ seats, isQualifying }) => (isQualifying ? [] : seats));
  if (!sizes.every(game.conditions.places.allows))
    throw new Error(`${players} players do not fit the tables of ${name}`);
  const time = words.find((word) => word !== 'people');
  const seconds = time === undefined ? undefined : readNumber(time);
  const tournament = club.tournaments.add(plan);
  tournament.robots.areComing = !words.includes('people');
  tournament.open(seconds);
  return tournament.id;
}

function hurry(club: Club, id: string, who?: string): number {
  const tournament = club.tournaments.byId(readNumber(id));
  if (!tournament) throw new Error(`there is no tournament ${id}`);
  return tournament.hurry(who === undefined ? undefined : findMember(club, who));
}
