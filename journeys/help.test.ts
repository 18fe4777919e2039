/*
 * Takes newcomers through the guide, the news, the list of the best and the rules of a game. On a
 * desktop the greeting starts the guide directly; on a phone it opens the help, from which the
 * guide is one press away.
 */
import { test } from 'vitest';
import { readGuide, readSlide } from './readGuide';
import { bringAnna } from './sitDown';
import { OK, PHONE, type Visitor } from './Visitor';

test('a newcomer takes the tour, reads the news, and finds herself among the best after a file has failed', async () => {
  const [anna, club] = await bringAnna({});
  await anna.attendToGreetings();
  await anna.open();
  await anna.press(`.vmcl_greeting ${OK}`);
  await readGuide(anna, ['Вход', 'Выберите игру', 'Сядьте', 'Делайте ход', 'Следите', 'Вот и всё']);
  await anna.signIn('anna');
  await club.run('rating', 'anna', 11, 700);

  anna.expectErrors(/404/);
  // Only the first request fails, so opening the list again later gets the real file.
  await anna.page.route('**/tops/users.xml*', (route) => route.fulfill({ status: 404 }), { times: 1 });
  // The wait starts together with the press; started after it, it could miss a quick answer.
  await Promise.all([anna.page.waitForResponse(/users\.xml/), anna.press('[data-pid=tops] button')]);
  await openSection(anna, 'news');
  await anna.press('.vmcl_li:has-text("Домино")');
  await anna.reads('.eo_text_new', 'две игры в домино');
  await openSection(anna, 'tops');
  // The texts of the row run together: place 1, the name, 700 points and a gain of 700.
  await anna.reads('.vmcl_best.cl_active', /^1Anna700\+700$/);
  await anna.press('.vmcl_best:has-text("Мирон")');
  await anna.reads('.vm_cl_tab_content .vmcl_win', 'Мирон');
});

test('on a phone the greeting leads to the help, which has the rules of debertz', async () => {
  const [anna] = await bringAnna({}, PHONE);
  await anna.attendToGreetings();
  await anna.open();
  await anna.press(`.vmcl_greeting ${OK}`);
  await anna.press('.vmcl_li:has-text("Деберц")');
  await anna.reads('.eo_text_help', /белла/i);
  await anna.press('.vm_eo_open_help_frame');
  await readSlide(anna, 'Вход');
});

async function openSection(visitor: Visitor, pid: string): Promise<void> {
  await visitor.press('.vmcl_lobby_icon_menu');
  await visitor.press(`[data-pid=${pid}] button`);
}
