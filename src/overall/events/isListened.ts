import type { CTEventor } from './CTEventor';

/** True while anybody listens to the object, whatever the event. */
export function isListened(on: CTEventor): boolean {
  for (const map of [on.getList(), on.getListUse()]) {
    for (const list of map.values()) if (list.length > 0) return true;
  }
  return false;
}
