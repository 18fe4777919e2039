/*
 * Opens avatars on a page that holds one HTML avatar and one SVG seat, drives them through their
 * public methods and reads the result back from the DOM. The addresses of things and the profile
 * window come from hooks on `CElementsConst`, which outlive a test, so they are taken out after
 * it. Tests of SVG names wait for an animation frame before they read the text, its position or
 * its width.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CElementsConst } from '../CElementsConst';
import { CEAvatar } from './CEAvatar';

const PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg"/>';
const SLOTS = [0, 1, 2, 3, 4].map((i) => `<image class="eo_pos_${i}"/>`).join('');
/**
 * Six ids and a gap, for five places. HTML drops the gap before it cuts the list, so only 15 is
 * left out; SVG counts the gap as a place, so neither 4 nor 15 gets a slot.
 */
const THINGS = '12,,7,3,9,4,15';

beforeEach(() => {
  // The constructor of an avatar listens for `CTEvent.MOUSE_CLICK`, so this has to come before
  // `open`.
  CTEvent.initMOUSE_CLICK(false);
  CElementsConst.initFunThingSmall((id) => `${id}.svg`, null, null);
  document.body.innerHTML = `
    <div><img class="eo_image_view"><b class="eo_list_left"><i></i></b><b class="eo_list_reght"></b><b class="eo_name_view"></b></div>
    <svg><image class="eo_image_view" href="old.svg"/><g class="eo_list_left">${SLOTS}</g><g class="eo_list_reght">${SLOTS}</g>
      <g class="eo_name_view_svg_gr"><text><tspan class="eo_name_view"></tspan></text></g></svg>`;
});

afterEach(() => {
  CElementsConst.initFunThingSmall(null, null, null);
  CElementsConst.initFunShowUserInfo(null);
});

function open(selector: 'div' | 'svg', fprofile = true): CEAvatar {
  return new CEAvatar(document.querySelector(selector) as Element, fprofile);
}

function image(avatar: CEAvatar): Element {
  return avatar.getElObject('eo_image_view') as Element;
}

test('an HTML avatar shows the first five things', () => {
  const avatar = open('div');
  // This call leaves icon 8, which the next one must clear instead of adding to it.
  avatar.setImage(PICTURE, '1', '8');
  avatar.setImage(PICTURE, '2', THINGS);
  const icons = [...document.querySelectorAll('div .eo_list_left > *')].map((icon) => icon.getAttribute('src'));
  expect(icons).toEqual(['12', '7', '3', '9', '4'].map((id) => `img/svg/things15x15/${id}.svg`));
  avatar.destroy();
  expect(document.querySelectorAll('div .eo_list_left > *')).toHaveLength(0);
});

test('an SVG avatar leaves each thing at its place', () => {
  const avatar = open('svg');
  expect(image(avatar).hasAttribute('href')).toBe(false);
  avatar.setImage(PICTURE, '2', THINGS);
  const slots = [...document.querySelectorAll<SVGElement>('svg .eo_list_left > *')];
  // A hidden slot gives `false`. Slot 1 stays hidden because `clear` hid it and `showSlots` skips
  // an empty address.
  expect(slots.map((slot) => slot.style.display !== 'none' && slot.getAttribute('href'))).toEqual([
    'img/svg/things15x15/12.svg',
    false,
    'img/svg/things15x15/7.svg',
    'img/svg/things15x15/3.svg',
    'img/svg/things15x15/9.svg',
  ]);
});

test('a picture that does not load is replaced once', async () => {
  const avatar = open('div');
  avatar.setImage('data:image/png,broken', '1');
  await vi.waitFor(() => expect(image(avatar).getAttribute('src')).toBe(CElementsConst.AVATAR_NONE_SRC_URL));
  // The first error has already taken the listeners off, so a second one must not touch the
  // address. Otherwise a substitute that fails to load would be set again and again.
  image(avatar).setAttribute('src', 'other.svg');
  image(avatar).dispatchEvent(new Event('error'));
  expect(image(avatar).getAttribute('src')).toBe('other.svg');
});

// Ids go through `parseIntDef` with 0 as the default, so '0', an empty id and 'x' all mean no
// user: no call and no tab stop. '25' reaches the hook as a number.
test.each([
  ['25', [25]],
  ['0', []],
  ['', []],
  ['x', []],
])('a click, and Enter, open the profile of user %j', (uid, want) => {
  const show = vi.fn();
  CElementsConst.initFunShowUserInfo(show);
  const avatar = open('svg');
  avatar.setImage(PICTURE, uid);
  image(avatar).dispatchEvent(new MouseEvent('click'));
  expect(show.mock.calls.flat()).toEqual(want);
  image(avatar).dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
  expect(show.mock.calls.flat()).toEqual([...want, ...want]);
  expect(image(avatar).hasAttribute('tabindex')).toBe(want.length > 0);
});

test('an owner that wants the clicks gets the user id', () => {
  const avatar = open('div', false);
  const heard: unknown[] = [];
  avatar.addEventListener(
    CTEvent.EVENT_CLICK,
    CTEvent.CBind(null, (event: CTEvent) => heard.push(event.context)),
  );
  avatar.setImage(PICTURE, '25');
  image(avatar).dispatchEvent(new MouseEvent('click'));
  expect(heard).toEqual(['25']);
});

test('an empty seat hides picture and name until somebody sits down', () => {
  const avatar = open('svg');
  // Empty takes both an empty id and a hidden picture; `setImage` ends it on both counts.
  avatar.setImageEmpty();
  expect(avatar.isImageEmpty()).toBe(true);
  avatar.setImage(PICTURE, '3');
  expect(avatar.isImageEmpty()).toBe(false);
  expect(document.querySelector<SVGElement>('.eo_name_view_svg_gr')?.style.visibility).toBe('visible');
});

test('names: markup with a class in HTML, plain and centred in SVG', async () => {
  open('div').setNameStyle('<u>Anna</u>', 'gold');
  expect(document.querySelector('div .eo_name_view')?.innerHTML).toBe('<font class="gold"><u>Anna</u></font>');
  open('div').setNameStyle('Anna', '');
  expect(document.querySelector('div .eo_name_view')?.innerHTML).toBe('Anna');
  const svg = open('svg');
  const name = document.querySelector('svg .eo_name_view') as SVGTSpanElement;
  svg.setNameStyle('<Anna>', 'gold');
  await new Promise(requestAnimationFrame);
  expect([name.textContent, name.getAttribute('class')]).toEqual(['<Anna>', 'gold']);
  // In the seat's width of 100 a text 40 wide would start at 30px; one that is too wide starts at
  // 0px.
  expect(name.getAttribute('x')).toBe(`${Math.round((100 - name.getComputedTextLength()) / 2)}px`);
  svg.setNameStyle('A very long nick that fills the seat', 'gold');
  await new Promise(requestAnimationFrame);
  expect(name.getAttribute('x')).toBe('0px');
});

test.each([true, false])(
  'a long nick stays within the seat, and whole in its spoken name (shown: %s)',
  async (isShown) => {
    const avatar = open('svg');
    const seat = avatar.display() as SVGSVGElement;
    const name = document.querySelector('svg .eo_name_view') as SVGTSpanElement;
    const nick = 'little_lillian_of_WOMBWELL_MEWS';
    if (!isShown) seat.remove();
    avatar.setNameStyle(nick, 'gold');
    // The picture gets its spoken name only once there is a user, so the label is made after the
    // nick was set and must come from the whole nick, not from the cut text.
    avatar.setImage('', '7');
    await new Promise(requestAnimationFrame);
    document.body.append(seat);
    expect(name.textContent).toMatch(/^little_.*…$/);
    expect(name.getComputedTextLength()).toBeLessThanOrEqual(100);
    expect(seat.querySelector('.eo_image_view')?.getAttribute('aria-label')).toBe(nick);
  },
);

test('a nick that was cut is whole again when its letters have become smaller', async () => {
  const avatar = open('svg');
  const name = document.querySelector('svg .eo_name_view') as SVGTSpanElement;
  // At 20px the nick is cut. `fitName` has to put the whole nick back before it fits again, or the
  // ellipsis would stay at 8px.
  for (const size of ['20px', '8px']) {
    name.style.fontSize = size;
    if (size === '20px') avatar.setNameStyle('WOMBWELL_MEWS', '');
    else avatar.fitName();
    await new Promise(requestAnimationFrame);
    expect(name.textContent?.endsWith('…')).toBe(size === '20px');
  }
});

test('a player who sits down while the table is not shown has the nick in the middle of the seat', async () => {
  const avatar = open('svg');
  const seat = avatar.display() as SVGSVGElement;
  const name = document.querySelector('svg .eo_name_view') as SVGTSpanElement;
  seat.remove();
  avatar.setNameStyle('Anna', 'gold');
  await new Promise(requestAnimationFrame);
  document.body.append(seat);
  const middle = () => name.getStartPositionOfChar(0).x + name.getComputedTextLength() / 2;
  expect(middle()).toBeCloseTo(50);
  avatar.setNameStyle('Anna', 'gold');
  await new Promise(requestAnimationFrame);
  // This fit rounds `x` to whole pixels, hence the wider tolerance of half a unit.
  expect(middle()).toBeCloseTo(50, 0);
});
