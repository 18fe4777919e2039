import { beforeAll, expect, test } from 'vitest';
import { openTestClub, type TestClub } from '../club/testClient';
import { PHONE, Visitor } from './Visitor';

let club: TestClub;

beforeAll(async () => {
  club = await openTestClub({ hasClient: true });
  return () => club.close();
});

test.each([
  ['ru-RU', '', 'Войти'],
  ['en-US', '', 'Sign in'],
  ['en-US', '?language=ru', 'Войти'],
  ['ru-RU', '?language=en', 'Sign in'],
])('a browser that speaks %s opens "/%s" and is greeted with "%s"', async (locale, query, greeting) => {
  const visitor = await Visitor.come(club, { locale });
  await visitor.open(query);
  await visitor.reads('.eo_login', greeting);
  await visitor.seesNo('.vm_eo_progress_bar_label');
  expect(await visitor.page.title()).toMatch(greeting === 'Войти' ? /соперниками/ : /people/);
});

test.each(['config/CLoader.ini', 'versions/versions.ini', 'sketch/lobby.html', 'config/net.xml'])(
  'without %s the start ends in a message, whose link begins it anew',
  async (file) => {
    const visitor = await Visitor.come(club);
    visitor.expectErrors(/404|not loaded/);
    await visitor.page.route(`**/${file}*`, (route) => route.fulfill({ status: 404 }));
    await visitor.open();
    await visitor.reads('[role=alert]', 'Ошибка загрузки приложения');
    await visitor.page.unrouteAll();
    await visitor.press('[role=alert] a');
    await visitor.sees('.eo_login');
  },
);

test('an old browser is told so until the club has opened all the same', async () => {
  const visitor = await Visitor.come(club, { userAgent: 'Mozilla/5.0 (X11) Chrome/60.0 Safari/537.36' });
  let letPass = (): void => undefined;
  const held = new Promise<void>((resolve) => {
    letPass = resolve;
  });
  await visitor.page.route('**/config/net.xml*', async (route) => {
    await held;
    await route.continue();
  });
  await visitor.open();
  await visitor.reads('#vmid_old_ver_brauser_div', 'устарел');
  letPass();
  await visitor.sees('.eo_login');
  await visitor.seesNo('#vmid_old_ver_brauser_div');
});

test('a phone that cannot read the client shows the whole notice', async () => {
  const visitor = await Visitor.come(club, { ...PHONE, isMobile: false });
  visitor.expectErrors(/unknown syntax/);
  const body = "throw new SyntaxError('unknown syntax')";
  await visitor.page.route('**/code/**', (route) => route.fulfill({ contentType: 'text/javascript', body }));
  await visitor.open();
  const notice = await visitor.find('#vmid_old_ver_brauser_div').boundingBox();
  expect(notice && notice.x + notice.width).toBeLessThanOrEqual(PHONE.viewport?.width ?? 0);
});

test('without its code the club offers a reload, which opens it', async () => {
  const visitor = await Visitor.come(club);
  visitor.expectErrors(/404/);
  await visitor.page.route('**/code/main*', (route) => route.fulfill({ status: 404 }), { times: 1 });
  await visitor.open();
  await visitor.reads('[role=alert]', 'Клуб не загрузился');
  await visitor.press('[role=alert] button');
  await visitor.sees('.eo_login');
});

test('pages can be read whatever charset the web server names', async () => {
  const visitor = await Visitor.come(club);
  await visitor.page.route(/[.]html|[?]debug/, async (route) => {
    const response = await route.fetch();
    await route.fulfill({ response, contentType: 'text/html; charset=windows-1251' });
  });
  const charsets: unknown[] = [];
  for (const page of ['help/help.html', '?debug=1']) {
    await visitor.open(page);
    charsets.push(await visitor.page.evaluate('document.characterSet'));
  }
  expect(charsets).toEqual(['UTF-8', 'UTF-8']);
});

test('in debug mode the Home key opens the log, which tells of the session', async () => {
  const visitor = await Visitor.come(club);
  await visitor.open();
  await visitor.sees('.eo_login');
  await visitor.page.keyboard.press('Home');
  await expect.poll(() => visitor.find('#VM_console_log').inputValue()).toMatch(/session.*open/is);
});
