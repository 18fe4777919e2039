import { beforeAll, test } from 'vitest';
import { openTestClub, type TestClub } from '../club/testClient';
import { CANCEL, OK, Visitor } from './Visitor';

let club: TestClub;

beforeAll(async () => {
  club = await openTestClub({ hasClient: true });
  return () => club.close();
});

/** Two members in browsers of their own. */
async function meet(...names: [string, string]): Promise<[Visitor, Visitor]> {
  const come = async (name: string): Promise<Visitor> => {
    const visitor = await Visitor.come(club);
    await visitor.open();
    await visitor.signIn(name);
    return visitor;
  };
  return Promise.all([come(names[0]), come(names[1])]);
}

test('two players talk in the common room, and one sees the other leave', async () => {
  const [anna, boris] = await meet('anna', 'boris');
  for (const visitor of [anna, boris]) await visitor.press('.eo_chat .cl_actions');
  await anna.reads('.eo_nick', 'boris');
  await anna.say('Привет! :)');
  await boris.reads('.eo_chat_text', 'Привет!');
  await boris.sees('.eo_chat_text img');

  await boris.press('.eo_chat_text :text("anna")');
  await boris.reads('.eo_input_text', 'anna');
  await boris.say('и тебе <b>привет</b>');
  await anna.reads('.eo_chat_text', 'и тебе <b>привет</b>');

  await boris.press('.eo_chat_exit');
  await anna.seesNo('.eo_nick:text-is("boris")');
});

test('a friend follows to a private table with its password, and both leave', async () => {
  const [gleb, dina] = await meet('gleb', 'dina');
  await club.run('pay', 'gleb', 'w', 30);
  await gleb.reads('.vm_eo_text_view', '30');
  await gleb.press(OK);
  await gleb.press('.eo_b_create');
  await gleb.press('.eo_conv_private input');
  await gleb.press(OK);
  await gleb.find('.eo_conv_key').fill('secret1');
  await gleb.tap(OK); // what he was told of the password does not cover it
  await gleb.sees('.eo_game_exit');

  await dina.press('.vmcl_row:has(.eo_lock) .eo_play');
  await dina.find('.eo_email_input').fill('wrong');
  await dina.press(OK);
  await dina.press(OK);
  await dina.find('.eo_email_input').fill('secret1');
  await dina.press(OK);
  await dina.sees('.eo_game_exit');
  await gleb.reads('.eo_nick', 'dina');

  await dina.press(CANCEL);
  for (const visitor of [dina, gleb]) {
    await visitor.press('.eo_game_exit');
    await visitor.sees('.eo_b_create');
  }
  await dina.seesNo('.vmcl_row .eo_lock');
});

test('a link in the chat leads to the table of the one who sent it', async () => {
  const [egor, faina] = await meet('egor', 'faina');
  await egor.press('.eo_b_create');
  await egor.press(OK);
  await egor.sees('.eo_game_exit');
  for (const visitor of [egor, faina]) await visitor.press('.eo_chat .cl_actions');
  await egor.press('.eo_chat_location');
  await egor.page.keyboard.press('Enter');

  await faina.press('.eo_chat_text .vmcl_chat_event_curl');
  await faina.press(OK);
  await faina.sees('.eo_game_exit');
});
