import { expect, test } from 'vitest';
import example from '../../hosting/net.xml?raw';
import page from '../../hosting/README.md?raw';
import { CTNode } from '../overall/object/CTNode';
import { CLUB_SETTINGS } from './clubSettings';

const idsOf = (text: string, pattern: RegExp): string[] => [...text.matchAll(pattern)].map(([, id]) => id).sort();

test('the page for whoever runs a club explains every setting, and none that the client does not read', () => {
  expect(idsOf(page, /^\| `([A-Z_]+)` \|/gm)).toEqual([...CLUB_SETTINGS].sort());
});

test('the net.xml to begin with names a server, and every setting in a comment of its own', () => {
  expect(new CTNode(example).getNodes('proxies.proxy')).toHaveLength(1);
  const whole = new CTNode(example.replace(/<!-- (<url .*?\/>) -->/g, '$1'));
  expect(whole.getNodes('urls.url')?.map((url) => url.getAttr('id'))).toEqual([...CLUB_SETTINGS]);
  expect(new CTNode(example).getNodes('urls.url') ?? []).toEqual([]);
});
