/** A callback as the client's objects pass it to each other. Equal by object and method; the arguments don't count. */
export interface TListener {
  readonly thisArg: object | null;
  readonly callback: (...args: never[]) => unknown;
  /** Passed after the event. */
  readonly args: readonly unknown[];
}

/** Takes an entry for the log and gives the function that writes it. */
export type TLogHook = (name: string, detail?: string) => () => void;

/** What an object tells its listeners. `C` is the type of the context. */
export class CTEvent<C = unknown> {
  static readonly MOUSE_DOWN = 'mousedown';
  static readonly MOUSE_UP = 'mouseup';
  static readonly MOUSE_MOVE = 'mousemove';
  static readonly MOUSE_ENTER = 'mouseenter';
  static readonly MOUSE_LEAVE = 'mouseleave';
  static readonly EVENT_CLICK = 'click';
  static readonly EVENT_DBLCLICK = 'dblclick';
  static readonly EVENT_CONTEXTMENU = 'contextmenu';
  static readonly EVENT_KEYDOWN = 'keydown';
  static readonly EVENT_LOAD = 'load';
  static readonly EVENT_RESIZE = 'resize';
  static readonly EVENT_CHANGE = 'change';
  static readonly EVENT_INPUT = 'input';
  static readonly EVENT_ERROR = 'error';
  static readonly EVENT_CLOSE = 'close';
  static readonly EVENT_PASTE = 'paste';
  static readonly EVENT_COPY = 'copy';
  static readonly EVENT_DRAGOVER = 'dragover';
  static readonly EVENT_DROP = 'drop';
  static readonly EVENT_BLUR = 'blur';
  static readonly EVENT_FOCUS = 'focus';
  static readonly EVENT_SCROLL = 'scroll';
  static readonly EVENT_SCREEN = 'win_screen';
  /** Sent by a `CTObject` when its life ends; the target is the object. */
  static readonly EVENT_DESTROY = 'destroy';
  static readonly EVENT_ACTION = 'action';
  /** One animation frame. */
  static readonly EVENT_FRAME = 'event_frame';

  /** True in release mode: a listener that throws is logged, and the dispatch goes on. */
  static FSET_TRY_CATCH = false;
  /** Set once the log exists; until then failures go to the browser's console. */
  static logDEB: TLogHook | null = null;

  private static m_click = 'mousedown';
  private static m_over = 'mouseover';
  private static m_out = 'mouseout';

  private readonly m_event: string;
  private readonly m_error: number;
  private readonly m_context: C;
  private m_target: object | null;

  constructor(type: string, error = 0, context: C = null as C, _options: unknown = null, target: object | null = null) {
    this.m_event = type;
    this.m_error = error;
    this.m_context = context;
    this.m_target = target;
  }

  /** On a touch screen a click acts when the finger comes down, and nothing ever hovers. */
  static initMOUSE_CLICK(mobile: boolean): void {
    CTEvent.m_click = mobile ? 'mousedown' : 'click';
    CTEvent.m_over = mobile ? 'mouseover_none' : 'mouseover';
    CTEvent.m_out = mobile ? 'mouseout_none' : 'mouseout';
  }

  static get MOUSE_CLICK(): string {
    return CTEvent.m_click;
  }

  static get MOUSE_OVER(): string {
    return CTEvent.m_over;
  }

  static get MOUSE_OUT(): string {
    return CTEvent.m_out;
  }

  /** A list of arguments is passed element by element; any other value counts as a list of one. */
  static CBind(thisArg: object | null, callback: (...args: never[]) => unknown, args: unknown = null): TListener {
    if (Array.isArray(args)) return { thisArg, callback, args };
    return { thisArg, callback, args: args === null || args === undefined ? [] : [args] };
  }

  static CBind_apply(record: TListener, event: CTEvent | null = null): void {
    if (!CTEvent.FSET_TRY_CATCH) {
      callListener(record, event);
      return;
    }
    try {
      callListener(record, event);
    } catch (error) {
      CTEvent.logFailure('Error CBind_apply ', error);
    }
  }

  static logFailure(name: string, error: unknown): void {
    const stack = error instanceof Error ? error.stack : '';
    for (const text of [name, `Err =  ${error}`, `stack =  ${stack}`]) {
      if (CTEvent.logDEB) CTEvent.logDEB(text)();
      else console.error(text);
    }
  }

  get type(): string {
    return this.m_event;
  }

  get error(): number {
    return this.m_error;
  }

  get context(): C {
    return this.m_context;
  }

  get target(): object | null {
    return this.m_target;
  }

  set target(target: object | null) {
    this.m_target = target;
  }

  toString(): string {
    return `[CTEvent type:${this.m_event}, error:${this.m_error}, context:${this.m_context}]`;
  }
}

function callListener(record: TListener, event: CTEvent | null): void {
  const args = event ? [event, ...record.args] : record.args;
  (record.callback as (...args: unknown[]) => unknown).apply(record.thisArg, args as unknown[]);
}

/** Two records of `CBind` for the same method of the same object. */
export function isSameListener(a: TListener, b: TListener): boolean {
  return a.thisArg === b.thisArg && a.callback === b.callback;
}
