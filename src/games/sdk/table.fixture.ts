import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { TextTable } from '../../overall/language/TextTable';
import { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CTNode } from '../../overall/object/CTNode';
import type { CTControlGame } from '../../overall/struct/games/CTControlGame';
import { CEPlaceGame } from './CEPlaceGame';
import { CETableGame } from './CETableGame';
import { CTBaseGame } from './CTBaseGame';
import { CTPlaceGame } from './CTPlaceGame';
import { CTTableGame } from './CTTableGame';
import { gamePage } from './gamePage.fixture';

const [texts, templates] = await Promise.all(
  ['/config/lang/language.xml', '/sketch/lobby.html'].map(async (path) => (await fetch(path)).text()),
);
const lobby = new DOMParser().parseFromString(templates, 'text/html');

class TestView extends CETableGame {
  override getNameView(count: number): string {
    return `vm_cl_lib_game_table_${count}`;
  }
}

/** A game without rules of its own. */
export class TestGame extends CTBaseGame {
  override newTableT(): CTTableGame {
    return new CTTableGame(this);
  }
  override newTableE(): CETableGame {
    return new TestView(this);
  }
  override newPlaceT(id: number, table: CTTableGame): CTPlaceGame {
    return new CTPlaceGame(id, table);
  }
  override newPlaceE(pos: number, table_v: CETableGame): CEPlaceGame {
    return new CEPlaceGame(pos, table_v);
  }
}

/** Stands in for the host and keeps what the game tells it. */
export class TestHost {
  sent: string[] = [];
  events: unknown[] = [];
  online = true;
  coins = 1000;
  /** Of the last request. */
  id = 0;

  constructor(
    private readonly m_uid: number,
    readonly m_rating = true,
  ) {}
  sendToServer(method: string, node: CTNode | null): number {
    this.sent.push(`${method} ${node ?? ''}`.trim());
    return this.online ? ++this.id : -1;
  }
  getUID = (): number => this.m_uid;
  isLogin = (): boolean => this.m_uid > 0;
  isRatingRoom = (): boolean => this.m_rating;
  canPay = (bet: number): boolean => this.coins >= bet;
  getUrlAvatar = (icon: string): string => `/img/svg/avatars/avatar_${icon}.svg`;
  getHtmlTemlate = (id: string): Element | null => {
    const copy = lobby.getElementById(id)?.cloneNode(true);
    return copy instanceof HTMLElement ? Object.assign(document.adoptNode(copy), { id: '' }) : null;
  };
  getNameGame = (): string => 'Some game';
  getSharedGame = (): null => null;
  saveSharedGame = (data: object): unknown => this.events.push(data);
  getIsPostGame = (): null => null;
  exitIsGame = (isLate = false): unknown => this.events.push(isLate ? 'late exit' : 'exit');
  sendBeginAuthor = (): unknown => this.events.push('author');
  sendEndGame = (): unknown => this.events.push('end');
  sendGameEvents = (flags: number): unknown => this.events.push(flags);
  sendGameEventsStr = (...event: unknown[]): unknown => this.events.push(event);
}

export interface TTestTable {
  /** The own player; 0 is a guest. */
  uid?: number;
  places?: number;
  /** The seats of the players, from 1. */
  seats?: Record<number, number | number[]>;
  state?: string;
  turnir?: boolean;
  game?: CTBaseGame;
  /** The page and the texts of a game of its own. */
  page?: Document;
  texts?: TextTable;
  /** Attributes of the `table` node. */
  table?: string;
  /** The table's conditions beside seats, stake and clocks. */
  convention?: Record<string, string | number>;
  /** The game's own attributes of the `game` node, and its own nodes in there. */
  gameAttrs?: string;
  gameNodes?: string;
  /** The game's own nodes in the seats, by the seat's number. */
  seatNodes?: Record<number, string>;
}

const TIMER = '<timer turntime="30" gametime="600"/>';

/** Fetches the page and the texts of a game as the site serves them. Each call of the result gives a fresh page. */
export async function loadGame(id: string): Promise<() => Required<Pick<TTestTable, 'page' | 'texts'>>> {
  const [page, words] = await Promise.all(
    ['.html', '_l.xml'].map(async (ending) => (await fetch(`/sketch/games/${id}/${id}${ending}`)).text()),
  );
  return () => {
    const own: TextTable = new Map();
    CELanguageConst.parsingLanguage(new CTNode(words), own);
    return { page: new DOMParser().parseFromString(page, 'text/html'), texts: own };
  };
}

/** A player at the seat with these numbers; `inner` stands in each seat. */
export function user(
  uid: number,
  seats: number | number[] = [],
  inner: string | ((seat: number) => string) = TIMER,
): string {
  const places = [seats]
    .flat()
    .map((id) => `<place id="${id}">${typeof inner === 'string' ? inner : inner(id)}</place>`);
  return `<user uid="${uid}" nick="N${uid}" icon="${uid % 8}" status="club" things="">${places.join('')}</user>`;
}

/** The whole state of a table, as in its first answer. */
export function context(options: TTestTable = {}): string {
  const { places = 2, seats = { 1: 1, 2: 2 }, state = 'wait', table = '', gameAttrs = '', gameNodes = '' } = options;
  const inner = (seat: number): string => TIMER + (options.seatNodes?.[seat] ?? '');
  const users = Object.entries(seats).map(([uid, places]) => user(Number(uid), places, inner));
  const params = Object.entries({ team: 0, ...options.convention }).map(
    ([id, v]) => `<param id="${id}" value="${v}"/>`,
  );
  const times = `places="${places}" bet="100" turntime="30" gametime="600"`;
  return `<msc><game state="${state}" ${gameAttrs}><convention>${params.join('')}</convention>${gameNodes}</game>
    <table ${times} ${table}><users>${users.join('')}</users><watchers/><params ${times}/></table></msc>`;
}

function event(method: string, xml: string, error = 0, id = 0): CTEvent<CNCommandPack> {
  return new CTEvent('', error, new CNCommandPack(method, null, new CTNode(xml), 1, 1, 1, id));
}

let last: CTBaseGame | null = null;

/** Ends the test's table. */
export function closeTable(): void {
  last?.CloseGame();
  last = null;
  document.body.replaceChildren();
}

const linesOf = (role: string): string[] =>
  [...document.querySelectorAll(`.vmcl_table_words [role=${role}] p`)].map((line) => line.textContent).filter(Boolean);

/** Presses what the selector finds. */
export function press(selector: string): void {
  const element = document.querySelector(selector);
  if (!element) throw new Error(`Nothing to press: ${selector}`);
  element.dispatchEvent(new MouseEvent('click', { bubbles: true }));
}

/** A table on the page, built by its first answer. */
export function openTable(options: TTestTable = {}) {
  const { uid = 1, turnir = false, game = new TestGame(), page = gamePage(), texts: own = new Map() } = options;
  CTEvent.FSET_TRY_CATCH = false;
  CTBaseConst.MOBILE = false;
  CTEvent.initMOUSE_CLICK(false);
  CELanguageConst.parsingLanguage(new CTNode(texts));
  CELanguageConst.setCurLanguage('en');
  last = game;
  const host = new TestHost(uid);
  game.init(page.getElementById('vm_game_container') as Element, own, page.getElementById('vm_game_html_temlates'));
  document.body.replaceChildren(game.getWindow());
  game.run(host as unknown as CTControlGame, false, false, null, turnir);
  game.onAnswerServer(event('gready', context(options)));
  host.sent = [];
  host.events = [];
  const table = game.m_table as CTTableGame;
  return {
    game,
    host,
    table,
    view: table?.getTableV(),
    /** What the server says by itself. */
    cmd: (method: string, xml = ''): void => game.onReceiveServer(event(method, `<csc>${xml}</csc>`)),
    /** The server's answer to the request with this id. */
    answer: (method: string, xml = '', id = 0): void => game.onAnswerServer(event(method, `<msc>${xml}</msc>`, 0, id)),
    /** A whole state, as after a reload. */
    reload: (now: TTestTable): void => game.onAnswerServer(event('gready', context({ ...options, ...now }))),
    /** The server refuses the last turn. */
    refuse: (): void => game.onAnswerServer(event('tn_make', '<msc><error id="7"/></msc>', 0, host.id)),
    /** Brings all that moves to its end. */
    land: (): void => table.getTableV().stopAnimQueue(),
    /** What those who listen can read of the table, and what they have heard. */
    read: (): string[] => linesOf('group'),
    heard: (): string[] => linesOf('log'),
    text: (className: string): string =>
      document.querySelector(`.${className}`)?.textContent?.replace(/\s+/g, ' ').trim() ?? '',
  };
}
