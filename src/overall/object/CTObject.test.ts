/*
 * Follows a CTObject through destroy(): the flag is set first, then the destroy event goes out,
 * then foreign listeners are removed, and onDestroy() clears its own. Clock makes the protected
 * listenTo() reachable and records the order in `end`.
 */
import { expect, test, vi } from 'vitest';
import { CTEvent } from '../events/CTEvent';
import { CTEventor } from '../events/CTEventor';
import { CTObject } from './CTObject';

class Clock extends CTObject {
  readonly onTick = vi.fn();
  readonly end: string[] = [];

  hear(on: CTEventor): void {
    this.listenTo(on, 'tick', this.onTick);
  }

  override onDestroy(): void {
    this.end.push('onDestroy');
    super.onDestroy();
  }
}

test('an object ends once: its listeners hear of it, then it lets go of everything', () => {
  const shared = new CTEventor();
  const clock = new Clock();
  clock.hear(shared);
  const last = CTEvent.CBind(null, (event: CTEvent) => {
    clock.end.push(`destroy ${clock.isDestroy()} ${event.target === clock}`);
    // The flag is already set here, so this nested call returns at once instead of looping.
    clock.destroy();
  });
  clock.addEventListener(CTEvent.EVENT_DESTROY, last);
  shared.eventCast('tick');
  expect(CTObject.destroyCVObject(clock)).toBe(null);
  clock.destroy();
  // After its end the object takes on no new listener, so the second tick goes unheard.
  clock.hear(shared);
  shared.eventCast('tick');
  expect(clock.onTick).toHaveBeenCalledOnce();
  expect(clock.end).toEqual(['destroy true true', 'onDestroy']);
  expect([shared.isListType('tick'), clock.isListType(CTEvent.EVENT_DESTROY)]).toEqual([false, false]);
});

test('an object forgets whom it heard once they have ended', () => {
  const [clock, window] = [new Clock(), new Clock()];
  clock.hear(window);
  window.destroy();
  // Listening to another source is what drops the ended `window` from the list.
  clock.hear(new CTEventor());
  const remove = vi.spyOn(window, 'removeEventListener');
  clock.destroy();
  expect(remove).not.toHaveBeenCalled();
});
