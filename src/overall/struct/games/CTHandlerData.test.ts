import { describe, expect, test } from 'vitest';
import { CTHandlerData } from './CTHandlerData';
import { CTRoomData } from './CTRoomData';

function openGame(rates: readonly number[]): CTHandlerData {
  const game = new CTHandlerData('durak_podkidnoy');
  rates.forEach((rate, index) => {
    const room = new CTRoomData();
    room.m_id = index + 1;
    room.m_rate = rate;
    game.m_rooms.push(room);
  });
  game.generateStructRate();
  return game;
}

describe('rooms of rates 0, 100, 100 and 300', () => {
  const game = openGame([0, 100, 100, 300]);

  test.each([
    [-5, 1, 1],
    [50, 1, 1],
    [100, 2, 2],
    [250, 2, 2],
    [300, 4, 3],
    [9000, 4, 3],
  ])('a rating of %i suits room %i of group %i', (rating, room, group) => {
    expect(game.getRoomOfRate(rating)).toBe(room);
    expect(game.getTypeOfRate(rating)).toBe(group);
  });

  test('each room knows its rate, an unknown one has none', () => {
    expect([1, 2, 3, 4, 5].map((room) => game.getRateRoom(room))).toEqual([0, 100, 100, 300, 0]);
  });
});

test('rooms are grouped from the lowest rate up whatever their order', () => {
  expect(openGame([300, 0, 300]).m_ratestruct).toEqual([
    { m_rate: 0, m_rooms: [2] },
    { m_rate: 300, m_rooms: [1, 3] },
  ]);
});

test('a game without rooms suits nobody', () => {
  const game = openGame([]);
  expect([game.getRoomOfRate(10), game.getRateRoom(1)]).toEqual([0, 0]);
});
