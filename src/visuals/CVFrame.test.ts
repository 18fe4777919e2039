/*
 * Checks how the frame's layers react to windows on the modal layer: locking below it, the fading
 * backdrop and the cleanup. Each test gets eight empty layer elements and a frame that adopts them
 * by id. Opening the first window locks layers and starts the frame loop; closing the last one
 * undoes both. Time is moved by fake timers, so the fade can be read at exact moments.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTFrameLoop } from '../overall/events/CTFrameLoop';
import { CVFrame } from './CVFrame';
import { CVObject } from './CVObject';

const LAYERS = ['common', 'dopoln', 'swim_tools', 'anim', 'modal', 'error', 'swim_mess', 'console'];

let frame: CVFrame;

beforeEach(() => {
  // The fade measures performance.now between frames, so the clock and the frames have to advance
  // together.
  vi.useFakeTimers();
  document.body.innerHTML = LAYERS.map((name) => `<div id="VM_layer_${name}"></div>`).join('');
  frame = new CVFrame();
  frame.create(document.body);
});

afterEach(() => {
  frame.destroy();
  vi.useRealTimers();
});

function openWindow(): HTMLElement {
  return frame.layerModal().addChild(document.createElement('div'));
}

/** The modal layer hears of a removal after the current event. */
async function closeWindow(element: HTMLElement): Promise<void> {
  element.remove();
  await Promise.resolve();
}

/**
 * The backdrop is put at the end of the animation layer, which is otherwise empty here, so null
 * means that there is none.
 */
const getBackdrop = () => frame.layerAnim().lastElementChild as HTMLElement | null;

test('a window stops everything below it, and nothing above', async () => {
  const first = openWindow();
  const second = openWindow();
  const locked = LAYERS.filter((name) => CVObject.islock(document.getElementById(`VM_layer_${name}`)));
  expect(locked).toEqual(['common', 'dopoln', 'swim_tools', 'anim']);
  expect(frame.layerCommon().style.userSelect).toBe('none');
  await closeWindow(second);
  // One window is still open, so the lock has to outlast the closing of the other.
  expect(CVObject.islock(frame.layerCommon())).toBe(true);
  await closeWindow(first);
  expect(CVObject.islock(frame.layerCommon())).toBe(false);
  expect(frame.layerCommon().style.userSelect).toBe('');
});

test('what comes to the common layer meanwhile is locked until the window closes, its own lock lasts', async () => {
  const panel = document.createElement('div');
  const window = openWindow();
  // The panel takes on the layer's lock as it is attached and then gets one of its own; closing
  // the window may remove only the first.
  CVObject.appendChildLUL(frame.layerCommon(), panel);
  CVObject.lock(panel, ':reg,');
  await closeWindow(window);
  expect(CVObject.getlockId(panel)).toBe(':reg,');
});

test('the backdrop darkens after a pause and then costs no frames', () => {
  openWindow();
  // The steps add up to 1000, 3500 and 5100 ms. The first lies within the pause of 2000. The
  // second gives (3500 - 2000) / 3000 = 0.5 of the final 0.5, so 0.25. The third is past 5000 and
  // capped at 0.5, where the frame handler removes itself.
  const seen = [1000, 2500, 1600].map((time) => {
    vi.advanceTimersByTime(time);
    return Number(getBackdrop()?.style.opacity);
  });
  expect(seen[0]).toBe(0);
  expect(seen[1]).toBeCloseTo(0.25, 1);
  expect(seen[2]).toBeCloseTo(0.5, 2);
  expect(CTFrameLoop.isRun()).toBe(false);
});

test('a window that closes soon leaves no backdrop and no frames', async () => {
  const window = openWindow();
  vi.advanceTimersByTime(1500);
  // Frames run during the pause too, although nothing is dark yet, so an early close has to stop
  // them as well.
  expect(CTFrameLoop.isRun()).toBe(true);
  await closeWindow(window);
  expect(getBackdrop()).toBeNull();
  expect(CTFrameLoop.isRun()).toBe(false);
});

test('a destroyed frame takes its layers and windows out of the page', () => {
  const window = openWindow();
  frame.destroy();
  expect(document.body.children).toHaveLength(0);
  expect(window.parentNode).toBeNull();
  expect(CTFrameLoop.isRun()).toBe(false);
});

test('a frame of its own layers leaves it to the screen where they go', () => {
  const screen = new CVFrame();
  screen.create(document.createElement('section'), true);
  // Fresh layers carry a class at most and no id, so they do not clash with the page's layers of
  // the same kind.
  expect(screen.layerCommon().outerHTML).toBe('<div class="vm_cl_layer_common"></div>');
  expect(screen.layerModal().getLayer().className).toBe('vm_cl_layer_modal');
  expect(screen.layerModal().getLayer().parentNode).toBeNull();
  screen.destroy();
});
