import { expect, test } from 'vitest';
import { bringAnna } from './sitDown';
import { OK, PHONE, Visitor } from './Visitor';

const MENU = '#VM_panel_controls .eo_avatar';
const TALK = '.vmcl_private .eo_chat_text';
const MARK = '.vmcl_dtab .eo_metka_text';

test('Anna calls a friend to her table in private, and the player on her black list is not heard', async () => {
  const [anna, club] = await bringAnna({});
  const boris = await Visitor.come(club, PHONE);
  await Promise.all([anna.open(), boris.open()]);
  await Promise.all([anna.signIn('anna'), boris.signIn('boris')]);

  await club.run('whisper', 'Варвара', 'anna', 'buy an elephant');
  await anna.press('.vmcl_dtab .cl_actions');
  await anna.reads(TALK, 'buy an elephant');
  await anna.press('.vmcl_blank .eo_black');
  await anna.sees('.vmcl_blank .eo_black_del');
  await anna.press('.eo_close_user_chat');

  await anna.press('.eo_b_create');
  await anna.press(OK);
  await anna.sees('.eo_game_exit');
  await club.run('whisper', 'Варвара', 'anna', 'buy two');
  await club.run('whisper', 'boris', 'anna', 'where are you?');
  await anna.reads(MARK, '1');
  await anna.press('.vmcl_dtab .cl_actions');
  await anna.reads(TALK, 'where are you?');
  expect(await anna.page.locator('.vmcl_pick .eo_nick').allTextContents()).toEqual(['Boris']);
  await anna.press('.vmcl_blank .eo_contact');
  await anna.press('.vmcl_private .eo_chat_location');
  await anna.say(' here');
  await anna.press('.vm_eo_window_min');

  await boris.reads(MARK, '1');
  await boris.press('.vmcl_dtab .cl_actions');
  await boris.press('.vmcl_chat_event_curl');
  await anna.press(MENU);
  await anna.press('[data-sid=frndlist]');
  await anna.reads('.vmcl_user:has(.cl_contact_online)', 'Boris');
  await boris.press(`#VM_layer_modal ${OK}`);
  await boris.sees('.eo_game_exit');
});
