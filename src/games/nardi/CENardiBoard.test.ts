import { afterEach, describe, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { closeTable } from '../sdk/table.fixture';
import { openNardi, state, type TOptions } from './nardi.fixture';
import { BLACK, WHITE } from './nardiPoints';

afterEach(closeTable);

const BOARD = 'white="8:2,6:2" black="5:1,19:2"';

/** White has rolled 3 and 1, and can hit on 5. */
function openTurn(options: TOptions = {}) {
  const table = openNardi({ board: BOARD, ...options });
  table.report('brick="31"');
  table.offer('step="8,5:1,7;6,3,5:1"');
  table.land();
  return table;
}

describe('the board', () => {
  test.each([
    [true, WHITE, [730, 42]],
    [true, BLACK, [730, 42]],
    [false, WHITE, [730, 730]],
    [false, BLACK, [42, 42]],
  ])('long game %s, colour %i: the lower and the upper tray stand at %j', (isLong, color, want) => {
    openNardi({ isLong, color, board: 'white="0:1" black="0:1"' });
    const trays = [0, 26].map((stack) => document.querySelector(`.eo_stack_${stack}:has(use)`));
    expect(trays.map((tray) => new DOMMatrix(tray?.getAttribute('transform') ?? '').e)).toEqual(want);
  });

  test.each([
    ['a black player', { color: BLACK }],
    ['a watcher of a black first seat', { color: BLACK, uid: 9 }],
    ['black on the second seat', { color: WHITE, uid: 2 }],
  ])('is turned for %s', (_name, options) => {
    const { drawn } = openNardi({ ...options, board: 'white="24:2,25:1" black="12:3,0:4"' });
    expect([drawn('white'), drawn('red')]).toEqual(['12:2 27:1', '0:4 24:3']);
    expect(document.querySelector('.eo_place_fishka_white')?.getAttribute('href')).toMatch(/red$/);
  });

  test('reported steps fly in order, and a hit checker goes to the bar', () => {
    const { report, drawn, land } = openNardi({ board: 'white="3:1,8:1" black="25:1,1:1"' });
    report('set="25,3;1,3" del="3"', 2);
    expect([drawn('white'), drawn('red')]).toEqual(['3:1 8:1', '1:1']);
    land();
    expect([drawn('white'), drawn('red')]).toEqual(['8:1 25:1', '3:2']);
  });

  test('bearing off leaves the other tray alone', () => {
    const { report, table } = openNardi({ board: 'white="0:9,1:6" black="0:2,24:13"' });
    report('set="24,0"', 2);
    expect([table.m_board_w[0], table.m_board_b[0]]).toEqual([9, 3]);
  });
});

describe('picking', () => {
  test('by keyboard the focus goes from a source to its target, also where an own checker stands', async () => {
    const { offer, land } = openNardi({ board: 'white="8:2,5:1" black="19:2"' });
    await userEvent.keyboard('{Tab}');
    offer('step="8,5;5,2"');
    land();
    document.querySelector<SVGElement>('[aria-label="Checker on point 8"]')?.focus();
    await userEvent.keyboard('{Enter}');
    await Promise.resolve();
    expect(document.activeElement?.ariaLabel).toBe('Move to point 5');
  });

  test('the target of a hit says so', () => {
    const { pick, open } = openTurn();
    pick(8);
    expect(open()).toEqual(['Move to point 5 (hits)', 'Move to point 7', 'Checker on point 8']);
  });

  test('a source shows its targets, and a target sends the step and makes it at once', () => {
    const { pick, signs, sent, land, drawn, open } = openTurn();
    expect([signs('toch'), open()]).toEqual(['6,8', ['Checker on point 6', 'Checker on point 8']]);
    pick(8, 6, 19);
    expect([signs('toch'), signs('circle'), signs('metka')]).toEqual(['', '8', '5,7']);
    pick(5);
    expect([sent(), signs('metka')]).toEqual([['begin=8 end=5'], '']);
    land();
    expect([drawn('white'), drawn('red')]).toEqual(['5:1 6:2 8:1', '19:2 27:1']);
  });

  test.each([
    ['12,8', [24, 20], 'begin=12 end=8'],
    ['25,3', [25, 15], 'begin=25 end=3'],
    ['24,0', [12, 0], 'begin=24 end=0'],
  ])('black makes %s by pressing the stacks %j', (step, stacks, want) => {
    const { offer, pick, sent } = openNardi({ color: BLACK, board: 'black="12:1,24:1,25:1"' });
    offer(`step="${step}"`);
    pick(...stacks);
    expect(sent()).toEqual([want]);
  });

  test('nothing is hit in the long game', () => {
    const { pick, table } = openTurn({ isLong: true });
    pick(8, 5);
    expect(table.m_board_b[25]).toBe(0);
  });

  test('the pointer shows targets beforehand; a later press or a double click elsewhere drops the checker', () => {
    const { point, pick, signs } = openTurn();
    point('mouseover', 6);
    expect(signs('metka')).toBe('3,5');
    pick(6, 6);
    expect(signs('circle')).toBe('6');
    pick(6, 6);
    expect([signs('circle'), signs('toch'), signs('metka')]).toEqual(['', '6,8', '3,5']);
    point('mouseout', 6);
    pick(8);
    point('dblclick', 19);
    expect([signs('circle'), signs('toch'), signs('metka')]).toEqual(['', '6,8', '']);
  });

  test.each([
    ['touch', ''],
    ['mouse', '3,5'],
  ])('a checker that is put back by %s leaves these targets lit: %j', (pointerType, want) => {
    const { point, signs } = openTurn();
    document.body.dispatchEvent(new PointerEvent('pointerdown', { pointerType, bubbles: true }));
    // for a finger the browser does as if a mouse came
    for (const type of ['mouseover', 'mousedown', 'mousedown']) point(type, 6);
    expect([signs('circle'), signs('metka')]).toEqual(['', want]);
  });

  test('a checker that is still in the air can be picked for its next step', () => {
    const { pick, point, report, offer, land, signs } = openTurn();
    pick(8, 7);
    report('step="1"');
    offer('step="7,4;6,3"');
    pick(7);
    point('dblclick', 7);
    land();
    expect([signs('circle'), signs('metka'), signs('toch')]).toEqual(['7', '4', '']);
  });

  test.each(['before', 'after'])(
    'a double click on a target takes up no checker when it ends %s the next offer',
    (when) => {
      const { pick, point, report, offer, land, signs, sent } = openTurn();
      const pressAgain = (): void => point('mousedown', 7, 2);
      pick(8, 7);
      if (when === 'before') pressAgain();
      report('step="1"');
      offer('step="7,4;6,3"');
      if (when === 'after') pressAgain();
      point('dblclick', 7);
      land();
      pick(6, 3);
      expect([signs('circle'), sent()]).toEqual(['', ['begin=8 end=7', 'begin=6 end=3']]);
    },
  );
});

describe('a quick player goes on before the club has answered the last step', () => {
  test.each([
    ['the checker is taken up again', [7], [], '7'],
    ['the next step is sent with its offer', [6, 5], ['begin=6 end=5'], ''],
    ['what is not offered counts for nothing', [8], [], ''],
  ])('%s', (_name, stacks, want, picked) => {
    const { pick, report, offer, sent, signs, land } = openTurn();
    pick(8, 7);
    sent();
    pick(...stacks);
    expect(sent()).toEqual([]);
    report('step="1"');
    offer('step="7,4;6,5"');
    land();
    expect([sent(), signs('circle')]).toEqual([want, picked]);
  });

  test('but not when the turn is over', () => {
    const { pick, report, offer, open, signs } = openTurn();
    pick(8, 7, 6);
    report('set="8,7"');
    expect(open()).toEqual([]);
    offer('step="6,3"');
    expect(signs('circle')).toBe('');
  });
});

describe('the own steps', () => {
  /** 8 to 5 has hit and is confirmed. */
  function openSecondStep() {
    const table = openTurn();
    table.pick(8, 5);
    table.report('step="1"');
    table.offer('step="8,7;6,5"');
    return table;
  }

  test('are taken back to where the dice fell', () => {
    const { report, drawn, table } = openSecondStep();
    report('rollback="1"', 2);
    expect(table.m_set_steps).toBe(true);
    report('rollback="1"');
    expect([drawn('white'), drawn('red'), table.m_set_steps]).toEqual(['6:2 8:2', '5:1 19:2', false]);
  });

  test('a refused one goes back alone, and can be made again', () => {
    const { pick, refuse, drawn, signs, buttons, sent } = openSecondStep();
    pick(8, 7);
    refuse();
    expect([drawn('white'), drawn('red')]).toEqual(['5:1 6:2 8:1', '19:2 27:1']);
    expect([signs('toch'), buttons()]).toEqual(['6,8', ['Take back']]);
    pick(6, 5);
    expect(sent().at(-1)).toBe('begin=6 end=5');
  });

  test.each([
    ['all that was sent', [6, 5], 'set="8,5;6,5" del="5"', '5:2 6:1 8:1', '19:2 27:1'],
    ['more than was sent', [6], 'set="8,5;8,7" del="5"', '5:1 6:2 7:1', '19:2 27:1'],
    ['another second step', [6, 5], 'set="8,5;5,4" del="5"', '4:1 6:2 8:1', '19:2 27:1'],
    ['another turn', [], 'set="6,3;8,7"', '3:1 6:1 7:1 8:1', '5:1 19:2'],
  ])('the server reports %s', (_name, stacks, turn, white, black) => {
    const { pick, report, refuse, land, drawn, open, buttons, signs } = openSecondStep();
    pick(...stacks);
    report(turn);
    refuse();
    land();
    expect([drawn('white'), drawn('red')]).toEqual([white, black]);
    expect([open(), buttons(), signs('circle')]).toEqual([[], [], '']);
  });

  test.each([
    ['the player', 'nostep="1"'],
    ['the clock', 'step="6,5"'],
  ])('one over both dice may be reported as two when %s has ended the turn', (_who, next) => {
    const { pick, offer, report, land, drawn } = openTurn();
    offer('step="8,5:1,7,4;6,3,5:1"');
    pick(8, 4);
    report('step="1"');
    offer(next);
    report('set="8,7;7,4"');
    land();
    expect([drawn('white'), drawn('red')]).toEqual(['4:1 6:2 8:1', '5:1 19:2']);
  });

  test('a whole state ends them, and what is in the air does not land on it', () => {
    const { reload, land, drawn, dice, buttons, report } = openSecondStep();
    reload(state({ board: BOARD, first: 'brick="31"' }));
    land();
    expect([drawn('white'), dice(), buttons()]).toEqual(['6:2 8:2', '31', []]);
    report('set="8,5;6,5" del="5"');
    land();
    expect(drawn('white')).toBe('5:2 6:1 8:1');
  });

  /** Loads the table anew in the middle of a turn with 3 and 1: 8 to 5 has hit, and the board shows it. */
  function enterAgain(offer: string) {
    const table = openSecondStep();
    table.reload(state({ board: 'white="5:1,6:2,8:1" black="25:1,19:2"', first: 'brick="31"' }));
    table.offer(offer);
    return table;
  }

  test.each([
    ['the player ends with a step', 'step="8,7;6,5"', [6, 5], '5:2 6:1 8:1'],
    ['the player has no step left', 'nostep="1"', [], '5:1 6:2 8:1'],
    ['the club ends', 'step="8,7;6,5"', null, '5:2 6:1 8:1'],
    ['the club ends after a step that it never got', 'step="8,7;6,5"', [8, 7], '5:2 6:1 8:1'],
  ])('that a whole state has brought are not played again when %s', (_name, offer, stacks, white) => {
    const { pick, report, land, drawn, offer: ask } = enterAgain(offer);
    pick(...(stacks ?? []));
    if (stacks?.[0] === 6) ask('nostep="1"');
    report(`set="8,5${white.startsWith('5:2') ? ';6,5' : ''}" del="5"`);
    land();
    expect([drawn('white'), drawn('red')]).toEqual([white, '19:2 27:1']);
  });

  test.each(['rd_end', 'gend', 'rd_begin'])('%s ends their offer', (method) => {
    const { cmd, pick, land, open, signs, buttons, dice, sent } = openSecondStep();
    sent();
    cmd(method);
    cmd('rd_begin', `<game><board ${BOARD}/></game>`);
    land();
    pick(8, 7);
    expect([open(), signs('toch'), buttons(), dice(), sent()]).toEqual([[], '', [], '--', []]);
  });
});
