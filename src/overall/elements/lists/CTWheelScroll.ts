/** Pixels that one turn of the wheel moves at most. */
const MAX_TURN = 100;
/** A pane moves at least this many pixels a frame, and half a pixel a millisecond. */
const MIN_STEP = 10;

interface TTurn {
  readonly pane: Element;
  /** Pixels left to go, below 0 upward. */
  amount: number;
  /** When its last step was made, in milliseconds. */
  time: number;
}

/** Inside a social network's frame the wheel scrolls the pane under the pointer, never the page around the client. */
export class CTWheelScroll {
  private readonly m_turns: TTurn[] = [];
  private readonly m_on_wheel = (event: WheelEvent) => this.onWheelStop(event);

  disableScroll(on: boolean): void {
    if (on) document.addEventListener('wheel', this.m_on_wheel, { passive: false });
    else document.removeEventListener('wheel', this.m_on_wheel);
  }

  /** With a modifier key the wheel is the browser's, to zoom for example. */
  onWheelStop(event: WheelEvent): void {
    if (event.shiftKey || event.ctrlKey || event.altKey) return;
    event.preventDefault();
    event.stopPropagation();
    const turn = Math.max(-MAX_TURN, Math.min(MAX_TURN, event.deltaY || event.detail));
    for (let pane = event.target; pane instanceof Element; pane = pane.parentElement) {
      const room = isPane(pane) ? roomOf(pane, turn < 0) : 0;
      if (room <= 0) continue;
      this.addScrollDelta(pane, Math.min(turn, room));
      return;
    }
  }

  addScrollDelta(pane: Element | null, amount: number): void {
    if (!pane || amount === 0) return;
    this.m_turns.push({ pane, amount, time: Date.now() });
    if (this.m_turns.length === 1) this.onScrollDelta();
  }

  /** Moves the oldest turn on; a finished one makes way for the next at once. */
  onScrollDelta(): void {
    for (let turn = this.m_turns[0]; turn; turn = this.m_turns[0]) {
      moveOn(turn);
      if (turn.amount !== 0) {
        requestAnimationFrame(() => this.onScrollDelta());
        return;
      }
      this.m_turns.shift();
    }
  }
}

function isPane(element: Element): boolean {
  if (!(element instanceof HTMLElement)) return false;
  const { classList } = element;
  if (classList.contains('vmcl_scroll_type1') || classList.contains('vmcl_scroll_type2')) return true;
  return ['auto', 'scroll'].includes(getComputedStyle(element).overflowY);
}

/** Pixels the pane can still go; one pixel or less at the bottom is a rounding error. */
function roomOf(pane: Element, up: boolean): number {
  if (up) return pane.scrollTop;
  const room = pane.scrollHeight - pane.clientHeight - pane.scrollTop;
  return room > 1 ? room : 0;
}

function moveOn(turn: TTurn): void {
  const now = Date.now();
  const step = Math.max(MIN_STEP, Math.floor((now - turn.time) / 2));
  const direction = Math.sign(turn.amount);
  const room = roomOf(turn.pane, direction < 0);
  turn.time = now;
  turn.pane.scrollTop += direction * Math.min(step, room);
  turn.amount = step > room ? 0 : direction * Math.max(0, Math.abs(turn.amount) - step);
}
