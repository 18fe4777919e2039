/*
 * Drives the whole start-up of CTControlBase without a server: files come from a table in memory,
 * and the lobby, the session and the network are replaced through the protected create methods.
 * The core is real, but its resource calls are spied on and answer within the call, so the chain
 * of files has run to its end or its failure when runCTLobby returns. Opening the session still
 * waits for a promise, which is why tests that need it use vi.waitFor. The tests then cast session
 * and view events by hand to play failed openings, losses and restarts.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { CTLobby } from '../mlobby/CTLobby';
import { CVLobby } from '../mlobby/CVLobby';
import { CTEvent } from '../overall/events/CTEvent';
import { CTEventor } from '../overall/events/CTEventor';
import { CELanguageConst } from '../overall/language/CELanguageConst';
import type { CNConnect } from '../overall/network/CNConnect';
import type { CNetwork } from '../overall/network/CNetwork';
import { CTSession } from '../overall/struct/CTSession';
import { CTBaseConst } from './CTBaseConst';
import { CTControlBase } from './CTControlBase';
import type { TReferral } from './readNetConfig';

const PAGE = `<div id="vm_window_sketch"><p id="vm_panel_emoji_smiles"></p></div><div id="VM_panel_controls"></div>
  <div id="VM_base_container"><nav id="vm_panel_navigator"></nav><div id="VM_lobby_tabs_container"><i></i></div></div>
  <ul id="VM_id_css_style_list"></ul>`;
const NET =
  '<net><proxies><proxy host="h" port="8080" http="http://h/net"/></proxies><urls><url id="URL_SITE_VK" value="1"/></urls></net>';
/**
 * The order of the keys matters twice: a key's index serves as the resource id in the spies, and
 * the first test expects the files to be asked for in exactly this order.
 */
const FILES: Record<string, string> = {
  'sketch/lobby.html': PAGE,
  'sketch/lobby.svg': '<svg/>',
  'config/lang/language.xml': '<texts/>',
  'config/handlers.xml': '<h/>',
  'config/net.xml': NET,
  'config/lang/language_country.xml': '<countries/>',
  'config/lang/licen_rules_ru.txt': 'правила',
  'config/lang/licen_rules_en.txt': 'rules',
  'config/news_text.xml': '<news/>',
};

/**
 * A real event source with a mocked opening, so a test can cast EVENT_OPEN or EVENT_DISCONNECT
 * when it likes. `user` stands in for the signed-in player whose data a restart reuses.
 */
class SessionDouble extends CTEventor {
  user: { login: string; password: string } | null = null;
  readonly doOpen = vi.fn(() => true);
  readonly destroy = vi.fn();
}

class TestControl extends CTControlBase {
  readonly sessions: SessionDouble[] = [];
  readonly networks: { proxies: CNConnect[]; referral: TReferral; clearAll: () => void }[] = [];

  /**
   * The base class calls this while its own fields are being set, before `sessions` and `networks`
   * exist, so this override must not touch them.
   */
  protected override createLobby(): CTLobby {
    return lobbyDouble() as unknown as CTLobby;
  }

  protected override createSession(): CTSession {
    // Every session made is kept, so after a restart index 0 is the old one and index 1 the new
    // one.
    this.sessions.push(new SessionDouble());
    return this.sessions.at(-1) as unknown as CTSession;
  }

  protected override createNetwork(proxies: CNConnect[], referral: TReferral): CNetwork {
    this.networks.push({ proxies, referral, clearAll: vi.fn() });
    return this.networks.at(-1) as unknown as CNetwork;
  }
}

function lobbyDouble() {
  // The view has to be a real event source, because the control adds its reconnect and reload
  // listeners to it and the tests click by casting events.
  const view = Object.assign(new CTEventor(), { clearView: vi.fn() });
  const names = [
    'viewCreate',
    'onProgressReDraw',
    'setLoadView',
    'lobbyLoad',
    'fatalError',
    'mailSend',
    'networkError',
  ];
  const more = ['networkConnect', 'setNetworkConnect', 'setLoadNewsXml', 'allReloadLocal'];
  const calls = Object.fromEntries([...names, ...more].map((name) => [name, vi.fn()]));
  // setHandlers must answer true by default; false ends the start-up at the games file.
  return { view, setHandlers: vi.fn(() => true), ...calls };
}

/** Answers the core's requests from `files`, within the call. */
function startControl(files: Record<string, string | undefined> = FILES) {
  const control = new TestControl();
  const core = control.core();
  const asked: string[] = [];
  vi.spyOn(core, 'resourceCreate').mockImplementation((path) => Object.keys(FILES).indexOf(path));
  // The id is looked up in the full table but the text in the table of this test, so a file left
  // out keeps its id and reads as null. Empty text stays empty text and counts as loaded.
  vi.spyOn(core, 'resourceGet').mockImplementation((id) => files[Object.keys(FILES)[id]] ?? null);
  vi.spyOn(core, 'resourceLoad').mockImplementation((id, listener) => {
    const path = Object.keys(FILES)[id];
    asked.push(path);
    // A file that is not in the table arrives as a load event with error 2, not as silence.
    listener?.(new CTEvent(core.EVENT_RESOURCE_LOAD, path in files ? 0 : 2, null as never));
    return true;
  });
  // The SVG sketch takes its own way into the core and its listener is a binding, not a function,
  // hence the second spy and CBind_apply.
  vi.spyOn(core, 'loadSvgLib').mockImplementation((path, listener) => {
    asked.push(path);
    if (listener) CTEvent.CBind_apply(listener, new CTEvent('load', path in files ? 0 : 2));
    return true;
  });
  return {
    control,
    asked,
    lobby: control.lobby() as unknown as ReturnType<typeof lobbyDouble> & Record<string, ReturnType<typeof vi.fn>>,
  };
}

const failureBox = () => document.querySelector('.vmcl_fail');

beforeEach(() => {
  vi.spyOn(console, 'log').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
});

// The failure box, the preload links and SOCIAL_CLIENT live outside the control, so they would
// leak into the next test.
afterEach(() => {
  vi.restoreAllMocks();
  failureBox()?.remove();
  for (const link of document.querySelectorAll('link[rel=preload]')) link.remove();
  CTBaseConst.SOCIAL_CLIENT = '';
});

test('the steps load their files in order, move the bar, show the lobby and open the session', async () => {
  const { control, asked, lobby } = startControl();
  control.runCTLobby();
  expect(asked).toEqual(Object.keys(FILES));
  // Countries draw step 8 twice, once on arrival and once when the step runs. The two licence
  // files do the same with step 9, which makes four nines.
  expect(lobby.onProgressReDraw.mock.calls).toEqual([3, 4, 5, 6, 7, 8, 8, 9, 9, 9, 9, 10].map((step) => [step, 10]));
  expect(CELanguageConst.getLicenseStr('en')).toBe('rules');
  expect(CTBaseConst.getParametrStr('URL_SITE_VK')).toBe('1');
  expect(control.networks[0].proxies).toMatchObject([{ host: 'h', port: 8080, url: 'http://h/net' }]);
  expect(lobby.lobbyLoad).toHaveBeenCalledOnce();
  await vi.waitFor(() => expect(control.sessions[0].doOpen).toHaveBeenCalledOnce());
  expect(lobby.networkConnect).toHaveBeenCalledOnce();
  expect(failureBox()).toBeNull();
});

// The third column is the last step drawn before the end. A missing file leaves the bar at the
// step before it, so net.xml stops at 6, but countries and licences draw on arrival and stop at
// their own 8 and 9. Code 2 belongs to net.xml alone.
test.each([
  ['sketch/lobby.html', 1, null],
  ['sketch/lobby.svg', 1, 3],
  ['config/lang/language.xml', 1, 4],
  ['config/handlers.xml', 1, 5],
  ['config/net.xml', 2, 6],
  ['config/lang/language_country.xml', 1, 8],
  ['config/lang/licen_rules_en.txt', 1, 9],
])('a missing %s ends the start with code %i at step %s and the failure box', (path, code, step) => {
  const { [path]: _, ...files } = FILES;
  const { control, asked, lobby } = startControl(files);
  control.runCTLobby();
  expect(lobby.fatalError.mock.calls).toEqual([[code, `No LOAD ${path}`]]);
  expect(lobby.onProgressReDraw.mock.lastCall?.[0] ?? null).toBe(step);
  expect(asked.at(-1)).toBe(path);
  expect(failureBox()).not.toBeNull();
});

// These files do arrive, without an error; it is the step reading them that has to refuse their
// content.
test.each([
  ['sketch/lobby.html', '<p>another page</p>'],
  ['config/lang/language.xml', '<!doctype html><p>not found</p>'],
  ['config/net.xml', '<net><urls/></net>'],
  ['config/net.xml', ''],
])('a useless %s counts as missing', (path, text) => {
  const { control, lobby } = startControl({ ...FILES, [path]: text });
  control.runCTLobby();
  expect(lobby.fatalError.mock.calls[0][1]).toBe(`No LOAD ${path}`);
  expect(failureBox()).not.toBeNull();
  expect(lobby.lobbyLoad).not.toHaveBeenCalled();
});

test('a session that cannot even be asked for ends the start', async () => {
  const { control, lobby } = startControl();
  control.runCTLobby();
  // Replacing the mock after runCTLobby is early enough, as doOpen is called from a promise
  // callback and not within that call.
  control.sessions[0].doOpen.mockImplementation(() => {
    throw new Error('no socket');
  });
  await vi.waitFor(() => expect(failureBox()).not.toBeNull());
  expect(lobby.fatalError).toHaveBeenCalledWith(1, 'ERROR open session');
});

test('without news the lobby opens all the same', () => {
  // News is the one file in the table whose absence is logged instead of ending the start-up.
  const { 'config/news_text.xml': _, ...files } = FILES;
  const { control, lobby } = startControl(files);
  control.runCTLobby();
  expect(lobby.lobbyLoad).toHaveBeenCalledOnce();
  expect(lobby.fatalError).not.toHaveBeenCalled();
});

test('games that cannot be read end the start; an error among them is mailed to support', () => {
  // A refusal by setHandlers gives its own message and no mail, while an exception in the same
  // step is mailed as well.
  const refused = startControl();
  refused.lobby.setHandlers.mockReturnValue(false);
  refused.control.runCTLobby();
  expect(refused.lobby.fatalError).toHaveBeenCalledWith(1, 'No parse Handlers config/handlers.xml');
  expect(refused.lobby.mailSend).not.toHaveBeenCalled();

  const { control, asked, lobby } = startControl();
  control.core().paramSet('senderror', 'test');
  control.runCTLobby();
  expect(lobby.fatalError).toHaveBeenCalledWith(1, 'ERROR set handlers config/handlers.xml');
  expect(lobby.mailSend.mock.calls[0][5]).toBe('ERROR set handlers 86%');
  // The failure comes before net.xml is read, so the network that carries the mail is made with no
  // proxies.
  expect(control.networks).toMatchObject([{ proxies: [] }]);
  expect(asked.at(-1)).toBe('config/handlers.xml');
});

test('the failure box speaks the language of the page', () => {
  const { control } = startControl();
  document.documentElement.lang = 'en';
  control.viewGlobalError();
  expect(failureBox()?.textContent).toMatch(/^The application could not be loaded/);
  document.documentElement.lang = 'ru-RU';
  control.viewGlobalError();
  // querySelector returns the first match, so a box left over from the English call would fail
  // this line.
  expect(failureBox()?.textContent).toMatch(/^Ошибка загрузки приложения/);
});

async function openControl() {
  const started = startControl();
  started.control.runCTLobby();
  const [session] = started.control.sessions;
  await vi.waitFor(() => expect(session.doOpen).toHaveBeenCalled());
  return { ...started, session };
}

test('a failed opening is repeated when the lobby asks for it', async () => {
  const { lobby, session } = await openControl();
  // Opening the control was attempt 1. A failure is reported once by the open event and once by a
  // disconnect before the session is open, and both must lead to the same offer to reconnect.
  for (const [attempt, failure] of [
    [2, CTSession.EVENT_OPEN],
    [3, CTSession.EVENT_DISCONNECT],
  ] as const) {
    session.eventCast(failure, 3);
    expect(lobby.setNetworkConnect).toHaveBeenLastCalledWith(false);
    lobby.view.eventCast(CVLobby.EVENT_CLICK_RECONNECT);
    expect(session.doOpen).toHaveBeenCalledTimes(attempt);
  }
  session.eventCast(CTSession.EVENT_OPEN);
  expect(lobby.setNetworkConnect).toHaveBeenLastCalledWith(true);
  expect(lobby.setLoadNewsXml).toHaveBeenCalledWith('<news/>');
  // After a success no reconnect listener may remain, or a later click would reach networkConnect
  // again.
  expect(lobby.view.isListType(CVLobby.EVENT_CLICK_RECONNECT)).toBe(false);
});

// The rows cover a player with a password, nobody signed in, and a social client. In the last row
// the session's user is v1_7, yet the sign-in is built from SOCIAL_CLIENT and gives v1.
test.each([
  ['', { login: 'ann', password: 'secret' }, { login: 'ann', pass: 'secret' }],
  ['', null, { login: '', pass: '' }],
  ['v1', { login: 'v1_7', password: 'x' }, { login: 'v1', pass: '1', social_login: '1' }],
])('a lost session (%j) starts anew with the old sign-in', async (social, user, login) => {
  const { control, lobby, session } = await openControl();
  session.eventCast(CTSession.EVENT_OPEN);
  session.user = user;
  CTBaseConst.SOCIAL_CLIENT = social;
  // While the session runs the view has no restart listener; the loss adds it.
  expect(lobby.view.isListType(CVLobby.EVENT_CLICK_ALLRECONNECT)).toBe(false);
  session.eventCast(CTSession.EVENT_DISCONNECT, 5);
  expect(lobby.networkError).toHaveBeenCalledOnce();

  lobby.view.eventCast(CVLobby.EVENT_CLICK_ALLRECONNECT);
  expect(lobby.view.clearView).toHaveBeenCalledWith(login);
  expect(session.destroy).toHaveBeenCalledOnce();
  expect(control.networks[0].clearAll).toHaveBeenCalledOnce();
  expect(control.sessions[1].doOpen).toHaveBeenCalledOnce();
  // The restart takes both reload listeners off again, so checking the other event type shows that
  // the pair was removed.
  expect(lobby.view.isListType(CVLobby.EVENT_CLICK_ALLRELOAD)).toBe(false);
});
