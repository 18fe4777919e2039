import { CTBaseConst } from '../base/CTBaseConst';
import { followKeyboard } from './followKeyboard';

/** Root font size on small screens, in pixels. */
const SMALL_REM = 10;
/** What the styles of phones hang on. */
const LIKE_A_PHONE = 'vmcl_var_set_to_mobile';
/** A side panel, or a tablet's page beside another application: too narrow for a desktop's windows. */
const NARROW = '(width < 31.25em) and (max-aspect-ratio: 4 / 5)';

export function isSmallScreen(width: number, height: number): boolean {
  const [short, long] = width < height ? [width, height] : [height, width];
  return short < 500 || (short < 600 && long < 800);
}

/** Sizes the page to a phone before anything is drawn. Elsewhere it may have any size. */
export function fitScreen(): void {
  const root = document.getElementById('VM_root_layer');
  if (!root) return;
  CTBaseConst.logDebInfoAll('font size', getComputedStyle(document.documentElement).fontSize)();
  if (CTBaseConst.isMobilDevice()) fitMobile(root, window.screen.width, window.screen.height);
  else followWidth(root);
}

function followWidth(root: HTMLElement): void {
  const narrow = matchMedia(NARROW);
  const follow = () => root.classList.toggle(LIKE_A_PHONE, narrow.matches);
  narrow.addEventListener('change', follow);
  follow();
}

function fitMobile(root: HTMLElement, width: number, height: number): void {
  root.classList.add(LIKE_A_PHONE);
  document.body.style.overflow = 'hidden';
  document.documentElement.style.overflow = 'hidden';
  CTBaseConst.logDebInfoAll('screen', `${width} x ${height}`)();
  followKeyboard(root);
  if (!isSmallScreen(width, height)) return;
  root.classList.add('vmcl_small_screen');
  document.documentElement.style.fontSize = `${SMALL_REM}px`;
  CTBaseConst.setSizeRemAuto(SMALL_REM);
  CTBaseConst.setSizeRemCur(SMALL_REM);
  if (width < height) CTBaseConst.MOBILE_VERTICAL = true;
}

/** Outside a social network no finger pulls the page from its place, and a phone shows it fixed to its screen. */
export function fixToScreen(): void {
  const { documentElement, body } = document;
  // Chrome on Android loads anew what is pulled down; its versions differ in which of the two they ask
  for (const { style } of [documentElement, body]) style.overscrollBehaviorY = 'contain';
  if (!CTBaseConst.isMobilDevice()) return;
  const size = { overflow: 'hidden', width: '100%', height: '100%' };
  Object.assign(documentElement.style, size, { position: 'relative' });
  Object.assign(body.style, size, { position: 'fixed', touchAction: 'manipulation' });
}
