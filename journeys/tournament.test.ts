import { expect, test } from 'vitest';
import { CARD, RESULT } from './playDurak';
import { beginMatch, joinTournament, leaveMatch, WINDOW } from './playTournament';
import { bringAnna } from './sitDown';
import { OK, Visitor } from './Visitor';

async function enter(visitor: Visitor, name: string): Promise<void> {
  await visitor.open();
  await visitor.signIn(name, true);
  await joinTournament(visitor);
  await visitor.reads('.eo_coins', '900');
}

test('Anna enters, reloads in a game and between the stages, and wins the prize', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  const id = await club.run<number>('tournament', 'durak_podkidnoy', 4, 600);
  await enter(anna, 'anna');
  await club.run('hurry', id);
  await beginMatch(club, anna);
  await anna.sees(CARD);
  await anna.page.reload();
  await anna.press(CARD);
  await leaveMatch(anna, /Anna.*Победа/);
  await anna.reads('.eo_own_match', 'Финал');

  await anna.page.reload();
  await anna.reads('.eo_own_match', 'Финал');
  await club.run('hurry', id);
  await anna.press('.eo_tur_next');
  await beginMatch(club, anna);
  await anna.press(CARD);
  await leaveMatch(anna, /Anna.*Победа/);
  await anna.reads(WINDOW, /Ваш приз.*228/s);
  await anna.press(OK);
  await anna.press(`${WINDOW}:has-text("2 место") ${OK}`);
  await anna.reads('.eo_list_wins', 'Anna');
  await anna.reads('.eo_coins', /1\s128/);

  await anna.press('.vmcl_lobby_icon_menu');
  await anna.press('[data-pid=chempions] button');
  await anna.reads('.vmcl_champ', 'Anna');
});

test('Anna and Boris, who waits in the chat, meet at a table; he is out, and watches her final', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000, seed: 4 }); // this seed draws them against each other
  const boris = await Visitor.come(club);
  const id = await club.run<number>('tournament', 'durak_podkidnoy', 4, 600);
  await Promise.all([enter(anna, 'anna'), enter(boris, 'boris')]);
  await anna.reads('.vmcl_tur_user', 'Boris');
  await boris.press('.eo_chat button'); // "Play" leads back to the table
  await club.run('hurry', id);
  await beginMatch(club, anna, boris);
  await anna.press(CARD);
  await boris.press('.eo_take');
  await Promise.all([leaveMatch(anna, /Anna.*Победа/), leaveMatch(boris, /Boris.*Поражение/)]);
  await boris.reads(WINDOW, 'без приза');
  await boris.press(OK);

  await club.run('hurry', id);
  await anna.press('.eo_tur_next');
  await anna.reads(WINDOW, 'Вы готовы?');
  await boris.press('.eo_tab_rows .eo_view');
  await boris.sees('.eo_game_exit');
  await beginMatch(club, anna);
  await anna.press(CARD);
  await boris.reads(RESULT, /Anna.*Победа/);
});

test('in a small window the list cuts neither the name of a tournament nor its stake and state', async () => {
  const [anna, club] = await bringAnna({}, { viewport: { width: 640, height: 480 } });
  await club.run('tournament', 'durak_podkidnoy', 4, 600);
  await anna.open();
  await anna.press('.eo_turnir button');
  const cut = await anna.find('.vmcl_tur .eo_elm').evaluate((row) => {
    const { right } = row.getBoundingClientRect();
    return [...row.children]
      .filter((part) => part.checkVisibility())
      .filter((part) => part.scrollWidth > part.clientWidth || part.getBoundingClientRect().right > right)
      .map((part) => part.className);
  });
  expect(cut).toEqual([]);
});
