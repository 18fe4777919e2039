import {
  createTable,
  describeOne,
  enterRoom,
  findTable,
  follow,
  joinTable,
  leaveTable,
  leaveToLobby,
} from '../lobby/requests';
import { el } from '../wire/XmlNode';
import { bySocket, type Service } from './Service';

export const lobby: Service = new Map([
  ['hlist', bySocket(({ club }) => [el('ok', {}, club.halls.list())])],
  ['renter', bySocket(enterRoom)],
  ['goto_lobby', bySocket(leaveToLobby)],
  ['tinfo', bySocket(describeOne)],
  ['tcreate', bySocket(createTable)],
  ['tjoin', bySocket(joinTable)],
  ['tfind', bySocket(findTable)],
  ['tleave', bySocket(leaveTable)],
  ['ugoto', bySocket(follow)],
  [
    'out_project',
    bySocket((session) => {
      session.signOut();
      return [];
    }),
  ],
]);
