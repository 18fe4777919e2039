import { afterEach, expect, test, vi } from 'vitest';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CVDurakAllcardsGame } from '../durak_allcards/CVDurakAllcardsGame';
import { CVDurakPodkidnoyGame } from '../durak_podkidnoy/CVDurakPodkidnoyGame';
import { CVDurakPorostoyGame } from '../durak_prostoy/CVDurakProstoyGame';
import { CTAnimationCardsDeal } from '../sdk/anim/CTAnimationCardsDeal';
import { CTAnimationCore } from '../sdk/anim/CTAnimationCore';
import { closeTable } from '../sdk/table.fixture';
import { board, openDurak, seat, type TOptions } from './durak.fixture';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  closeTable();
});

const HANDS = [seat(1, { deal: '5,18' }), seat(2, { deal: '0,0' }), seat(3, { deal: '0,0' })];

/** The cards that a round's deal brings, seat by seat, in the order in which the seats get them. */
function dealRound(trump: number, options: TOptions): (readonly number[])[] {
  const dealt = vi.spyOn(CTAnimationCardsDeal.prototype, 'initDeal');
  const { cmd } = openDurak({ seats: 3, ...options });
  cmd('rd_begin', `${board(`trump="${trump}" deckcount="30"`)}<users>${HANDS.join('')}</users>`);
  return dealt.mock.calls[0][1].map(({ m_cards }) => m_cards);
}

test('the own seat gets its cards first', () => {
  expect(dealRound(18, {})).toEqual([
    [5, 18],
    [0, 0],
    [0, 0],
  ]);
});

test('where all cards are dealt, the hand with the trump is the first', () => {
  // the own player sits on the second seat, so the first one is drawn last
  expect(dealRound(5, { game: new CVDurakAllcardsGame(), uid: 2 })).toEqual([
    [5, 18],
    [0, 0],
    [0, 0],
  ]);
});

test.each([
  ['throw-in durak', CVDurakPodkidnoyGame],
  ['durak with all cards', CVDurakAllcardsGame],
])('%s: cards that may be added during the deal can be played after it', (_name, Game) => {
  const { cmd, land, open } = openDurak({ game: new Game(), seats: 3 });
  cmd('rd_begin', `${board('trump="44"')}<users>${HANDS.join('')}</users>`);
  cmd('tn_make', seat(2, { turn: 'set="31"' }));
  cmd('tn_offer', seat(1, { turn: 'add="5"' }));
  land();
  expect(open()).toEqual(['6♠']);
});

test('the deck and the trump follow the state of the table', () => {
  const { table, view } = openDurak();
  const trump = (): SVGElement | null | undefined =>
    view.getResInTable('eo_deck')?.querySelector('[href="#vm_lib_card_44"]');
  Object.assign(table, { m_deckc: 36, m_trump: 44 });
  view.animReplace();
  expect(trump()).toBeNull();
  for (const [deckc, opacity] of [
    [5, '1'],
    [0, '0.2'],
  ]) {
    Object.assign(table, { m_deckc: deckc });
    view.animReplace();
    expect(trump()?.style.opacity).toBe(opacity);
  }
});

test('the sign of the trumps stands from the deal to the end of the round', () => {
  const { cmd, land, view } = openDurak();
  const sign = (): string | null | undefined =>
    [...(view.getResInTable('eo_trumps')?.querySelectorAll('use') ?? [])]
      .find((suit) => suit.checkVisibility())
      ?.getAttribute('aria-label');
  cmd('rd_begin', `${board('trump="44" deckcount="24"')}<users>${HANDS.slice(0, 2).join('')}</users>`);
  land();
  expect(sign()).toBe('♥');
  cmd('rd_end', `<users>${seat(1)}</users>`);
  land();
  expect(sign()).toBeUndefined();
});

test('a simple trick that is beaten can be seen for a second before it goes', () => {
  vi.useFakeTimers();
  const { cmd, trick, land } = openDurak({ game: new CVDurakPorostoyGame() });
  vi.advanceTimersByTime(100);
  cmd('tn_make', seat(2, { turn: 'set="5"' }));
  land();
  cmd('tn_make', seat(1, { turn: 'commit="1" deckcount="20" beatcount="2"' }));
  vi.advanceTimersByTime(960);
  expect(trick()).toBe('5');
  vi.advanceTimersByTime(80);
  expect(trick()).toBe('');
});

test('a table that is left leaves nothing behind', () => {
  const { cmd, game } = openDurak();
  cmd('rd_begin', `${board('trump="44" deckcount="30"')}<users>${HANDS.slice(0, 2).join('')}</users>`);
  cmd('tn_offer', seat(1, { game: 'timer="yes"', turn: 'add="0"' }));
  expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(true);
  game.CloseGame();
  expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(false);
  expect(CTAnimationCore.isEmpty()).toBe(true);
});

test('who listens hears trump and hand at the deal, and the cards that come from the deck', () => {
  const { cmd, land, heard } = openDurak();
  cmd(
    'rd_begin',
    `${board('trump="44" deckcount="24"')}<users>${seat(1, { deal: '20,5' })}${seat(2, { deal: '0,0' })}</users>`,
  );
  land();
  expect(heard()).toEqual(['Trump: 6 of hearts', 'Your cards: 6 of spades, 8 of clubs']);
  const end = 'beat="18" beatcard="20" commit="1" deckcount="22" beatcount="2"';
  cmd('tn_make', seat(1, { deal: '5', turn: 'set="20"' }));
  cmd('tn_make', seat(1, { deal: '5,11' }) + seat(2, { deal: '0,0', turn: end }));
  land();
  expect(heard().slice(2)).toEqual(['N2: I beat the 8 of clubs with the 6 of clubs', 'From the deck: queen of spades']);
});
