import { beforeEach, describe, expect, test } from 'vitest';
import { isEmailForm } from '../../overall/elements/account/isEmailForm';
import { fill, opened, part, pressOk, topText, useLobby } from '../lobbyForms.fixture';

const scene = useLobby({ CONST_ADMIN_NICK: 'Admin,moder,', URL_PATH_CODE: '/codes' });
const { asked } = scene;
const GOOD = { eo_email_input: 'Marta@Club.ru', eo_nick_input: 'Марта', eo_code_input: 'ab1cd' };

test.each([
  ['a@b.ru', true],
  ['see a@b-.c_d.museum now', true],
  ['a_@b.ru', false],
  ['a@b', false],
  ['a@b.r1', false],
  ['a@b..ru', false],
  ['a@-b.ru', false],
  [`a@${'b'.repeat(100_000)}`, false],
])('address %# has the form of one: %s', (text, want) => {
  expect(isEmailForm(text)).toBe(want);
});

test.each([true, false])(
  'what somebody wants an account for waits until they have one (they register: %s)',
  async (isDone) => {
    const { view } = scene.club;
    const wish = (): void => undefined;
    view.beginAuthorization(wish);
    part('vm_eo_create_view').click();
    await opened('eo_code_input');
    asked.shift()?.answer('lamp');
    fill(GOOD);
    part('eo_check_license').checked = true;
    if (isDone) pressOk();
    else part('vm_eo_cancel_view').click();
    asked[0]?.answer('<?xml version="1.0"?>\n<ok/>');
    expect([view.m_fun_end_authoriz, !!view.m_win_authorization]).toEqual(isDone ? [wish, true] : [null, false]);
  },
);

describe('registration', () => {
  beforeEach(async () => {
    scene.club.view.onShowRegistration();
    await opened('eo_code_input');
  });

  function send(fields: Record<string, string> = {}, agrees = true): void {
    asked.shift()?.answer('lamp');
    fill({ ...GOOD, ...fields });
    part('eo_check_license').checked = agrees;
    pressOk();
  }

  function type(name: string): void {
    part(name).dispatchEvent(new Event('input', { bubbles: true }));
  }

  test('a new player is sent to the sign-in window, with the address filled in', () => {
    expect(asked[0].url).toMatch(/^URL_SCRIPT_CODE\?x=sid&./);
    send({ eo_nick_input: 'Марта ' });
    pressOk();
    expect(asked.map(({ fields }) => fields.join(' '))).toEqual([
      'code,AB1CD hash,lamp key, login,marta@club.ru nick,Марта gender,0 birthday,1899-1-1 language,ru loctopday,1',
    ]);
    asked[0].answer('<?xml version="1.0"?>\n<ok/>');
    expect(topText()).toContain('пароль на marta@club.ru');
    expect([part('vm_eo_login').value, part('eo_code_input')]).toEqual(['marta@club.ru', undefined]);
  });

  test.each([
    ['eo_email_input', '', 'Заполните это поле'],
    ['eo_email_input', 'marta@club', 'Проверьте адрес'],
    ['eo_nick_input', ' м_ ', 'хотя бы 2 буквы'],
    ['eo_nick_input', 'м а', 'Incorrect sumbol to nick.'],
    ['eo_nick_input', 'Алёна', 'Incorrect sumbol to nick.'],
    ['eo_nick_input', 'SuperADMIN1', '«admin»'],
    ['eo_code_input', '', 'Введите код'],
    ['eo_code_input', 'ab1c', 'Код не подошёл'],
  ])('%s with %j is refused beside itself', (name, value, notice) => {
    send({ [name]: value });
    expect([asked, document.activeElement, part(name).ariaInvalid]).toEqual([[], part(name), 'true']);
    expect(topText()).toContain(notice);
    type('eo_email_input');
    expect(topText(), 'what lies beneath can be pressed').not.toContain(notice);
  });

  test('nothing is sent until the rules are accepted, which can be read', () => {
    send({}, false);
    expect([asked, topText()]).toEqual([[], expect.stringContaining('Примите правила')]);
    type('eo_check_license');
    expect(topText()).not.toContain('Примите правила');
    part('eo_link_license').click();
    expect(part('vm_eo_name_view').textContent).toBe('Правила клуба');
  });

  test.each([
    ['<error id="2002"/>', 'Код не подошёл', 1],
    ['<error id="2003"/>', 'почта уже занята', 1],
    ['<error id="2004"/>', 'ник уже занят', 1],
    ['<error id="2007"/>', 'This domain email set blocked', 0],
    ['<error id="2009"/>', 'Error send to email', 1],
    ['<error id="2001"/>', 'Не получилось создать', 0],
    ['<ok/><error/>', 'Не получилось создать', 0],
    ['<ok', 'Не получилось создать', 0],
    [null, 'Если на почту пришёл пароль', 0],
  ])('the answer %j reads %j and keeps the form', (answer, told, pictures) => {
    send();
    asked.shift()?.answer(answer, answer === null ? 1001 : 0);
    expect([topText(), asked.length]).toEqual([expect.stringContaining(told), pictures]);
    expect([part('eo_nick_input').value, part('vmcl_busy')]).toEqual(['Марта', undefined]);
  });

  test('a picture that does not come is told, and asked for again by a press', () => {
    asked.shift()?.answer('ERROR 5');
    type('eo_email_input');
    expect(topText()).toContain('Картинка не загрузилась');
    part('eo_code_new').click();
    expect(topText()).not.toContain('Картинка не загрузилась');
    asked[0].answer('../a b?');
    expect(part('eo_code_img').getAttribute('src')).toBe('/codes/..%2Fa%20b%3F.jpeg');
    asked.length = 0;
    send();
    expect(asked[0].fields).toContainEqual(['hash', '../a b?']);
  });

  test('a spent picture does not stay in the place of one that did not come', () => {
    asked.shift()?.answer('spent');
    part('eo_code_new').click();
    asked.shift()?.answer('ERROR 5');
    expect(part('eo_code_img').hasAttribute('src')).toBe(false);
  });
});

describe('the reminder', () => {
  async function ask(text: string): Promise<void> {
    scene.club.view.onShowForgotPass();
    await opened('eo_email_input');
    fill({ eo_email_input: text });
    pressOk();
  }

  test.each([
    ['Anna@club.ru', '1', 'ok', 'Загляните в почту'],
    [' anna', '2', 'ok\n', 'позже.\nerr = 0\nok\n'],
    ['nobody', '2', '<error id="101140"/>', 'Игрока с такой почтой или логином нет'],
  ])('%j goes out as type %s, and the answer %j is told', async (value, type, answer, told) => {
    await ask(value);
    expect([Object.fromEntries(asked[0].fields), scene.club.view.m_windows.size]).toEqual([
      { type, value: value.trim() },
      0,
    ]);
    asked[0].answer(answer);
    expect([topText(), scene.club.view.m_windows.size]).toEqual([expect.stringContaining(told), 1]);
  });

  test.each([
    ['', 'Введите почту или логин'],
    ['anna@club', 'Проверьте адрес'],
  ])('%j is not sent', async (value, notice) => {
    await ask(value);
    expect([asked, topText()]).toEqual([[], expect.stringContaining(notice)]);
  });
});
