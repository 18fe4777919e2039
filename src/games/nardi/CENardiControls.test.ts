import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { closeTable, press, user } from '../sdk/table.fixture';
import { openNardi } from './nardi.fixture';

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  closeTable();
  vi.useRealTimers();
});

const QUESTION = '.vm_eo_ok_view';
const has = (selector: string): boolean => !!document.querySelector(selector);

describe('the dice', () => {
  test.each([
    [true, 'brick="1" stake="2"', ['Roll (1)'], 1000, 'brick=1', '--'],
    [false, 'brick="1"', ['Roll (3)'], 3000, 'brick=1', '--'],
    [false, 'brick="1" stake="2"', ['Roll (3)', 'Double'], 3000, 'brick=1', '--'],
    [false, 'firstbrick="1"', ['Roll (1)'], 1000, 'firstbrick=1', '-6'],
  ])('long game %s, %s shows %j and rolls after %i ms', (isLong, turn, shown, time, want, left) => {
    const { offer, buttons, sent, dice } = openNardi({ isLong, second: 'brick="56"' });
    offer(turn);
    expect(buttons()).toEqual(shown);
    vi.advanceTimersByTime(time - 1);
    expect(sent()).toEqual([]);
    vi.advanceTimersByTime(1);
    expect([sent(), buttons(), dice()]).toEqual([[want], [], left]);
  });

  test('a refused roll brings the dice back and waits for a press', () => {
    const { offer, refuse, buttons, dice } = openNardi({ second: 'brick="56"' });
    offer('brick="1"');
    press('.eo_button_brick');
    refuse();
    vi.advanceTimersByTime(5000);
    expect([buttons(), dice()]).toEqual([['Roll'], '56']);
  });

  test.each([
    [1, '42'],
    [2, '24'],
    [9, '42'],
  ])('player %i sees the opening 4 against 2 as %s, rolled or restored', (uid, want) => {
    expect(openNardi({ uid, first: 'firstbrick="4"', second: 'firstbrick="2"' }).dice()).toBe(want);
    closeTable();
    const { report, land, dice } = openNardi({ uid });
    report('firstbrick="4"', 1);
    report('firstbrick="2"', 2);
    expect(dice()).toBe('--');
    land();
    expect(dice()).toBe(want);
  });
});

describe('the end of a turn', () => {
  test('it can be taken back once a step is confirmed', () => {
    const { offer, report, pick, buttons, sent } = openNardi({ board: 'white="8:2"' });
    offer('step="8,5"');
    pick(8, 5);
    report('step="1"');
    expect(buttons()).toEqual(['[Take back]']);
    offer('step="8,7"');
    press('.eo_button_cancel');
    expect([sent(), buttons()]).toEqual([['begin=8 end=5', 'rollback=1'], ['[Take back]']]);
  });

  test('without a step it ends by itself, but after a refusal only by a press', () => {
    const { offer, report, refuse, buttons, sent } = openNardi();
    report('step="1"');
    offer('step="8,5" nostep="1"');
    expect([sent(), buttons()]).toEqual([['commit=1'], []]);
    refuse();
    expect([sent(), buttons()]).toEqual([[], ['Take back', 'Done']]);
    press('.eo_button_commit');
    expect(sent()).toEqual(['commit=1']);
  });
});

describe('doubling', () => {
  test.each(['mouseover', 'focus'])('%s on the button gives time, a press stops the roll and asks', (type) => {
    const { offer, buttons, sent } = openNardi();
    offer('brick="1" stake="2"');
    document.querySelector('.eo_button_dawe')?.dispatchEvent(new Event(type));
    expect(buttons()).toEqual(['Roll (10)', 'Double']);
    press('.eo_button_dawe');
    press('.vm_eo_cancel_view');
    vi.advanceTimersByTime(20_000);
    expect([sent(), buttons()]).toEqual([[], ['Roll', 'Double']]);
    press('.eo_button_dawe');
    press(QUESTION);
    expect([sent(), buttons(), has(QUESTION)]).toEqual([['upstake=1'], [], false]);
  });

  test('who comes to rolling by keyboard has the same time to find the other button, which is the next one', async () => {
    const { offer, buttons } = openNardi();
    const focus = () => document.querySelector<HTMLElement>('.eo_button_brick')?.focus();
    offer('brick="1" stake="2"');
    focus();
    expect(buttons()).toEqual(['Roll (10)', 'Double']);
    await userEvent.keyboard('{Tab}');
    expect(document.activeElement?.textContent).toBe('Double');
    offer('brick="1"');
    focus();
    expect(buttons()).toEqual(['Roll (3)']);
  });

  test('the own question goes with its offer', () => {
    const { offer, report, sent } = openNardi();
    offer('brick="1" stake="2"');
    press('.eo_button_dawe');
    const yes = document.querySelector(QUESTION);
    report('brick="31"');
    yes?.dispatchEvent(new MouseEvent('click'));
    expect([has(QUESTION), sent()]).toEqual([false, []]);
  });

  test.each([
    ['.eo_button_dawe_no', 'upstake=0'],
    ['.eo_button_dawe_yes', 'upstake=1'],
    ['.eo_button_redawe', 'upstake=2'],
  ])('%s answers with %s, and a refusal asks again', (button, want) => {
    const { offer, sent, buttons, refuse } = openNardi({ board: 'stake="32"' });
    offer('brick="1" upstake="1"');
    press(button);
    expect(sent(), 'a press that was under way').toEqual([]);
    vi.advanceTimersByTime(1000);
    press(button);
    expect([sent(), buttons()]).toEqual([[want], []]);
    refuse();
    expect(buttons()).toEqual(['Give up match: 100', 'Redouble', 'Accept']);
  });

  test.each([
    [1, 2, 'Give up round, Redouble, Accept'],
    [1, 8, 'Give up round, Accept'],
    [5, 2, 'Give up round, Redouble, Accept'],
    [3, 4, 'Give up match: 2 500, Redouble, Accept'],
  ])('up to %i points, at %i after the double, who is asked may answer: %s', (maxscore, stake, answers) => {
    const convention = { maxscore, chcn: 5, bet: 2500, upstake: 1 };
    const { offer, buttons, cmd } = openNardi({ convention, board: `stake="${stake}"` });
    cmd('tn_offer', user(2, 2, '<game color="2" score="1"/>'));
    offer('upstake="1"');
    expect(buttons().join(', ').replaceAll('\u00a0', ' ')).toBe(answers);
  });

  test('an Enter meant for the dice does not accept a double; Tab leads through all answers', async () => {
    const { offer, sent } = openNardi({ board: 'stake="32"' });
    await userEvent.keyboard('{Enter}');
    offer('brick="1" upstake="1"');
    await vi.advanceTimersByTimeAsync(1000);
    await userEvent.keyboard('{Enter} ');
    expect(sent()).toEqual([]);
    const met: unknown[] = [];
    for (let tabs = 0; tabs < 3; tabs++) {
      await userEvent.keyboard('{Tab}');
      met.push(document.activeElement?.textContent);
    }
    expect(met).toEqual(['Give up match: 100', 'Redouble', 'Accept']);
    await userEvent.keyboard('{Enter}');
    expect(sent()).toEqual(['upstake=1']);
  });

  test('news of the own seat leaves the chance to double and the dice open', () => {
    const { offer, cmd, buttons } = openNardi();
    offer('brick="1" stake="2"');
    cmd('tn_offer', user(1, 1, '<game color="1" score="3"/>'));
    expect(buttons()).toEqual(['Roll (3)', 'Double']);
    press('.eo_button_dawe');
    expect(has(QUESTION)).toBe(true);
  });

  test('64 cannot be doubled again, and the question goes with the round', () => {
    const { offer, buttons, cmd } = openNardi({ board: 'stake="64,1"' });
    offer('upstake="1"');
    expect([buttons(), has('.vmcl_asked')]).toEqual([['Give up match: 100', 'Accept'], true]);
    cmd('rd_end');
    expect([has('.eo_message_dawe[style*="display: none"]'), has('.vmcl_asked')]).toEqual([true, false]);
  });

  test('the cube shows a faint 2 until the stake is doubled, and the answer is told at its seat', () => {
    const { report, text } = openNardi();
    const cube = (): unknown[] => [
      text('eo_dawe_num'),
      document.querySelector<SVGElement>('.eo_cub_dawe')?.style.opacity,
    ];
    expect(cube()).toEqual(['2', '0.5']);
    report('upstake="1" value="4" upstakeanswer="1"', 2);
    expect([...cube(), text('vmcl_tooltip_color_game')]).toEqual(['4', '1', 'N2 accepts the double']);
  });
});

test.each([
  ['a match', { convention: { maxscore: 5, upstake: 1 } }, ['3', '7', undefined], true],
  ['a single short game', { convention: {} }, [undefined, undefined, '7'], false],
  ['a long game', { isLong: true }, ['7', '7', ''], false],
])('%s shows its scores, and the cube only with doubling', (_name, options, want, hasCube) => {
  openNardi({ ...options, first: 'score="3" scoreraund="7"' });
  const parts = ['', 'raund_', 'centr_'].map((name) => document.querySelector(`.eo_score_${name}0`));
  expect([parts.map((part) => part?.textContent), has('.eo_cub_dawe')]).toEqual([want, hasCube]);
});

test('a closed table rolls no more', () => {
  const { offer, host } = openNardi();
  offer('brick="1"');
  closeTable();
  vi.advanceTimersByTime(5000);
  expect(host.sent).toEqual([]);
});
