import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../base/CTBaseConst';
import { TestLobby } from '../base/TestLobby';
import type { CEWinSendMessage } from '../overall/elements/account/CEWinSendMessage';
import { CTEvent } from '../overall/events/CTEvent';
import { CTDemand } from '../overall/object/CTDemand';
import { CTLocationTurnir } from '../overall/struct/CTLocationTurnir';
import { CTUser } from '../overall/struct/user/CTUser';
import type { CVLobby } from './CVLobby';
import { CVLobbyConst } from './CVLobbyConst';
import { DEMANDED_TABS } from './demandedTabs';
import { beginSignIn, code, signIn } from './messages/messages.fixture';

const ANNA = { login: 'anna', pass: 'secret' };
const BORIS = 6;

let club: TestLobby;
let view: CVLobby;

beforeEach(async () => {
  await DEMANDED_TABS.get(CVLobbyConst.PID_TAB_PRIVATE_MES)?.load();
  CTEvent.initMOUSE_CLICK(false);
  vi.spyOn(CTBaseConst, 'DEBUG', 'get').mockReturnValue(true); // several accounts share this browser
  club = TestLobby.opened();
  view = club.view;
  signIn(club);
});

afterEach(() => {
  club.destroy();
  vi.restoreAllMocks();
});

const letter = (): CEWinSendMessage | null => view.m_windows.find(CVLobbyConst.WIN_LETTER);
const line = (): HTMLElement | null | undefined => view.m_navigator_chat?.display()?.querySelector('.eo_input_text');
const tell = (type: string, context: unknown): void => club.account.user.dispatchEvent(type, 0, context);

interface TPart {
  /** What the player leaves behind in the middle of everything. */
  readonly leave: () => unknown;
  readonly look: () => unknown;
  /** What is found by the same player, and what by the next one. */
  readonly kept: unknown;
  readonly gone: unknown;
}

const PARTS: Record<string, TPart> = {
  'the sign-in of this session': {
    leave: () => view.m_kept.keep(ANNA.login, ANNA.pass),
    look: () => view.m_logindata,
    kept: ANNA,
    gone: { login: '', pass: '' },
  },
  'the wish to be remembered': {
    leave: () => view.m_kept.saveLater(true),
    look: () => view.m_save_login_user,
    kept: null,
    gone: null,
  },
  'the sign-in window and what it was opened for': {
    leave: () => view.beginAuthorization(() => undefined, 'anna'),
    look: () => [view.m_win_authorization, view.m_fun_end_authoriz],
    kept: [null, null],
    gone: [null, null],
  },
  'a sign-in through a network': {
    leave: () => {
      view.m_social.setNew(true);
      vi.spyOn(club.account.user, 'isLogin', 'get').mockReturnValueOnce(false);
      view.socialUsersLogin(CTBaseConst.SOCIAL_LOGIN_VK);
      expect(view.m_st_social_login).not.toBeNull();
    },
    look: () => [view.m_st_social_login, view.m_reg_social],
    kept: [null, false],
    gone: [null, false],
  },
  'a half written letter': {
    leave: async () => {
      view.onSendSupport();
      await vi.waitFor(() => expect(letter()).not.toBeNull(), 20_000);
      letter()?.setLetter({ m_type: 'MESSAGE_TYPE_0', m_str: 'Dear club', m_email: 'anna@club.ru' });
    },
    look: () => [letter(), (view.m_forms.take(CVLobbyConst.PID_TAB_SEND_SP) as { m_str: string } | null)?.m_str],
    kept: [null, 'Dear club'],
    gone: [null, undefined],
  },
  'the line for the chat': {
    leave: () => {
      view.setActiveTab(CVLobbyConst.PID_TAB_CHAT);
      line()?.append('Hello');
    },
    look: () => {
      view.setActiveTab(CVLobbyConst.PID_TAB_CHAT);
      return line()?.textContent;
    },
    kept: 'Hello',
    gone: '',
  },
  'unread private lines': {
    leave: () => {
      const sender = `uid="8" nick="${code('Clara')}" status="ordinary"`;
      club.account.push('/chat/message', `<message ${sender} text="${code('hi')}" param="" mult="0"/>`);
    },
    look: () => view.m_user_tools?.getTabElement(CVLobbyConst.PID_TAB_PRIVATE_MES)?.textContent.trim(),
    kept: '1',
    gone: undefined,
  },
  'a place in a tournament': {
    leave: () => view.m_turnirs.returnTo(Object.assign(new CTLocationTurnir(), { m_tur_id: 3, m_table_id: 4 })),
    look: () => view.m_turnirs.isLocationTurnirTable(),
    kept: false,
    gone: false,
  },
  'a tab whose code is under way': {
    leave: () => {
      vi.spyOn(CTDemand.prototype, 'code', 'get').mockReturnValueOnce(null);
      view.setActiveTab(CVLobbyConst.PID_TAB_NEWS);
      expect(view.m_tabs.isAwaited(CVLobbyConst.PID_TAB_NEWS)).toBe(true);
    },
    look: () => [view.m_tabs.isAwaited(CVLobbyConst.PID_TAB_NEWS), view.m_cur_navigator?.getPid()],
    kept: [false, 'games'],
    gone: [false, 'games'],
  },
  'the countdown to free coins': {
    leave: () => tell(CTUser.EVENT_START_TIMER_REFUND, { m_time: 90, m_val: 35 }),
    look: () => [view.m_win_refund, club.find('.eo_refund_time')?.textContent],
    kept: [null, ''],
    gone: [null, ''],
  },
  'a payment of which nobody has read': {
    leave: () => view.m_money_news.tell('+100'),
    look: () => club.find('#VM_layer_modal .vm_eo_text_view')?.textContent,
    kept: '+100',
    gone: undefined,
  },
  'what was reached in the top of the day': {
    leave: () => {
      club.lobby.sendTopDay('durak');
      const today = '<topday code="durak" date="5.3" val="70"/>';
      club.account.answer('topday', `<mpc><ok>${today}<lastday/></ok></mpc>`);
      expect(club.lobby.cacheTopDay('durak')?.m_value).toBe(70);
    },
    look: () => club.lobby.cacheTopDay('durak')?.m_value,
    kept: 70,
    gone: undefined,
  },
  'questions and other windows': {
    leave: () => {
      view.userRemember();
      view.onShowError('Oops');
    },
    look: () => [view.m_windows.size, view.m_cur_dialog],
    kept: [0, null],
    gone: [0, null],
  },
  'the stamp of the browser': {
    leave: () => undefined,
    look: () => view.m_loc_str.split('_')[0],
    kept: '5',
    gone: '5',
  },
};

test.each(Object.entries(PARTS))('%s after a lost connection, for the same player', async (_name, part) => {
  await part.leave();
  club.restart(ANNA);
  signIn(club);
  expect(part.look()).toEqual(part.kept);
});

test.each(Object.entries(PARTS))('%s after a sign-out, for the next player', async (_name, part) => {
  await part.leave();
  view.setClickLogOutUser();
  club.restart(ANNA);
  const asGuest = part.look();
  signIn(club, [], [], BORIS);
  expect([asGuest, part.look()]).toEqual([part.gone, part.gone]);
});

test('a guest does not find what the player before has left, who finds it when they are back', () => {
  view.setActiveTab(CVLobbyConst.PID_TAB_CHAT);
  line()?.append('Hello');
  club.restart(ANNA);
  view.setActiveTab(CVLobbyConst.PID_TAB_CHAT);
  expect(line()?.textContent).toBe('');
  beginSignIn(club);
  expect(line()?.textContent).toBe('Hello');
});
