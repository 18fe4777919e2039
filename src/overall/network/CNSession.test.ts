import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../events/CTEvent';
import type { CTEventor } from '../events/CTEventor';
import { CTNode } from '../object/CTNode';
import type { CNCommandPack } from './CNCommandPack';
import { CNConst } from './CNConst';
import { CNHandler } from './CNHandler';
import { CNSession } from './CNSession';

const KEY = 'k'.repeat(128);
const CREATED = `<ok><session sid="A1b2C3d4" key="${KEY}" hsh="abcdefgh"/></ok>`;
const { TYPE_SEND_SOCKET, TYPE_SEND_HTTP, TYPE_SEND_URL } = CNHandler;

const connection = {
  _url_client: 'http%3A//from',
  _friend: 'vk7123',
  _refcode: '',
  url: 'https://play.velmora.example/net',
  urlSend: vi.fn(),
  urlSendAsync: vi.fn(),
  pollQueues: vi.fn(),
};

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
});

/** Records the events of a type as texts: the error, and the method of a command pack. */
function record(on: CTEventor, type: string, log: string[] = []): string[] {
  const note = (event: CTEvent<CNCommandPack | null>) => {
    log.push(`${type} ${event.error}${event.context ? ` ${event.context.method}` : ''}`);
  };
  on.addEventListener(type, CTEvent.CBind(log, note));
  return log;
}

function startSession(): CNSession {
  const session = new CNSession(connection);
  session.connectNew(true, true);
  return session;
}

function createSession(): CNSession {
  const session = startSession();
  session.readProxyfied();
  session.receiveAnswer(1, new CTNode(CREATED), 0, TYPE_SEND_HTTP);
  return session;
}

function openSession(): CNSession {
  const session = createSession();
  session.readProxyfied();
  session.receiveAnswer(2, new CTNode('<mpc id="2"/>'), 0, TYPE_SEND_SOCKET);
  return session;
}

describe('opening', () => {
  test('the session creates itself over HTTP, signed with what both sides know', () => {
    const pack = startSession().readProxyfied();
    expect(pack).toMatchObject({ data: '<session/>', command: 1, method: '/session/create', adress: 'ccr' });
    expect(pack).toMatchObject({ sid: CNSession.SESSION_DEFAULT, key: CNSession.KEY_DEFAULT });
  });

  test('then it opens itself over the WebSocket with what the server gave', () => {
    const pack = createSession().readProxyfied();
    expect(pack).toMatchObject({ sequence: 1, sid: 'A1b2C3d4', key: KEY, hash: 'abcdefgh', command: -1 });
    expect(pack?.data).toMatch(
      new RegExp(
        `^<ccp id="2" path="/session/open"><session sid="A1b2C3d4" key="${KEY}" url="http%3A//from" code="none" ` +
          `myfriend="vk7123" project="${CTBaseConst.ID_PROJECT}" mdid="[0-9a-f]{32}" /></ccp>$`,
      ),
    );
  });

  test('other requests wait until it is ready', () => {
    const session = startSession();
    session.handlerCreate('chat').sockSend('subscribe');
    session.readProxyfied();
    expect(session.readProxyfied()).toBeNull();
    session.receiveAnswer(1, new CTNode(CREATED), 0, TYPE_SEND_HTTP);
    expect(session.readProxyfied()?.data).toContain('/session/open');
    expect(session.readProxyfied()).toBeNull();
    session.receiveAnswer(2, new CTNode('<mpc id="2"/>'), 0, TYPE_SEND_SOCKET);
    expect(session.readProxyfied()?.data).toBe('<ccs id="3" path="/chat/subscribe"></ccs>');
  });

  test('a list of games in the open answer reaches the lobby before anybody hears that the session is ready', () => {
    const session = createSession();
    const log = record(session, CNConst.SESSION_EVENT_CREATE);
    record(session.handlerCreate('lobby'), CNConst.HANDLER_EVENT_CMD_RECEIVE, log);
    session.readProxyfied();
    session.receiveAnswer(2, new CTNode('<mpc id="2"><ok a="1"><hands><h/></hands></ok></mpc>'), 0, TYPE_SEND_SOCKET);
    expect(log).toEqual(['hndCmdRcv 0 lupdate', 'sesCreate 0']);
  });

  test.each([
    ['an error', '<error code="12"/>'],
    ['no session', '<ok/>'],
    ['another root', CREATED.replaceAll('ok>', 'data>')],
    ['an empty hash', CREATED.replace('abcdefgh', '')],
    ['the key that everybody knows', CREATED.replace(KEY, CNSession.KEY_DEFAULT)],
  ])('a create answer with %s fails', (_name, answer) => {
    const session = startSession();
    const log = record(session, CNSession.SESSION_EVENT_ERROR);
    session.readProxyfied();
    session.receiveAnswer(1, new CTNode(answer), 0, TYPE_SEND_HTTP);
    expect(log).toEqual(['EventFatalError 4']);
  });

  test('without an open answer it fails after a minute and a half, whatever else the server says', () => {
    const session = createSession();
    const log = record(session, CNSession.SESSION_EVENT_ERROR);
    session.readProxyfied();
    vi.advanceTimersByTime(60000);
    session.cmdReceive(new CTNode('<csc path="/lobby/ping"><timer value="7"/></csc>'));
    vi.advanceTimersByTime(30000);
    expect(log).toEqual(['EventFatalError 4']);
  });
});

describe('requests', () => {
  test('those for the WebSocket leave together, up to the one for HTTP between them', () => {
    const session = openSession();
    const handler = session.handlerCreate('/user/');
    handler.sockSend('a', '<x/>');
    handler.sockSend('b', new CTNode('<y/>'), 'ccp');
    handler.httpSend('c', '<z/>');
    handler.sockSend('d');
    expect(session.readProxyfied()).toMatchObject({
      sequence: 2,
      data: '<ccs id="3" path="/user/a"><x/></ccs><ccp id="4" path="/user/b"><y/></ccp>',
    });
    expect(session.readProxyfied()).toMatchObject({ command: 5, method: '/user/c', data: '<z/>', adress: 'ccp' });
    expect(session.readProxyfied()).toMatchObject({ sequence: 3, data: '<ccs id="6" path="/user/d"></ccs>' });
    expect(session.readProxyfied()).toBeNull();
  });

  test('a pack takes no more once it has 30,000 characters', () => {
    const session = openSession();
    const handler = session.handlerCreate('/user/');
    for (const length of [15000, 20000, 10]) handler.sockSend('a', 'x'.repeat(length));
    expect(session.readProxyfied()?.data.match(/<ccs/g)).toHaveLength(2);
    expect(session.readProxyfied()?.data.match(/<ccs/g)).toHaveLength(1);
  });

  test('an answer reaches who asked: first the callback, then the listeners, and only once', () => {
    const session = openSession();
    const [asker, other] = [session.handlerCreate('/chat/'), session.handlerCreate('/chat/')];
    const log = record(asker, CNConst.HANDLER_EVENT_RECEIVE_ANSWER);
    record(other, CNConst.HANDLER_EVENT_RECEIVE_ANSWER, log);
    const id = asker.sockSend('enter', '<room/>', '', (event) => {
      const { method, request, commandID, response } = event.context;
      log.push(`callback ${event.error} ${method} ${request} ${commandID === id} ${response?.isNode('users')}`);
    });
    session.readProxyfied();
    const answer = new CTNode('<msc id="3"><users/></msc>');
    session.receiveAnswer(3, answer, 0, TYPE_SEND_SOCKET);
    session.receiveAnswer(3, answer, 0, TYPE_SEND_SOCKET);
    expect(log).toEqual(['callback 0 enter <room/> true true', 'hndReceiveAnswer 0 enter']);
  });

  test('the answer of a plain URL reaches its callback only', () => {
    const session = openSession();
    const handler = session.handlerCreate('/user/');
    const log = record(handler, CNConst.HANDLER_EVENT_RECEIVE_ANSWER);
    handler.urlSend('/tools/mail', 'a=1', (event) => log.push(`${event.error} ${event.context.response}`), 15000);
    expect(connection.urlSend).toHaveBeenCalledWith(session.id, 1, '/tools/mail', 'a=1', 15000);
    session.receiveAnswer(1, 'sent', 0, TYPE_SEND_URL);
    expect(log).toEqual(['0 sent']);
  });

  test('the code of the server reaches the caller unchanged', () => {
    const session = openSession();
    const log = record(session.handlerCreate('/user/'), CNConst.HANDLER_EVENT_RECEIVE_ANSWER);
    const handler = session.handlerCreate('/user/');
    record(handler, CNConst.HANDLER_EVENT_RECEIVE_ANSWER, log);
    handler.httpSend('info');
    session.readProxyfied();
    session.receiveAnswer(3, new CTNode('<error code="12"/>'), 0, TYPE_SEND_HTTP);
    expect(log).toEqual(['hndReceiveAnswer 12 info']);
  });

  test('nothing can be sent before the session starts, nor by a destroyed handler', () => {
    const session = new CNSession(connection);
    const handler = session.handlerCreate('/user/');
    expect([handler.sockSend('a'), handler.httpSend('a'), handler.send('a')]).toEqual([-1, -1, -1]);
    session.connectNew(true, true);
    expect(handler.send('a')).toBeGreaterThan(0);
    handler.destroy();
    expect(handler.send('a')).toBe(-1);
  });
});

describe('commands of the server', () => {
  const message = new CTNode('<csc path="/chat/message"><m/></csc>');

  test('reach every handler of the path, then those without a path', () => {
    const session = openSession();
    const log: string[] = [];
    for (const path of [null, 'chat', '/chat/', '/user/']) {
      const handler = session.handlerCreate(path);
      const note = () => log.push(`${handler.path}`);
      handler.addEventListener(CNConst.HANDLER_EVENT_CMD_RECEIVE, CTEvent.CBind(null, note));
    }
    session.cmdReceive(message);
    session.cmdReceive(new CTNode('<csc path="/chat/"/>'));
    session.cmdReceive(new CTNode('<csc/>'));
    expect(log).toEqual(['/chat/', '/chat/', 'null']);
  });

  test('the last handler takes the place of one that ends', () => {
    const session = openSession();
    const handlers = ['a', 'b', 'c'].map((name) => {
      const handler = session.handlerCreate('/chat/');
      handler.addEventListener(
        CNConst.HANDLER_EVENT_CMD_RECEIVE,
        CTEvent.CBind(null, () => order.push(name)),
      );
      return handler;
    });
    const order: string[] = [];
    handlers[0].destroy();
    session.cmdReceive(message);
    expect(order).toEqual(['c', 'b']);
  });
});

describe('the ping', () => {
  const ping = (value: string) => new CTNode(`<csc path="/lobby/ping"><timer value="${value}"/></csc>`);

  test('is answered with its own value', () => {
    const session = openSession();
    session.cmdReceive(ping('5'));
    expect(session.readProxyfied()?.data).toBe('<ccs id="3" path="/lobby/pong"><timer value="5"/></ccs>');
  });

  test('keeps the session for another minute and a half', () => {
    const session = openSession();
    const log = record(session, CNSession.SESSION_EVENT_ERROR);
    vi.advanceTimersByTime(80000);
    session.cmdReceive(ping('5'));
    vi.advanceTimersByTime(89999);
    expect(log).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(log).toEqual(['EventFatalError 6']);
    vi.advanceTimersByTime(200000);
    expect(log).toHaveLength(1);
  });

  test('is missed at once by who wakes the device after a long sleep, in which timers stand still', () => {
    const session = openSession();
    const log = record(session, CNSession.SESSION_EVENT_ERROR);
    const wakeAfter = (time: number): void => {
      vi.setSystemTime(Date.now() + time);
      document.dispatchEvent(new Event('visibilitychange'));
    };
    wakeAfter(89_000);
    expect(log).toEqual([]);
    wakeAfter(1000);
    wakeAfter(1000);
    expect(log).toEqual(['EventFatalError 6']);
    session.destroy();
  });

  describe('is not waited for', () => {
    const QUESTION = 'path="/lobby/hlist"><room currency="all" type="all"/></ccs>';
    const comeBack = () => document.dispatchEvent(new Event('visibilitychange'));
    /** The server has replied beside the line, or can't. */
    const reply = () => connection.urlSendAsync.mock.lastCall?.[2]();

    test.each([
      ['comes back', comeBack],
      [
        'has sent something and hears nothing',
        (session: CNSession) => {
          session.handlerCreate('/game/').sockSend('turn');
          session.readProxyfied();
          vi.advanceTimersByTime(5000);
        },
      ],
    ])('by who %s: a line that died unheard leaves a question open', (_case, begin) => {
      const session = openSession();
      const log = record(session, CNSession.SESSION_EVENT_ERROR);
      vi.advanceTimersByTime(10);
      begin(session);
      expect(session.readProxyfied()?.data).toContain(QUESTION);
      expect(connection.urlSendAsync.mock.lastCall?.[0]).toContain(connection.url);
      reply();
      vi.advanceTimersByTime(4999);
      expect(log).toEqual([]);
      vi.advanceTimersByTime(1);
      expect(log).toEqual(['EventFatalError 6']);
      session.destroy();
    });

    test('unless the line answers, or the server says nothing beside it either', () => {
      const session = openSession();
      const log = record(session, CNSession.SESSION_EVENT_ERROR);
      vi.advanceTimersByTime(10);
      comeBack();
      vi.advanceTimersByTime(30_000);
      reply();
      vi.advanceTimersByTime(4000);
      session.hear();
      vi.advanceTimersByTime(10);
      comeBack();
      session.hear();
      reply();
      vi.advanceTimersByTime(30_000);
      expect(log).toEqual([]);
      session.destroy();
    });
  });

  test.each([ping('0'), ping(''), new CTNode('<csc path="/lobby/ping"/>')])('without a value does not count', (bad) => {
    const session = openSession();
    const log = record(session, CNSession.SESSION_EVENT_ERROR);
    vi.advanceTimersByTime(80000);
    session.cmdReceive(bad);
    expect(session.readProxyfied()).toBeNull();
    vi.advanceTimersByTime(10000);
    expect(log).toEqual(['EventFatalError 6']);
  });
});

describe('a reset', () => {
  test('ends all handlers but the two of the session, which have forgotten what they asked', () => {
    const session = openSession();
    const handler = session.handlerCreate('/user/');
    const callback = vi.fn();
    session.hendlerLobyy().sockSend('hlist', '', '', callback);
    session.clear();
    expect([handler.isDestroy(), session.hendlerLobyy().available]).toEqual([true, true]);
    expect([session.state, session.session]).toEqual([CNSession.STATE_NONE, CNSession.SESSION_DEFAULT]);
    session.connectNew(true, true);
    for (let id = 1; id < 9; id++) session.hendlerLobyy().receiveAnswer(id, new CTNode('<msc/>'));
    expect(callback).not.toHaveBeenCalled();
  });

  test('by a listener of the games leaves no ready session and no clock behind', () => {
    const session = createSession();
    const log = record(session, CNConst.SESSION_EVENT_CREATE);
    session.hendlerLobyy().addEventListener(
      CNConst.HANDLER_EVENT_CMD_RECEIVE,
      CTEvent.CBind(null, () => session.clear()),
    );
    session.readProxyfied();
    session.receiveAnswer(2, new CTNode('<mpc id="2"><ok><hands/></ok></mpc>'), 0, TYPE_SEND_SOCKET);
    expect([session.state, log, vi.getTimerCount()]).toEqual([CNSession.STATE_NONE, [], 0]);
  });

  test('by who hears that the session is ready leaves no clock behind', () => {
    const session = createSession();
    session.addEventListener(
      CNConst.SESSION_EVENT_CREATE,
      CTEvent.CBind(null, () => session.clear()),
    );
    session.readProxyfied();
    session.receiveAnswer(2, new CTNode('<mpc id="2"/>'), 0, TYPE_SEND_SOCKET);
    expect([session.state, vi.getTimerCount()]).toEqual([CNSession.STATE_NONE, 0]);
  });
});

test('a destroyed session ends all its handlers and makes only dead ones', () => {
  const session = openSession();
  const handlers = [session.hendlerLobyy(), session.handlerCreate('/user/')];
  let late: CNHandler | null = null;
  const replace = () => {
    late = session.handlerCreate('/user/');
  };
  handlers[1].addEventListener(CNConst.HANDLER_EVENT_DESTROY, CTEvent.CBind(null, replace));
  session.destroy();
  expect(handlers.map((handler) => handler.isDestroy())).toEqual([true, true]);
  expect(late).toMatchObject({ available: false });
  expect(vi.getTimerCount()).toBe(0);
});

test('no text form shows the key', () => {
  const session = openSession();
  session.onSessionClose();
  const pack = session.readProxyfied();
  expect(pack?.data).toBe(`<session sid="A1b2C3d4" key="${KEY}" hsh="abcdefgh"/>`);
  expect(`${session}${pack}`).not.toContain(KEY);
});
