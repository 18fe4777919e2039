/*
 * Checks that a list of five thousand players draws only the rows near the view and holds its
 * place while players come, go and change. The same tests run for a column and for a strip that
 * scrolls sideways. Each starts at row 2000, and changes are followed by `render` before the page
 * is read.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import { CTEvent } from '../../events/CTEvent';
import { CTUserInfo } from '../../struct/CTUserInfo';
import { CELongUsers } from './CELongUsers';
import type { TListedUser } from './CEUserRow';

const entry = (id: number, m_nick = `n${id}`): TListedUser => ({
  user: Object.assign(new CTUserInfo(), { m_id: String(id), m_nick }),
  self: false,
});

describe.each([
  ['a column', '', 'scrollTop'],
  ['a strip', 'section { display: flex } section > div { display: flex; flex: none }', 'scrollLeft'],
] as const)('%s of five thousand players', (_, style, way) => {
  let scroll: HTMLElement;
  let list: CELongUsers;
  // The section is fixed at the corner of the window, so this point lies in the first row in view.
  const first = (): HTMLElement => document.elementFromPoint(5, 5) as HTMLElement;
  const lit = (): string | undefined => scroll.querySelector('.cl_active')?.textContent;

  function scrollTo(row: number): void {
    scroll[way] = row * 50;
    list.render();
  }

  beforeEach(() => {
    CTEvent.initMOUSE_CLICK(false);
    document.body.innerHTML = `<style>p { margin: 0; width: 50px; height: 50px } ${style}</style>
      <section style="position: fixed; left: 0; top: 0; width: 200px; height: 200px; overflow: auto"></section>`;
    scroll = document.querySelector('section') as HTMLElement;
    const template = document.createElement('p');
    template.innerHTML = '<span class="eo_nick"></span>';
    list = new CELongUsers(scroll, template, (one, other) => (one.user.m_nick <= other.user.m_nick ? 1 : -1));
    // Ids arrive from 5999 down to 1000 and are sorted by nick. All have four digits, so text
    // order equals number order and row 2000 is n3000.
    list.setUsers(new Map(Array.from({ length: 5000 }, (_, i) => [String(5999 - i), entry(5999 - i)])));
    list.render();
    scrollTo(2000);
  });

  afterEach(() => list.destroy());

  test('draws those near the view, who stay in their places while others come, go and change', () => {
    expect(first().textContent).toBe('n3000');
    expect(scroll.querySelectorAll('p').length).toBeLessThan(40);
    // Three players and the renamed 3001 go in front and 1500 leaves, so n3000 moves from row 2000
    // to 2003 and must still be first in view. Row 3, after the three called 'a', is then 'b'.
    for (const id of [1, 2, 3]) list.setUser(entry(id, 'a'));
    list.delUser('1500');
    list.setUser(entry(3001, 'b'));
    list.render();
    expect([first().textContent, first().closest('p')?.nextSibling?.textContent]).toEqual(['n3000', 'n3002']);
    scrollTo(3);
    expect(first().textContent).toBe('b');
  });

  test('keeps a pressed row highlighted until a press elsewhere', () => {
    first().click();
    list.setUser(entry(1));
    list.render();
    expect(lit()).toBe('n3000');
    // The pressed row is not drawn up here, so its highlight has to be remembered apart from its
    // element.
    scrollTo(0);
    expect(lit()).toBeUndefined();
    scrollTo(2000);
    expect(lit()).toBe('n3000');
    document.body.click();
    list.render();
    expect(lit()).toBeUndefined();
  });
});
