/*
 * Draws chess pieces by running the package's own script with a tiny replacement for React that
 * returns strings instead of elements. The script is loaded at the first piece and its `Piece`
 * function kept for later ones. Each drawing is then wrapped in a symbol with the caller's id and
 * view box.
 */
import { packageFile } from './packageFile.ts';

export interface PieceSource {
  piece: string;
  color: 'white' | 'black';
  viewBox: string;
}

type Props = Record<string, unknown> | null;
type Render = (props: Props, ref: null) => string;

const IVORY = '#fffaf0';
const CREAM = '#f4e8d4';
const WALNUT = '#2a211c';

/**
 * React names styles in camel case, CSS with hyphens: `{ strokeWidth: 2 }` becomes
 * `stroke-width:2`.
 */
function styleText(style: object): string {
  return Object.entries(style)
    .map(([name, value]) => `${name.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)}:${value}`)
    .join(';');
}

function attributes(props: Props): string {
  const shown = Object.entries(props ?? {}).filter(([name, value]) => name !== 'id' && value !== null);
  return shown
    .map(([name, value]) => ` ${name}="${typeof value === 'object' ? styleText(value ?? {}) : value}"`)
    .join('');
}

/** The package draws by React; these two functions of it suffice, and give the markup as text. */
const react = {
  forwardRef: (render: Render): Render => render,
  createElement(tag: string | Render, props: Props, ...children: string[]): string {
    // A component is called at once, so it too yields text that its parent can join.
    if (typeof tag === 'function') return tag(props, null);
    const inner = children.flat().join('');
    // The outer `svg` falls away and only its content stays, because the symbol around it brings
    // its own view box.
    return tag === 'svg' ? inner : `<${tag}${attributes(props)}>${inner}</${tag}>`;
  },
};

let draw: Render | null = null;

function loadPieces(): Render {
  const exports: { Piece?: Render } = {};
  // The script expects CommonJS: it fills the `exports` passed to it, and whatever it requires, it
  // receives `react`.
  const run = new Function('exports', 'require', packageFile('@chessire/pieces/dist/lib/index.js'));
  run(exports, () => react);
  if (!exports.Piece) throw new Error('The package of chess pieces has changed');
  return exports.Piece;
}

/** A flat chess piece as a symbol. */
export function chessPiece(id: string, { piece, color, viewBox }: PieceSource): string {
  draw ??= loadPieces();
  const [fillColor, strokeColor] = color === 'white' ? [IVORY, WALNUT] : [WALNUT, CREAM];
  const inner = draw({ piece, color, fillColor, strokeColor }, null);
  return `<symbol id="${id}" viewBox="${viewBox}" overflow="visible">${inner}</symbol>`;
}
