import { parseIntDef, readParams, retData } from './pageQuery';

// The script of the guide's slides.

const ROOT = 'VM_root_layer';
const BACKDROP = 'VM_active_help_iframe_skin';
const SPRITES = 'vm_svg_dynamic_load_containers';

export function initIsMobilDevice(flag: boolean): boolean {
  return flag || /mobile|iphone|android|blackberry|webos/i.test(navigator.userAgent);
}

/** The backdrop may come before this script or after it. */
export function initActiveHelp(): void {
  const frame = document.getElementById(BACKDROP);
  if (frame) frame.onload = onLoadInitActiveHelp;
  onLoadInitActiveHelp();
}

export function onLoadInitActiveHelp(): void {
  const params = readParams();
  const isSet = (name: string): boolean => parseIntDef(retData(params, name), 0) > 0;
  const nav = document.getElementById('VM_layer_help_nav');
  // null for a page of another origin
  const backdrop = document.querySelector<HTMLIFrameElement>(`#${BACKDROP}`)?.contentDocument;
  if (!nav) throw new Error('The slide has no navigation');
  if (backdrop) borrowSprites(backdrop);
  if (initIsMobilDevice(isSet('mobile')) && isSmallScreen()) {
    // a backdrop that is still on its way is empty, and calls again
    for (const page of [document, backdrop]) page?.querySelector('html')?.style.setProperty('font-size', '9px');
    nav.style.fontSize = '10px';
  }
  nav.style.display = isSet('frame') ? 'none' : '';
}

/** The icons in the slide's text refer to them. */
function borrowSprites(backdrop: Document): void {
  const sprites = backdrop.getElementById(SPRITES);
  if (!sprites) return;
  document.getElementById(SPRITES)?.remove();
  document.getElementById(ROOT)?.before(document.importNode(sprites, true));
}

function isSmallScreen(): boolean {
  const [short, long] = [Math.min(screen.width, screen.height), Math.max(screen.width, screen.height)];
  return short < 500 || (short < 600 && long < 800);
}
