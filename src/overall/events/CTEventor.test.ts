/*
 * Checks how listeners are kept and called, mostly by sending a "go" event to a fresh eventor and
 * comparing what an `Ear` wrote down. Order matters in these checks: order of registration,
 * changes made while a dispatch is running, and breaks set inside a listener. The later tests
 * switch `CTEvent` between debug and release mode. Those switches are static, so they outlive a
 * test unless they are put back.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import { CTEvent, type TListener } from './CTEvent';
import { CTEventor } from './CTEventor';

/**
 * The methods are handed over unbound and reach `heard` only because the dispatch applies them to
 * the record's `thisArg`. `a` leaves out the event, which comes first, and writes its bound
 * arguments after its name.
 */
class Ear {
  readonly heard: string[] = [];
  a(_event: CTEvent, ...args: unknown[]): void {
    this.heard.push(['a', ...args].join(' '));
  }
  b(): void {
    this.heard.push('b');
  }
  c(): void {
    this.heard.push('c');
  }
}

// The mode and the log hook are static on `CTEvent`. Left set, they would make a listener that
// throws in a later test be logged instead of reaching the caller.
afterEach(() => {
  CTEvent.FSET_TRY_CATCH = false;
  CTEvent.logDEB = null;
  vi.restoreAllMocks();
});

/**
 * Every call of `bind` makes a new record, so adding twice or removing works here only through the
 * comparison of object and method, never through the identity of the record.
 */
function open() {
  const on = new CTEventor();
  const ear = new Ear();
  const bind = (method: (...args: never[]) => unknown, args: unknown = null) => CTEvent.CBind(ear, method, args);
  return { on, ear, bind, send: () => on.dispatchEvent(new CTEvent('go')) };
}

// `c` is registered first but heard last, because the capture list is put behind the normal one.
// The text 'other' changes the type for the record after it, so the second `b` stays silent on
// "go".
test('listeners are called in the order in which they came, the capture list last', () => {
  const { on, ear, bind, send } = open();
  on.addEventListener('go', bind(ear.c), true);
  on.addEventListeners('go', bind(ear.a, ['x', 2]), bind(ear.b), 'other', bind(ear.b));
  send();
  expect(ear.heard).toEqual(['a x 2', 'b', 'c']);
});

// The second `a` is dropped as a duplicate, so the arguments of the first stay in force. The
// removal with 'third' still matches, and the second send adds nothing.
test('object and method make a listener, its arguments do not', () => {
  const { on, ear, bind, send } = open();
  on.addEventListener('go', bind(ear.a, 'first'));
  on.addEventListener('go', bind(ear.a, 'second'));
  send();
  on.removeEventListener('go', bind(ear.a, 'third'));
  send();
  expect(ear.heard).toEqual(['a first']);
});

// `dispatchEvent` walks a joined copy of the lists. In the first send `b` is already removed and
// still gets the event, while `c` is added too late. The second send works on a new copy without
// `b` and with `c`.
test('a dispatch keeps to the listeners that it found', () => {
  const { on, ear, bind, send } = open();
  const change = {
    run(): void {
      on.removeEventListener('go', bind(ear.b));
      on.addEventListener('go', bind(ear.c));
    },
  };
  on.addEventListeners('go', CTEvent.CBind(change, change.run), bind(ear.b));
  send();
  expect(ear.heard).toEqual(['b']);
  send();
  expect(ear.heard).toEqual(['b', 'c']);
});

// The break is one flag per eventor, and `disEvent` clears it before its walk. A dispatch from
// inside a listener therefore wipes out a break that was set just before, and the outer walk goes
// on.
test('a break ends the walk, unless the listener dispatches again', () => {
  const { on, ear, bind, send } = open();
  const stop = CTEvent.CBind(on, on.breakCurrentEvent);
  // "inner" has no listeners, but its joined list is empty and not null, so `disEvent` still runs
  // and clears the flag.
  const again = CTEvent.CBind(null, () => on.dispatchEvent(new CTEvent('inner')));
  on.addEventListeners('go', stop, bind(ear.b));
  send();
  expect(ear.heard).toEqual([]);
  on.removeEventListener('go', stop);
  const stopAndGo = CTEvent.CBind(null, () => {
    on.breakCurrentEvent();
    CTEvent.CBind_apply(again);
  });
  on.addEventListeners('go', stopAndGo, bind(ear.c));
  // Taking `b` out and adding it again moves it to the end: the list is now `stopAndGo`, `c`, `b`,
  // which gives the order expected below.
  on.removeEventListener('go', bind(ear.b));
  on.addEventListener('go', bind(ear.b));
  send();
  expect(ear.heard).toEqual(['c', 'b']);
});

// Both lists of the type are deleted before the walk over the copy. `stay` can thus register
// itself again during the dispatch without being deleted afterwards. The second dispatch finds
// `stay` alone, so `a` and `b` are heard once.
test('a one-shot dispatch forgets its listeners, but for those that come again', () => {
  const { on, ear, bind } = open();
  const stay: TListener = CTEvent.CBind(null, () => on.addEventListener('go', stay));
  on.addEventListeners('go', bind(ear.a), stay);
  on.addEventListener('go', bind(ear.b), true);
  on.dispatchEventClear(new CTEvent('go'));
  on.dispatchEventClear(new CTEvent('go'));
  expect(ear.heard).toEqual(['a', 'b']);
  expect(on.isListType('go')).toBe(true);
});

test('eventCast sends only where a list exists, and names the sender', () => {
  const { on, ear, bind } = open();
  const targets: unknown[] = [];
  const listen = CTEvent.CBind(null, (event: CTEvent<number>) =>
    targets.push(event.target, event.error, event.context),
  );
  expect(on.eventCast('go')).toBe(false);
  on.addEventListener('go', listen);
  expect(on.eventCast('go', 3, 7)).toBe(true);
  expect(targets).toEqual([on, 3, 7]);
  on.removeEventListener('go', listen);
  // Removing the last listener leaves an empty list under the type, and `eventCast` asks only
  // whether a list exists. It returns true here although nobody hears the event; only
  // `removeEventListenerTypeAll` drops the list itself.
  expect(on.eventCast('go')).toBe(true);
  on.removeEventListenerTypeAll('go');
  expect(on.eventCast('go')).toBe(false);
  // An empty type is refused before a list is made, so the map stays empty.
  on.addEventListener('', bind(ear.a));
  expect(on.getList().size).toBe(0);
});

// `listenersClear` goes through the overridable `removeEventListener` and walks a copy of each
// list. Walking the live list while records are spliced out would skip some of the three "go"
// listeners.
test('listenersClear lets a subclass see every listener go', () => {
  const gone: [string, boolean][] = [];
  class Counter extends CTEventor {
    override removeEventListener(type: string, record: TListener, useCapture = false): void {
      gone.push([type, useCapture]);
      super.removeEventListener(type, record, useCapture);
    }
  }
  const on = new Counter();
  const ear = new Ear();
  on.addEventListeners('go', CTEvent.CBind(ear, ear.a), CTEvent.CBind(ear, ear.b), CTEvent.CBind(ear, ear.c));
  on.addEventListener('end', CTEvent.CBind(ear, ear.a), true);
  on.listenersClear();
  expect(gone).toEqual([...Array(3).fill(['go', false]), ['end', true]]);
  expect(on.getList().size + on.getListUse().size).toBe(0);
});

describe('a listener that throws', () => {
  function openFaulty() {
    const all = open();
    const fail = CTEvent.CBind(null, () => {
      throw new Error('no card');
    });
    all.on.addEventListeners('go', fail, all.bind(all.ear.b));
    return all;
  }

  // Without the release switch the error leaves `dispatchEvent` and reaches the sender, so `b`,
  // which stands behind the failing listener, is not called.
  test('is heard of in debug mode', () => {
    const { ear, send } = openFaulty();
    expect(send).toThrow('no card');
    expect(ear.heard).toEqual([]);
  });

  test('is logged in release mode, and the others get the event', () => {
    const { ear, send } = openFaulty();
    const log: string[] = [];
    CTEvent.FSET_TRY_CATCH = true;
    CTEvent.logDEB = (name) => () => log.push(name);
    expect(send()).toBe(true);
    expect(ear.heard).toEqual(['b']);
    expect(log).toEqual([
      'Error CBind_apply ',
      'Err =  Error: no card',
      expect.stringMatching(/^stack = {2}Error: no/),
    ]);
  });

  // The hook throws inside `CBind_apply`, so the error reaches the guard in the dispatch. The
  // guard tries the log once more, fails again and writes to the console, then the walk goes on to
  // `b`. The text names position 0, where the failing listener stands.
  test('does not end the dispatch even when the log fails too', () => {
    const { ear, send } = openFaulty();
    const console_error = vi.spyOn(console, 'error').mockReturnValue();
    CTEvent.FSET_TRY_CATCH = true;
    CTEvent.logDEB = () => {
      throw new Error('log full');
    };
    send();
    expect(ear.heard).toEqual(['b']);
    expect(console_error.mock.calls[0][0]).toMatch(/^Error dispatchEvent e\.type = go listen\[0\]/);
  });
});

test.each([
  [true, ['mousedown', 'mouseover_none', 'mouseout_none']],
  [false, ['click', 'mouseover', 'mouseout']],
])('pointer event names with mobile = %s', (mobile, names) => {
  // The names are static and stay as the last call set them, so each row sets its mode before it
  // reads.
  CTEvent.initMOUSE_CLICK(mobile);
  expect([CTEvent.MOUSE_CLICK, CTEvent.MOUSE_OVER, CTEvent.MOUSE_OUT]).toEqual(names);
});
