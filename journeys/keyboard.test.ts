/*
 * Works the client from the keyboard and checks where the focus goes when buttons, rows, tabs and
 * windows change or vanish. pressByKeys walks with Tab to a part and presses Enter, and
 * findUnseenFocus judges every stop on the way. Where the way does not matter, the focus is set
 * directly. Selectors with `:focus` are more than checks: they wait for the focus to settle, and
 * the next key goes to whatever holds it.
 */
import { expect, test } from 'vitest';
import { card } from './card';
import { CARD, RESULT } from './playDurak';
import { bringAnna } from './sitDown';
import { CANCEL, OK, PASSWORD, PHONE, type Visitor } from './Visitor';

/**
 * A part that Tab never reaches fails with its name after 80 presses, instead of going round the
 * page until the test times out.
 */
const MAX_TABS = 80;
const TABLE = '.vm_cl_layer_game_window > .vm_cl_layer_common';
const REST = '.vmcl_table_rest';
/** `--vm_focus` of the first theme: a mere shadow is no ring. */
const FOCUS_COLOUR = 'rgb(109, 180, 255)';

/** The markup of the part with the focus, if it is out of sight or has no ring; else nothing. */
function findUnseenFocus(visitor: Visitor): Promise<string> {
  // This function runs in the page and cannot see the constants of the module, so the colour is
  // handed in.
  return visitor.page.locator(':root').evaluate((root, colour) => {
    const { activeElement: part, body, defaultView: view } = root.ownerDocument;
    // With nothing focused the body is the active element, and it needs no ring.
    if (part === body) return '';
    const styles = [view.getComputedStyle(part), view.getComputedStyle(part, '::before')];
    // An outline has a computed colour even when its style is none, so that colour is dropped, or
    // an undrawn ring would count. Shadows are compared as text, which holds their colour.
    const rings = styles.flatMap((style) => [style.boxShadow, style.outlineStyle === 'none' ? '' : style.outlineColor]);
    const hasRing = rings.some((ring) => ring.includes(colour));
    const { top, bottom, width } = part.getBoundingClientRect();
    // A part that is partly in sight is enough: in a window 844 high, one from 840 to 880 passes.
    // A width of 0 means that nothing is drawn.
    const isInSight = width > 0 && bottom > 0 && top < view.innerHeight;
    return hasRing && isInSight ? '' : part.outerHTML.slice(0, 120);
  }, FOCUS_COLOUR);
}

/** Goes on with Tab to a part and presses it. Every stop on the way must be seen. */
async function pressByKeys(visitor: Visitor, selector: string): Promise<void> {
  await visitor.sees(selector);
  // The focus is looked for before each Tab, so a part that has it already is pressed without a
  // step.
  for (let tabs = 0; !(await visitor.isSeen(`${selector}:focus`)); tabs++) {
    expect(tabs, `presses of Tab up to ${selector}`).toBeLessThan(MAX_TABS);
    await visitor.page.keyboard.press('Tab');
    expect(await findUnseenFocus(visitor), 'a stop that does not show the focus').toBe('');
  }
  await visitor.page.keyboard.press('Enter');
}

test('among people the focus outlives a button that changes, a row that goes and a tab that is left', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  const { keyboard } = anna.page;
  await anna.open();
  await anna.signIn('anna');
  await pressByKeys(anna, '.eo_chat .cl_actions');
  await anna.reads('.vmcl_user', 'Anna');
  // Matilda's line puts her among the people of the chat, where her row is then focused.
  await club.run('say', 'Matilda', 'Hello');
  await anna.find('.vmcl_user:has-text("Matilda")').focus();
  await pressByKeys(anna, '.eo_contact');
  // The button turns from adding a contact into removing it, and must keep the focus through the
  // change.
  await anna.sees('.eo_contact_del:focus');
  await anna.find('.eo_profile').press('Enter');
  await anna.sees(`${OK}:focus`);
  await keyboard.press('Escape');
  // Escape closes the window and hands the focus back to the button that opened it.
  await anna.sees('.eo_profile:focus');
  await pressByKeys(anna, '.eo_chat_exit');
  await anna.sees('.eo_game :focus');

  await pressByKeys(anna, '#VM_panel_controls .eo_avatar');
  // The mark may sit on the button itself or on a part around it.
  await anna.find('[data-sid=frndlist] button, button[data-sid=frndlist]').press('Enter');
  await anna.find('.vmcl_list_win .vmcl_user').focus();
  await pressByKeys(anna, '.eo_contact_del');
  // The window that asks for confirmation is known by its Cancel, which tells its OK from others.
  await pressByKeys(anna, `.vmcl_win:has(${CANCEL}) ${OK}`);
  // The focused row is gone, so another row has to take the focus over.
  await anna.sees('.vmcl_list_win .vmcl_user:focus');
});

test('the keyboard alone leads from the greeting to a won game and back to the room', async () => {
  const [anna, club] = await bringAnna({ minute: 60_000 });
  const { keyboard } = anna.page;
  await anna.attendToGreetings();
  await anna.open();
  await anna.sees(`.vmcl_greeting ${CANCEL}:focus`);
  await keyboard.press('Escape');
  await pressByKeys(anna, '.eo_login');
  await anna.sees('input.vm_eo_login:focus');
  await keyboard.type('anna');
  await keyboard.press('Tab');
  await keyboard.type(PASSWORD);
  await keyboard.press('Enter');
  await anna.reads('.eo_coins', /1\s000/);
  await pressByKeys(anna, CANCEL);

  await pressByKeys(anna, '.eo_b_create');
  await anna.sees(OK);
  await keyboard.press('Escape');
  await anna.sees('.eo_b_create:focus');
  // The focus is back on the button, so Enter opens the window again without a single Tab.
  await keyboard.press('Enter');
  await anna.sees('select.eo_conv_val:focus');
  await keyboard.press('Enter');
  await anna.sees('.eo_game_exit');
  // When a control goes, its focus rests on the table: that is seen too, and one Tab leads on.
  await keyboard.press('Tab');
  await anna.find(REST).focus();
  await anna.sees(`${REST}:focus`);
  expect(await findUnseenFocus(anna)).toBe('');
  await keyboard.press('Tab');
  await anna.sees(`${TABLE} :focus`);
  // Clubs cannot beat the ace of trumps. Anna then ends the adding with `.eo_endadd`, although the
  // second ace has the same rank, and plays it as her last card.
  await club.run('position', 'anna', 'hands: As Ah / 6c 7c 8c; trump: 6s; turn: 1');
  // What the table asks is heard and answered in the chat, from where the answer leads back.
  await anna.find('.eo_chat .cl_actions').press('Enter');
  await club.run('robot', 'anna');
  await anna.reads('.vmcl_heard', 'Сыграем?');
  // The question can be on the page while its buttons are still disabled, and a press then would
  // be lost.
  await anna.sees(`${OK}:not([aria-disabled] *)`);
  await pressByKeys(anna, OK);
  await pressByKeys(anna, card('A♠'));
  await pressByKeys(anna, '.eo_endadd');
  await pressByKeys(anna, CARD);
  await anna.reads(RESULT, /Anna.*Победа/);

  await anna.sees(`${OK}:focus`);
  await keyboard.press('Enter');
  await anna.seesNo(RESULT);
  await anna.sees('[data-vm_unasked]:focus:not([aria-disabled])');
  await keyboard.press('Escape');
  await pressByKeys(anna, '.eo_game_exit');
  await anna.sees('.eo_b_create:focus');
});

test('the keyboard keeps a place when the page changes, and the mouse is given none', async () => {
  const [anna, club] = await bringAnna({});
  await anna.open();
  await anna.signIn('anna');
  await pressByKeys(anna, '[data-pid=games] [data-sid="1"]');
  await pressByKeys(anna, '.vmcl_game');
  await anna.sees('.eo_b_create:focus');
  await pressByKeys(anna, '[data-pid=news] button');
  await anna.sees('.vmcl_dtab .cl_actions:focus');
  await pressByKeys(anna, '.vmcl_dtab .eo_close');
  await anna.sees('.eo_game .cl_actions:focus');
  await pressByKeys(anna, '[data-pid=chat] button');
  await anna.sees('.eo_chat .cl_actions:focus');
  await club.run('gift', 'anna', 2, 'Oskar');
  await anna.find('.vmcl_toast .vm_eo_close_view').press('Enter');
  // Closing the notice of the gift must return the focus to the chat, where it was before.
  await anna.sees('.eo_chat .cl_actions:focus');

  // From here the mouse does the pressing, and a page opened by it must not move the focus to a
  // button.
  await anna.find('.eo_game .cl_actions').click();
  await anna.find('[data-pid=news] button').click();
  await anna.sees('.vmcl_dtab');
  await anna.seesNo('button:focus');
  await anna.press('#VM_panel_controls .eo_avatar');
  await anna.reads('.vmcl_dop .eo_cvpanel:last-child', 'Выйти');
});

test('on a phone the menus and the panel take the keyboard, give it back and close with Escape', async () => {
  const [anna] = await bringAnna({}, PHONE);
  const { keyboard } = anna.page;
  await anna.open();
  await anna.signIn('anna');
  await anna.find('#VM_panel_controls .eo_avatar').tap();
  await anna.sees('.vmcl_dop');
  await keyboard.press('Escape');
  await anna.seesNo('.vmcl_dop');

  await anna.find('.vmcl_lobby_icon_menu').tap();
  await anna.sees('#vm_panel_navigator');
  await keyboard.press('Escape');
  await anna.seesNo('#vm_panel_navigator');
  await pressByKeys(anna, '.vmcl_lobby_icon_menu');
  await pressByKeys(anna, '.eo_cvpanel_el_open');
  // The opening button disappears as the list unfolds, so the focus moves to the seventh entry;
  // folding the list brings it back.
  await anna.sees('[data-pid=games] > .eo_cvpanel_el:nth-of-type(7):focus');
  await pressByKeys(anna, '.eo_cvpanel_el_close');
  await anna.sees('.eo_cvpanel_el_open:focus');

  await pressByKeys(anna, '.eo_open');
  await anna.seesNo('#vm_panel_navigator');
  await anna.sees('.eo_tools_layer_top .eo_close:focus');
  await keyboard.press('Escape');
  // The enlarged panel closes, and the focus returns to the button that had enlarged it.
  await anna.sees('.cl_minimal .eo_open:focus');
});
