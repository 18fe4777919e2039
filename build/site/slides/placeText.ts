import { LAYOUTS, type Layout, type Spot } from './slidePlan.ts';

/** Pixels of the frame that arrow and text need beside a control. */
const NEED = { height: 215, width: 330 };

// In terms of slides.css: --l, --t, --r and --b are the edges of the opening, --cx and --cy its middle.
const ALONG = 'left: clamp(8px, var(--cx) - var(--box) / 2, 100vw - var(--box) - 8px)';
/** As far down its own height as the control is down the picture: so the text, however long, stays in the frame. */
const BESIDE =
  'top: calc(8px + (var(--vm_vh) - 8px - var(--foot)) * var(--down)); translate: 0 calc(-100% * var(--down))';

/** For each side of the control: where the text stands, and where the arrow's middle is and how it is turned. */
const SIDES = {
  below: [
    `${ALONG}; top: calc(var(--b) + var(--gap)); max-height: calc(var(--vm_vh) - var(--b) - var(--gap) - 8px)`,
    'left: var(--cx); top: calc(var(--b) + var(--gap) / 2)',
  ],
  above: [
    `${ALONG}; top: auto; bottom: calc(var(--vm_vh) - var(--t) + var(--gap)); max-height: calc(var(--t) - var(--gap) - 8px)`,
    'left: var(--cx); top: calc(var(--t) - var(--gap) / 2); rotate: 180deg',
  ],
  right: [
    `${BESIDE}; left: calc(var(--r) + var(--gap)); max-width: calc(100vw - var(--r) - var(--gap) - 8px)`,
    'left: calc(var(--r) + var(--gap) / 2); top: var(--cy); rotate: -90deg',
  ],
  left: [
    `${BESIDE}; left: auto; right: calc(100vw - var(--l) + var(--gap)); max-width: calc(var(--l) - var(--gap) - 8px)`,
    'left: calc(var(--l) - var(--gap) / 2); top: var(--cy); rotate: 90deg',
  ],
  /** The control fills the screen. */
  over: [`${ALONG}; top: auto; bottom: 8px`, 'display: none'],
} as const;
export type Side = keyof typeof SIDES;

/** The side with the most room for the text. */
export function chooseSide(layout: Layout, [x, y, width, height]: Spot): Side {
  const screen = LAYOUTS[layout];
  const rooms: [Side, number][] = [
    ['below', (screen.height - y - height) / NEED.height],
    ['above', y / NEED.height],
    ['right', (screen.width - x - width) / NEED.width],
    ['left', x / NEED.width],
  ];
  const [side, room] = rooms.reduce((best, one) => (one[1] > best[1] ? one : best));
  return room * screen.scale < 0.7 ? 'over' : side;
}

/** The styles that open the dimming at a control of a picture, and put arrow and text on that side of it. */
export function placeText(layout: Layout, [x, y, width, height]: Spot, side: Side): string {
  const [text, arrow] = SIDES[side];
  const screen = `--w: ${LAYOUTS[layout].width}; --h: ${LAYOUTS[layout].height}`;
  return `#VM_root_layer { ${screen}; --x: ${x}; --y: ${y}; --dx: ${width}; --dy: ${height}; }
  #VM_layer_help_bk { clip-path: var(--opening); } #VM_layer_help::before { display: block; }
  .vmcl_slide_text { translate: none; ${text}; }
  .vmcl_slide_arrow { display: block; ${arrow}; }`;
}

/** In an upright frame a desktop's picture is a mere strip: it moves up, and the text stands beneath it. */
export function placeTextBeneath(spot: Spot | undefined): string {
  const { width, height } = LAYOUTS.desk;
  return `${spot ? placeText('desk', spot, 'below') : ''}
  #VM_root_layer { --w: ${width}; --h: ${height}; --lift: calc((var(--vm_vh) - var(--h) * var(--u)) * .3); }
  .vmcl_slide_text { --top: calc(var(--vm_vh) / 2 - var(--lift) + var(--h) / 2 * var(--u) + var(--gap)); left: 50%; top: var(--top); translate: -50% 0; max-height: calc(var(--vm_vh) - var(--top) - 8px); }`;
}
