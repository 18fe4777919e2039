import { afterEach, expect, test } from 'vitest';
import { CTAndroidAPI } from './CTAndroidAPI';

afterEach(() => {
  Reflect.deleteProperty(globalThis, 'AndroidAPP');
});

test('the device is read once', () => {
  expect(CTAndroidAPI.getAndroidId()).toBe('');
  const application = { getAndroidId: () => 'id', getSerialNumber: () => 'serial', getManufacturer: () => 'maker' };
  Object.assign(globalThis, { AndroidAPP: application });
  CTAndroidAPI.initCTAndroidAPI();
  application.getAndroidId = () => 'other';
  const device = [CTAndroidAPI.getAndroidId(), CTAndroidAPI.getSerialNumber(), CTAndroidAPI.getManufacturer()];
  expect(device).toEqual(['id', 'serial', 'maker']);
});

test('a phone that does not tell its serial number has an empty one', () => {
  const application = { getAndroidId: () => 'id', getSerialNumber: () => null, getManufacturer: () => 'maker' };
  Object.assign(globalThis, { AndroidAPP: application });
  CTAndroidAPI.initCTAndroidAPI();
  expect(CTAndroidAPI.getSerialNumber()).toBe('');
});

test('a call that fails has an answer where the caller needs one, and fails elsewhere', () => {
  expect(CTAndroidAPI.localStorage_getItem('profile')).toBe('');
  expect(CTAndroidAPI.localStorage_setItem('profile', '{}')).toBe(false);
  expect(CTAndroidAPI.settings_getOrientations()).toBe(false);
  expect(() => CTAndroidAPI.readRegSign()).toThrow('missing');
});
