/*
 * Opens the client in a frame inside the pages of social networks and checks what differs there:
 * entry without a password, friends, invitations, the size of the frame, and recovery from
 * refusals and lost connections. Each test brings Anna and opens a network by its name, at times
 * with parameters that choose the user or the network's answer. The visitor's own methods reach
 * the client within the frame, while `page.locator('iframe')` measures the frame from outside.
 */
import { expect, test } from 'vitest';
import { bringAnna } from './sitDown';
import { OK, PHONE, Visitor } from './Visitor';

const BOX = '.vm_eo_text_view';
const FRIEND = '.vmcl_list_win .vmcl_user';

async function openFriends(visitor: Visitor): Promise<void> {
  await visitor.press('.eo_avatar');
  await visitor.press('[data-sid="socialfrnds"]');
}

test.each([
  ['vk', {}],
  ['vk-android', PHONE],
  ['ml', {}],
  ['ok', {}],
])('inside %s a player is known without a password, finds friends and invites more', async (platform, device) => {
  const [anna] = await bringAnna({}, device);
  await anna.enterFrom(platform);
  await openFriends(anna);
  await anna.reads(FRIEND, 'Oskar');
  await anna.press('.eo_b_add_frnd');
  await anna.press('.practice_invite [value="cancel"]');
  await anna.sees(FRIEND);
});

test("the wheel over the client leaves the network's page where it is", async () => {
  const [anna] = await bringAnna({});
  await anna.enterFrom('vk');
  // dispatchEvent returns false when a listener has prevented the default, here the scrolling.
  // Without `cancelable` it would return true whatever the client did.
  const turn = "document.body.dispatchEvent(new WheelEvent('wheel', { deltaY: 100, bubbles: true, cancelable: true }))";
  // The first frame is the network's page itself, the second is the client.
  const reachesPage = await anna.page.frames()[1].evaluate(turn);
  expect(reachesPage).toBe(false);
});

test('inside OK the player changes the height of the frame, and keeps the menu with the settings in view', async () => {
  const [anna] = await bringAnna({});
  await anna.enterFrom('ok');
  const openSettings = async (): Promise<void> => {
    await anna.press('.eo_avatar');
    await anna.press('[data-sid=config]');
  };
  await openSettings();
  await anna.press('.eo_size_social_ok .eo_btn_plus');
  await anna.press(OK);
  await expect.poll(() => anna.page.locator('iframe').evaluate((frame) => frame.clientWidth)).toBe(750);
  const [avatar] = await anna.findEdges('.eo_avatar');
  const frame = await anna.page.locator('iframe').boundingBox();
  // A missing part fails here too: undefined is no number to compare, and a frame without a box
  // leaves a width of 0.
  expect(avatar?.right).toBeLessThanOrEqual(frame?.width ?? 0);
  // Opening the menu once more proves that the avatar can still be reached in the changed frame.
  await openSettings();
  await anna.sees('.eo_size_social_ok');
});

test('VK asks for access to the friends, and one of them comes and goes', async () => {
  const [anna, club] = await bringAnna({});
  await anna.enterFrom('vk', 'access=0&rights=success');
  await openFriends(anna);
  await anna.sees(FRIEND);
  const kate = await Visitor.come(club);
  await kate.openOn('vk', 'user=kate');
  // Kate must have arrived before Anna's list is asked whether she is online.
  await kate.reads('.eo_b_create', 'Create');
  await anna.sees(`${FRIEND}:has-text("Kate") .cl_contact_online`);
  // Kate leaves the network's page for the club's own address, where she is not signed in, so Anna
  // sees her go offline.
  await kate.open();
  await anna.sees(`${FRIEND}:has-text("Kate") .cl_contact_offline`);
});

test('the list of friends stays after a refused "go to", and makes way for the table of a friend', async () => {
  const [anna, club] = await bringAnna({});
  const kate = await Visitor.come(club);
  await kate.enterFrom('vk', 'user=kate');
  await anna.enterFrom('vk');
  await kate.press('.eo_b_create');
  await kate.press(OK);
  // Kate must sit at her table before anyone can go to her.
  await kate.sees('.eo_game_exit');
  await openFriends(anna);
  const goToKate = async (): Promise<void> => {
    await anna.find(`${FRIEND}:has-text("Kate")`).hover();
    await anna.press(`${FRIEND}:has-text("Kate") .eo_goto`);
  };
  // The refusal names the path of "go to" and lasts until heal, which therefore stands before the
  // second try.
  await club.run('refuse', '/lobby/ugoto', 101141);
  await goToKate();
  await anna.sees(BOX);
  await anna.press(OK);
  await club.run('heal');
  await goToKate();
  await anna.sees('.eo_game_exit');
  await anna.seesNo(FRIEND);
});

test.each([
  ['ml', 'cancel'],
  ['ok', 'refusal'],
])('when %s answers with %s, a guest is told, sees the rooms and tries again', async (platform, outcome) => {
  const [anna, club] = await bringAnna({});
  await club.run('enrol', platform, 'anna');
  await anna.openOn(platform, `login=${outcome}`);
  await anna.reads(BOX, 'откройте клуб заново');
  await anna.press(OK);
  await anna.sees('.eo_b_create');
  await club.run('heal');
  await anna.press('.eo_login');
  await anna.sees('.eo_avatar');
});

test('inside Facebook the player is signed in again after a lost connection', async () => {
  const [anna, club] = await bringAnna({});
  await anna.enterFrom('fb');
  // Inside the network the player goes by the name Анна, so the cut uses that and not the login.
  await club.run('cut', 'Анна');
  // The first arrival is the entry itself, the second follows the cut. The avatar alone would
  // prove little, as it may still be there from before.
  await expect.poll(() => club.run('arrived', '/user/vkreg'), { timeout: 30_000 }).toHaveLength(2);
  await anna.sees('.eo_avatar');
});
