/*
 * Runs styleFaults on small style sheets and reads its messages. The table checks which pieces of
 * text are quoted as faults, and the last test checks the line number before them.
 */
import { expect, test } from 'vitest';
import { styleFaults } from './styleFaults.ts';

test.each([
  ['.a { height: calc(100vh - 4px); }', ['100vh']],
  ['.a { max-height: 40dvh; }', ['40dvh']],
  [':root { --vm_vh: 100vh; } @supports (height: 100dvh) { :root { --vm_vh: 100dvh; } }', []],
  ['.a:has(> .b:not(.c):empty) { color: red; }', [':has(> .b:not(.c):empty']],
  ['.a:has(.b):empty, .a:empty { color: red; }', []],
  ['.a:has(.b) tr > * { top: 0; }', [':has(.b) tr > *']],
  ['.a:not(:has(> .b)) > :nth-child(n + 3), .c { top: 0; }', [':has(> .b)) > :nth-child(n + 3)']],
  ['.a:has(> *) .b, .a:has(.b) > :is(th, td):first-child, .a > :has(.b), .a > * { top: 0; }', []],
  ['.a { transform: none; }', ['transform: none']],
  ['.a { text-transform: none; transform: translate(0, 0); }', []],
  ['.a tr { top: 0; position: relative; }', ['position: relative']],
  ['.tr { position: relative; } tr { top: 0; } td { position: relative; }', []],
  ['.a br + br { display: block; margin-top: 4px; }', ['margin-top:']],
  ['.a > br { display: none; } .br { margin: 0; }', []],
  ['.a > .vmcl_felt_hint { top: 0; width: 222px; }', ['width: 222px']],
  ['.vmcl_felt_hint { max-width: 1px; } .vmcl_felt_hint div { width: 222px; }', []],
  ['.a { grid-template: subgrid / 1fr; min-height: 2lh; }', ['subgrid', '2lh']],
  ['.a { mask: url(a.svg); user-select: none; }', ['mask:', 'user-select:']],
  ['.a { -webkit-mask: url(a.svg); mask: url(a.svg); -webkit-user-select: none; }', []],
  ['@media print, (width < 600px) { .a { top: 0; } }', ['@media print, (width < 600px']],
  ['@container a (width < 40em) and (hover) { .a { top: 4px; } }', []],
  ['@keyframes turn { 0%, 50% { transform: none; } 100% { transform: scale(2); } }', []],
  ['/* not 100vh, and no transform: none */', []],
])('%s', (css, found) => {
  const faults = styleFaults('a.css', css);
  // The piece found is what stands between the quotes of a message. The dot does not cross line
  // breaks, so that piece must lie on one line.
  expect(faults.map((fault) => /"(.*)"/.exec(fault)?.[1])).toEqual(found);
});

test('a fault names the line on which it stands', () => {
  const css = '/* two\nlines */\n@keyframes a {\n  0% { top: 0; }\n}\n.a { transform: none; }';
  expect(styleFaults('a.css', css)).toEqual([expect.stringMatching(/^a\.css:6: /)]);
});
