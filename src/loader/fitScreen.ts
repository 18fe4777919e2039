import { CTBaseConst } from '../base/CTBaseConst';
import { followKeyboard } from './followKeyboard';

/** Root font size on small screens, in pixels. */
const SMALL_REM = 10;

export function isSmallScreen(width: number, height: number): boolean {
  const [short, long] = width < height ? [width, height] : [height, width];
  return short < 500 || (short < 600 && long < 800);
}

/** Sizes the page to a phone or a desktop before anything is drawn. */
export function fitScreen(): void {
  const root = document.getElementById('VM_root_layer');
  if (!root) return;
  CTBaseConst.logDebInfoAll('font size', getComputedStyle(document.documentElement).fontSize)();
  if (CTBaseConst.isMobilDevice()) fitMobile(root, window.screen.width, window.screen.height);
  else setMinimum(root, '50rem', '37.5rem');
}

function fitMobile(root: HTMLElement, width: number, height: number): void {
  root.classList.add('vmcl_var_set_to_mobile');
  document.body.style.overflow = 'hidden';
  document.documentElement.style.overflow = 'hidden';
  CTBaseConst.logDebInfoAll('screen', `${width} x ${height}`)();
  followKeyboard(root);
  if (!isSmallScreen(width, height)) {
    // an upright tablet may be narrower, and nothing can be scrolled there
    setMinimum(root, 'min(50rem, 100vw)', 'min(37.5rem, var(--vm_vh))');
    return;
  }
  setMinimum(root, '30rem', 'min(20rem, var(--vm_vh))'); // across, an open keyboard leaves less
  document.documentElement.style.fontSize = `${SMALL_REM}px`;
  CTBaseConst.setSizeRemAuto(SMALL_REM);
  CTBaseConst.setSizeRemCur(SMALL_REM);
  if (width < height) CTBaseConst.MOBILE_VERTICAL = true;
}

function setMinimum(root: HTMLElement, width: string, height: string): void {
  root.style.minWidth = width;
  root.style.minHeight = height;
}

/** Outside a social network a phone shows the page fixed to its screen, so that nothing scrolls or bounces. */
export function fixToScreen(): void {
  const size = { overflow: 'hidden', width: '100%', height: '100%' };
  Object.assign(document.documentElement.style, size, { position: 'relative' });
  Object.assign(document.body.style, size, { position: 'fixed', touchAction: 'manipulation' });
}
