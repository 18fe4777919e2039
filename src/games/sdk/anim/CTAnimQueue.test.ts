/*
 * Drives animation queues by hand, with a fixed clock and frame times passed straight to `run`,
 * and compares the order in which things happen. Steps, waits and queue ends write their names
 * into the shared `seen` list, which most tests check as a whole. Queues made with `openQueue` are
 * stopped after each test, and the frame loop must then be at rest. The cases cover waiting,
 * stopping, failures, hidden pages and the order between queues.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../../overall/events/CTEvent';
import { CTFrameLoop } from '../../../overall/events/CTFrameLoop';
import { CTAnimAtOnce } from './CTAnimAtOnce';
import { CTAnimation } from './CTAnimation';
import { CTAnimationCore } from './CTAnimationCore';
import { CTAnimationDelay } from './CTAnimationDelay';
import { CTAnimationFun } from './CTAnimationFun';
import { CTAnimElement } from './CTAnimElement';
import { CTAnimQueue } from './CTAnimQueue';

const START = 1000;
let seen: string[] = [];
const queues: CTAnimQueue[] = [];

const note = (text: string) => () => void seen.push(text);
const wait = (name: string, time: number) => new CTAnimationDelay(time, note(`${name} begins`), note(`${name} ends`));
const call = (name: string) => new CTAnimationFun(CTEvent.CBind(null, note(name)));

/**
 * Notes the end of the queue under the given name and remembers the queue, so that `afterEach` can
 * stop it even when the test leaves it running.
 */
function openQueue<Q extends CTAnimQueue>(queue: Q, name = 'queue'): Q {
  queue.addEventListener(CTAnimQueue.EVENT_QUEUE_END, CTEvent.CBind(null, note(`${name} ends`)));
  queues.push(queue);
  return queue;
}

function hidePage(hidden: boolean): void {
  // The answer is changed before the event goes out, so that a listener that asks at once already
  // finds the new state.
  vi.spyOn(CTAnimationCore, 'isHidden').mockReturnValue(hidden);
  document.dispatchEvent(new Event('visibilitychange'));
}

beforeEach(() => {
  seen = [];
  // With this flag on, a failure in an animation is logged and not thrown; the debug test below
  // turns it off.
  CTEvent.FSET_TRY_CATCH = true;
  vi.spyOn(CTAnimationCore, 'now').mockReturnValue(START);
});

afterEach(() => {
  // The queues are stopped while the mocked clock still stands, and `splice(0)` empties the list,
  // so the next test doesn't stop them again. A loop that still runs afterwards would mean that
  // something was left registered.
  for (const queue of queues.splice(0)) queue.stop();
  vi.restoreAllMocks();
  CTEvent.FSET_TRY_CATCH = false;
  expect(CTFrameLoop.isRun()).toBe(false);
});

test('an idle queue runs a callback step before the push returns', () => {
  openQueue(new CTAnimQueue()).push(call('step'));
  expect(seen).toEqual(['step', 'queue ends']);
});

test('callback steps run in the frame in which the animation before them ends', () => {
  const queue = openQueue(new CTAnimQueue());
  for (const animation of [wait('wait', 100), call('one'), call('two')]) queue.push(animation);
  // The wait began at 1000 with the push, so at 1099 it has 1 ms left. The step at 1120 ends it
  // and runs both callbacks without another frame.
  CTAnimationCore.run(START + 99);
  expect(seen).toEqual(['wait begins']);
  CTAnimationCore.run(START + 120);
  expect(seen).toEqual(['wait begins', 'wait ends', 'one', 'two', 'queue ends']);
  expect(CTFrameLoop.isRun()).toBe(false);
});

test('stopping a queue brings everything in it to its end, in order', () => {
  const queue = openQueue(new CTAnimQueue());
  const drawn: number[] = [];
  const flight = new CTAnimElement();
  flight.init(1, null, 500, (elapsed) => drawn.push(elapsed), null, note('flight ends'));
  const animation = new CTAnimation();
  animation.init([flight]);
  // This step adds to the queue while `stop` is emptying it. The new step goes behind the one
  // already waiting, and the same `stop` still carries it out.
  const late = new CTAnimationFun(CTEvent.CBind(null, () => queue.push(call('pushed meanwhile'))));
  for (const each of [animation, wait('wait', 900), late, call('step')]) queue.push(each);
  queue.stop();
  // The push draws the flight at 0 ms, and `stop` draws its last frame at 500 with nothing in
  // between, so the object still arrives where it should.
  expect(drawn).toEqual([0, 500]);
  expect(seen).toEqual(['flight ends', 'wait begins', 'wait ends', 'step', 'pushed meanwhile', 'queue ends']);
  seen = [];
  queue.stop();
  // Stopping an empty queue reports the end once more, so listeners must cope with an end that
  // follows no animation.
  expect(seen).toEqual(['queue ends']);
});

test('a callback step may stop its own queue', () => {
  const queue = openQueue(new CTAnimQueue());
  queue.push(wait('first', 50));
  queue.push(new CTAnimationFun(CTEvent.CBind(queue, queue.stop)));
  queue.push(wait('last', 5000));
  CTAnimationCore.run(START + 50);
  // The stop happens inside the queue's own step: it brings the 5000 ms wait to its end at once,
  // and the end of the queue is still noted only once.
  expect(seen).toEqual(['first begins', 'first ends', 'last begins', 'last ends', 'queue ends']);
  expect(queue.isAnim()).toBe(false);
});

test('a parallel queue lets each animation go when it ends', () => {
  const queue = openQueue(new CTAnimAtOnce());
  for (const time of [700, 300, 500]) queue.push(new CTAnimationDelay(time, null, note(String(time))));
  for (let time = 0; time <= 700; time += 100) CTAnimationCore.run(START + time);
  // The order follows the durations and not the pushes, and the queue ends only with the longest
  // wait.
  expect(seen).toEqual(['300', '500', '700', 'queue ends']);
});

test.each([
  ['STYLE_ALL', CTAnimation.STYLE_ALL, 0, [0, 0, 0]],
  ['STYLE_LINE', CTAnimation.STYLE_LINE, 0, [0, 100, 200]],
  ['STYLE_TIME', CTAnimation.STYLE_TIME, 70, [0, 80, 160]],
  ['STYLE_TIME without a wait', CTAnimation.STYLE_TIME, 0, [0, 0, 0]],
])('%s starts the elements at their times', (_name, style, interval, starts) => {
  const elements = [1, 2, 3].map((id) => {
    const element = new CTAnimElement();
    element.init(id, null, 100);
    return element;
  });
  const animation = new CTAnimation();
  animation.init(elements);
  animation.m_style = style;
  animation.m_wait = interval;
  for (let time = START; animation.run(time); time += 20);
  expect(elements.map((element) => element.getTimeStart() - START)).toEqual(starts);
});

test.each([
  [20, 3],
  [0, 6],
])('with a shortest step of %i ms an animation makes %i steps in 6 frames', (delta, steps) => {
  const motion = vi.fn();
  const element = new CTAnimElement();
  element.init(0, null, 1000, motion);
  const animation = new CTAnimation();
  animation.init([element]);
  animation.setDelta(delta);
  // Frames come at 0, 16.7, 33.4, 50.1, 66.8 and 83.5 ms. With a shortest step of 20 ms, those at
  // 0, 33.4 and 66.8 draw; the others come only 16.7 ms after a drawn one.
  for (let frame = 0; frame < 6; frame++) animation.run(START + frame * 16.7);
  expect(motion).toHaveBeenCalledTimes(steps);
});

test.each(['run', 'stop'] as const)('a failing animation is logged, and the game behind it goes on (%s)', (way) => {
  const log = vi.spyOn(CTEvent, 'logFailure').mockReturnValue();
  const queue = openQueue(new CTAnimQueue());
  const fail = () => {
    throw new Error('no such card');
  };
  queue.push(wait('wait', 100));
  queue.push(new CTAnimationDelay(500, fail));
  queue.push(call('step'));
  const other = openQueue(new CTAnimQueue(), 'other');
  other.push(wait('other wait', 100));
  if (way === 'run') CTAnimationCore.run(START + 100);
  else queue.stop();
  expect(seen).toContain('step');
  expect(queue.isAnim()).toBe(false);
  // `CTAnimationCore.run` steps the other queue too, whose wait is over at the same time, while
  // `queue.stop` leaves it alone.
  expect(seen.includes('other ends')).toBe(way === 'run');
  expect(log).toHaveBeenCalledOnce();
});

test('in debug mode a failure is shown after the step', () => {
  vi.spyOn(CTEvent, 'logFailure').mockReturnValue();
  const queue = openQueue(new CTAnimQueue());
  queue.push(wait('wait', 100));
  queue.push(new CTAnimationDelay(0, () => JSON.parse('{')));
  queue.push(call('step'));
  CTEvent.FSET_TRY_CATCH = false;
  expect(() => queue.run(START + 100)).toThrow(SyntaxError);
  // The callback behind the failing animation has already run when the error comes out, so even in
  // debug mode the queue isn't left half done.
  expect(seen).toContain('step');
});

test('a hidden page leaves nothing waiting', () => {
  const queue = openQueue(new CTAnimQueue());
  queue.push(wait('wait', 5000));
  queue.push(call('continue'));
  hidePage(true);
  expect(seen).toEqual(['wait begins', 'wait ends', 'continue', 'queue ends']);
  seen = [];
  // What is pushed while the page is hidden ends at once too; only after the page is shown again
  // does a wait last.
  queue.push(wait('hidden', 5000));
  expect(seen).toEqual(['hidden begins', 'hidden ends', 'queue ends']);
  hidePage(false);
  queue.push(wait('shown', 5000));
  expect(queue.isAnim()).toBe(true);
});

test('neither does a network’s frame that is scrolled away, to which the browser gives no display frames', async () => {
  vi.spyOn(window, 'frameElement', 'get').mockReturnValue(null);
  vi.spyOn(window, 'requestAnimationFrame').mockReturnValue(1);
  const queue = openQueue(new CTAnimQueue());
  queue.push(wait('wait', 5000));
  queue.push(call('continue'));
  await expect.poll(() => seen, { timeout: 3000 }).toEqual(['wait begins', 'wait ends', 'continue', 'queue ends']);
});

test('queues make their steps in the order of their creation, then the frame listeners are called', async () => {
  const first = openQueue(new CTAnimQueue(), 'first');
  const second = openQueue(new CTAnimQueue(), 'second');
  vi.spyOn(CTAnimationCore, 'now').mockReturnValue(50);
  await new Promise<void>((done) => {
    const listener = CTEvent.CBind(null, () => {
      // The listener takes itself off during its call, so that none is left when `afterEach` asks
      // whether the loop still runs.
      CTAnimQueue.delEventFrame(listener);
      seen.push('frame');
      done();
    });
    CTAnimQueue.addEventFrame(listener);
    // Adding the same listener twice must still give a single `frame` in the list.
    CTAnimQueue.addEventFrame(listener);
    // The second queue is filled first, to show that the order of creation decides and not the
    // order of the pushes.
    second.push(new CTAnimationDelay(1));
    first.push(new CTAnimationDelay(1));
  });
  expect(seen).toEqual(['first ends', 'second ends', 'frame']);
});
