import { beforeEach, expect, test } from 'vitest';
import { setRelease } from './clientLog';
import { setPlatform } from './hostPlatform';

let paths: typeof import('./filePaths');
let count = 0;

beforeEach(async () => {
  paths = await import(/* @vite-ignore */ `./filePaths.ts?fresh=${count++}`);
  setRelease();
  setPlatform('');
  paths.setBaseUrl('http://h/');
});

test('an address carries the versions of its file and of its kind', () => {
  expect(paths.pathGet('sketch/lobby.html')).toBe('http://h/sketch/lobby.html');
  paths.pathSet('sketch/lobby.html', '12');
  paths.pathSet('a.html', '');
  paths.pathSet('g_l.xml', '3');
  paths.pathSet('HTMLVerALL', 'b3');
  paths.pathSet('LangXMLVerALL', 'c');
  expect(paths.pathGet('sketch/lobby.html')).toBe('http://h/sketch/lobby.html?ver=12b3');
  expect(paths.pathGet('a.html', false)).toBe('a.html?ver=b3');
  expect(paths.pathGet('g_l.xml', false)).toBe('g_l.xml?ver=3c');
  expect(paths.pathGet('config/net.xml')).toBe('http://h/config/net.xml');
});

test('one slash joins base and name; a missing base changes nothing', () => {
  paths.setBaseDir('client/');
  paths.setBaseUrl(null);
  expect(paths.pathGet('/a.txt')).toBe('http://h/client/a.txt');
});

test('the Yandex application reads its files without a leading slash and the news from the web', () => {
  paths.setBaseUrl('');
  paths.setConnectUrl('http://net/');
  expect(paths.pathGetNet('/a.txt')).toBe('/a.txt');
  setPlatform('yandex');
  expect(paths.pathGet('/a.txt')).toBe('a.txt');
  expect(paths.pathGetNet('/a.txt')).toBe('http://net/a.txt');
});
