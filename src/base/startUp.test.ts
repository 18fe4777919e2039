/*
 * Runs the whole client against a real test club: it starts, reaches an open session, loses the
 * server and connects again. The page's markup comes from the real start page, and the files come
 * through the core's own loader. The exception is the network configuration, which is fetched from
 * the club beforehand and slipped in through two spies. Each test gets its own club, closed again
 * at the end.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { openTestClub, type TestClub } from '../../club/testClient';
import startPage from '../../index.html?raw';
import { CVLobby } from '../mlobby/CVLobby';
import { CTEvent } from '../overall/events/CTEvent';
import { CTBaseConst } from './CTBaseConst';
import { CTControlBase } from './CTControlBase';

let club: TestClub;

beforeEach(async () => {
  club = await openTestClub();
  vi.spyOn(console, 'log').mockReturnValue();
  const page = new DOMParser().parseFromString(startPage, 'text/html').body;
  // The test creates the client itself in startClient, so the start page's scripts are left out.
  for (const script of page.querySelectorAll('script')) script.remove();
  document.body.replaceChildren(...page.childNodes);
  CTBaseConst.setBaseUrl(`${window.location.origin}/`);
});

afterEach(async () => {
  vi.restoreAllMocks();
  document.body.replaceChildren();
  await club.close();
});

/** The real files of the site, but for the network file, which the club writes. */
async function startClient(): Promise<CTControlBase> {
  const control = new CTControlBase();
  const core = control.core();
  const address = CTBaseConst.pathGet('config/net.xml');
  const text = await (await fetch(`http://localhost:${club.port}/config/net.xml`)).text();
  // The originals are taken before the spies replace them; called through core inside the mocks,
  // they would run the mocks again without end. They are then invoked with core as their receiver.
  const { resourceLoad, resourceGet } = core;
  // Recognising the file by id relies on resourceCreate giving the same id whenever it is asked
  // for the same address.
  vi.spyOn(core, 'resourceGet').mockImplementation((id) =>
    id === core.resourceCreate(address) ? text : resourceGet.call(core, id),
  );
  vi.spyOn(core, 'resourceLoad').mockImplementation((id, listener) => {
    if (id !== core.resourceCreate(address)) return resourceLoad.call(core, id, listener);
    // Reports success at once, within the call, since the text is already in hand.
    listener?.(new CTEvent(core.EVENT_RESOURCE_LOAD, 0, null as never));
    return true;
  });
  control.viewCreate(document.body);
  control.runCTLobby();
  return control;
}

test('the client reaches the open lobby from its own files, and again after the club was away', async () => {
  const control = await startClient();
  await vi.waitFor(() => expect(control.session()?.isOpen).toBe(true), 10_000);
  const frame = document.getElementById('VM_layer_common');
  expect(frame?.querySelector('#VM_panel_controls')?.getBoundingClientRect().width).toBeGreaterThan(0);
  expect(document.querySelector('.vm_eo_progress_bar_label')).toBeNull();

  const first = control.session();
  // The spy still calls the real method, so the lobby reacts to the loss as usual while the test
  // can wait for it.
  const lost = vi.spyOn(control.lobby(), 'networkError');
  await club.run('stop');
  // The club may start again only after the client has noticed the loss; otherwise there might be
  // no failure to recover from.
  await vi.waitFor(() => expect(lost).toHaveBeenCalledOnce(), 10_000);
  await club.run('start');
  control.lobby().view.eventCast(CVLobby.EVENT_CLICK_ALLRECONNECT);
  // A new session object proves that the click started a fresh connection, so the wait below
  // cannot be satisfied by the first session.
  expect(control.session()).not.toBe(first);
  await vi.waitFor(() => expect(control.session()?.isOpen).toBe(true), 10_000);
}, 30_000);
