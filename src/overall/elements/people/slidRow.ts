/** Milliseconds in which a press was still meant for the row that stood there before. */
const SURPRISE_TIME = 400;

/** Where the pointer has come to rest; empty while the player scrolls. */
let rest = '';
const placeOf = ({ clientX, clientY }: MouseEvent): string => `${clientX} ${clientY}`;

// the rows that a move enters hear of it before the page does
document.addEventListener('mousemove', (event) => {
  rest = placeOf(event);
});
document.addEventListener(
  'wheel',
  () => {
    rest = '';
  },
  { passive: true },
);

/** Somebody's coming or going may put a row under the resting pointer: it takes no press until the player has seen it. */
export function holdSlidRow(row: HTMLElement): void {
  let slid = Number.NEGATIVE_INFINITY;
  row.addEventListener('mouseenter', (event) => {
    slid = placeOf(event) === rest ? event.timeStamp : Number.NEGATIVE_INFINITY;
  });
  const guard = (event: MouseEvent): void => {
    if (event.detail > 0 && event.timeStamp - slid < SURPRISE_TIME) event.stopPropagation();
  };
  row.addEventListener('click', guard, true);
}
