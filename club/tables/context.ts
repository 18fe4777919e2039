import type { Member } from '../members/Member';
import type { Session } from '../Session';
import { el, type XmlNode } from '../wire/XmlNode';
import { betOf, type Conditions, conditionAttributes } from './Conditions';
import type { Table } from './Table';

/** The whole table as one player or watcher sees it: the answer that opens it on the screen. */
export function writeContext(table: Table, session: Session): XmlNode[] {
  const { course, seats, watchers, conditions } = table;
  const viewer = table.seatOf(session.member);
  if (viewer >= 0) course.onEnter?.(viewer);
  const players = seats.flatMap((seat, place) => (seat ? [describePlayer(table, seat.member, place, viewer)] : []));
  const visitors = [...watchers.values()].flatMap((member) => (member ? [table.describeMember(member)] : []));
  const params = el('params', { ...conditionAttributes(conditions), haskey: Number(table.key !== '') });
  const game = el(
    'game',
    { state: course.isRunning ? 'run' : 'wait' },
    writeConvention(conditions),
    ...course.describe(viewer),
  );
  const content = [el('users', {}, ...players), el('watchers', {}, ...visitors), params];
  return [game, el('table', { ...describeTable(table), ...(table.key && { key: table.key }) }, ...content)];
}

/** The conditions as the lobby shows them to everybody. */
function describeTable({ id, conditions, key }: Table): Record<string, string | number> {
  const info = Object.entries(conditions.own).map(([name, value]) => `${name}=${value}`);
  return { id, ...conditionAttributes(conditions), private: Number(key !== ''), info: info.join(':') };
}

/** The table with its players and watchers, for somebody who looks at it in a list. */
export function writeTableInfo(table: Table, players = table.members): XmlNode {
  const list = (name: string, members: Iterable<Member | null>): XmlNode =>
    el(name, {}, ...[...members].flatMap((member) => (member ? [table.describeMember(member)] : [])));
  return el('table', describeTable(table), list('users', players), list('watchers', table.watchers.values()));
}

export function writeConvention(conditions: Conditions): XmlNode {
  const values = Object.entries({ places: conditions.places, bet: betOf(conditions), ...conditions.own });
  return el('convention', {}, ...values.map(([id, value]) => el('param', { id, value })));
}

function describePlayer(table: Table, member: NonNullable<Session['member']>, place: number, viewer: number): XmlNode {
  const content = table.course.describeSeat(place, viewer);
  const user = table.describeMember(member);
  return el('user', user.attributes, el('place', { id: place + 1 }, ...content));
}
