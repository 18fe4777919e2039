import { beforeAll, expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { meet } from '../../../journeys/meet';
import { loadStyles } from '../../visuals/loadStyles.fixture';
import { CVPokerOmahaGame } from '../pokers_omaha/CVPokerOmahaGame';
import { pokerTables } from './poker.fixture';

const openTable = await pokerTables(CVPokerOmahaGame);

beforeAll(() => loadStyles());

/** Writes the text into every part, and tells where it stands. */
function write(selector: string, text: string): DOMRect[] {
  const parts = [...document.querySelectorAll(selector)].filter((part) => part.checkVisibility());
  for (const part of parts) part.textContent = text;
  return parts.map((part) => part.getBoundingClientRect());
}

/** Pixels of the letters on the screen, of the smallest part. */
function lettersOf(selector: string): number {
  const parts = [...document.querySelectorAll<SVGTextElement>(selector)];
  return Math.min(
    ...parts.map((part) => Number.parseFloat(getComputedStyle(part).fontSize) * (part.getScreenCTM()?.a ?? 0)),
  );
}

test.each([
  [4, 664],
  [6, 664],
  [8, 664],
  [8, 844],
])(
  'on an upright phone no combination of %i players covers what another has won (height %i)',
  async (places, height) => {
    await page.viewport(390, height);
    openTable({ places });
    const names = write('.vmcl_poker_seat .eo_text_combos', 'Three of a kind');
    const sums = write('.vmcl_at_bet .eo_text', '1500');
    expect([names.length, sums.length]).toEqual([places - 1, places - 1]);
    expect(sums.filter((sum) => names.some((name) => meet(sum, name)))).toEqual([]);
  },
);

test.each([4, 6, 8])(
  "with %i players the seats' chips can be read on a phone whose browser shows its toolbars",
  async (places) => {
    await page.viewport(375, 548);
    openTable({ places });
    expect(lettersOf('.vmcl_poker_seat .eo_coins_text')).toBeGreaterThanOrEqual(10);
  },
);
