import { CTArray } from '../object/CTArray';
import { CTEvent, isSameListener, type TListener } from './CTEvent';

export type TListenerMap = Map<string, CTArray<TListener>>;

/** The base of everything that can be listened to. Listeners are called in the order in which they came. */
export class CTEventor {
  private readonly m_list_eventor: TListenerMap = new Map();
  /** Listeners that are called after those of the first list. */
  private readonly m_listuse_eventor: TListenerMap = new Map();
  private m_f_break_event = false;

  addEventListener(
    type: string,
    record: TListener,
    useCapture = false,
    _priority = 0,
    _useWeakReference = false,
  ): void {
    if (!type) return;
    const map = this.listOf(useCapture);
    let list = map.get(type);
    if (!list) {
      list = new CTArray<TListener>();
      map.set(type, list);
    }
    if (!list.some((old) => isSameListener(old, record))) list.push(record);
  }

  removeEventListener(type: string, record: TListener, useCapture = false): void {
    const list = this.listOf(useCapture).get(type);
    if (!list) return;
    for (let i = list.length - 1; i >= 0; i--) {
      if (isSameListener(list[i], record)) list.splice(i, 1);
    }
  }

  removeEventListenerTypeAll(type: string): void {
    this.m_list_eventor.delete(type);
    this.m_listuse_eventor.delete(type);
  }

  /** A text sets the type for the records that follow it: (type A, record 1, record 2, type B, record 3). */
  addEventListeners(...items: (string | TListener)[]): void {
    eachListener(items, (type, record) => this.addEventListener(type, record));
  }

  removeEventListeners(...items: (string | TListener)[]): void {
    eachListener(items, (type, record) => this.removeEventListener(type, record));
  }

  /** Takes out the listeners one by one, so that a subclass sees each of them go. */
  listenersClear(): void {
    for (const useCapture of [false, true]) {
      const map = this.listOf(useCapture);
      for (const [type, list] of [...map]) {
        for (const record of [...list]) this.removeEventListener(type, record, useCapture);
        map.delete(type);
      }
    }
  }

  /** Called by a listener: the listeners after it don't get the event. */
  breakCurrentEvent(): void {
    this.m_f_break_event = true;
  }

  getListArray(type: string): CTArray<TListener> {
    const all = new CTArray<TListener>();
    all.addCTArray(this.m_list_eventor.get(type) ?? null);
    all.addCTArray(this.m_listuse_eventor.get(type) ?? null);
    return all;
  }

  disEvent(event: CTEvent | null, list: readonly TListener[] | null): boolean {
    if (!event || !list) return false;
    this.m_f_break_event = false;
    for (let i = 0; i < list.length && !this.m_f_break_event; i++) {
      if (CTEvent.FSET_TRY_CATCH) callGuarded(event, list[i], i);
      else CTEvent.CBind_apply(list[i], event);
    }
    return true;
  }

  dispatchEvent(event: CTEvent | null): boolean {
    return event ? this.disEvent(event, this.getListArray(event.type)) : false;
  }

  /** Every listener of the type gets the event and is forgotten. */
  dispatchEventClear(event: CTEvent | null): boolean {
    if (!event) return false;
    const list = this.getListArray(event.type);
    this.removeEventListenerTypeAll(event.type);
    return this.disEvent(event, list);
  }

  /** Builds and sends an event only when the type has a list of listeners. */
  eventCast(type: string, error = 0, context: unknown = null): boolean {
    if (!this.m_list_eventor.has(type) && !this.m_listuse_eventor.has(type)) return false;
    return this.dispatchEvent(new CTEvent(type, error, context, null, this));
  }

  toString(): string {
    return `[CTEventor list:${[...this.m_list_eventor.keys()]}, listuse:${[...this.m_listuse_eventor.keys()]}]`;
  }

  isListType(type: string, useCapture = false): boolean {
    return (this.listOf(useCapture).get(type)?.length ?? 0) > 0;
  }

  getList(): TListenerMap {
    return this.m_list_eventor;
  }

  getListUse(): TListenerMap {
    return this.m_listuse_eventor;
  }

  private listOf(useCapture: boolean): TListenerMap {
    return useCapture ? this.m_listuse_eventor : this.m_list_eventor;
  }
}

function eachListener(items: (string | TListener)[], use: (type: string, record: TListener) => void): void {
  let type = '';
  for (const item of items) {
    if (typeof item === 'string') type = item;
    else use(type, item);
  }
}

/** Only a failure of the log itself arrives here, so the browser's console takes what the log refuses. */
function callGuarded(event: CTEvent, record: TListener, position: number): void {
  try {
    CTEvent.CBind_apply(record, event);
  } catch (error) {
    const name = `Error dispatchEvent e.type = ${event.type} listen[${position}] = ${record.callback.name}`;
    try {
      CTEvent.logFailure(name, error);
    } catch (logError) {
      console.error(name, error, logError);
    }
  }
}
