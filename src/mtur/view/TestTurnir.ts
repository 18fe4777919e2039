import { vi } from 'vitest';
import type { TestLobby } from '../../base/TestLobby';
import { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CTNode } from '../../overall/object/CTNode';
import { CTLocationTurnir } from '../../overall/struct/CTLocationTurnir';
import { CTTurnir } from '../CTTurnir';
import { CVNavigatorTurnir } from './CVNavigatorTurnir';

type TAttributes = Record<string, string | number>;

/** Players, watchers and two columns of tables take a frame each. */
const LISTS = 4;
const STYLE = '.vmcl_tur_user, .vmcl_tr { height: 40px; overflow: hidden } svg, img { width: 8px; height: 8px }';

export function xml(name: string, attributes: TAttributes = {}, content = ''): string {
  const pairs = Object.entries(attributes).map(([key, value]) => ` ${key}="${value}"`);
  return `<${name}${pairs.join('')}>${content}</${name}>`;
}

export const user = (uid: number, more: TAttributes = {}): string =>
  xml('user', { uid, nick: `p${uid}`, status: 'ordinary', icon: 1, ...more });

/** A table for two. */
export const table = (id: number, players: string, num: number, step: number): string =>
  xml('table', { id, vars: `2;${players};;;;;${num};${step};0;1;30;300` });

function describeTurnir(more: TAttributes): string {
  const terms = { id: 12, name: 'durak_podkidnoyturs', min: 4, max: 4, bet: 'any:100', wins: '1:proc:60;2:coins:50' };
  return xml('tur', { ...terms, stid: 5, ...more }, '<namelang><ru>Vecher</ru><en>Evening</en></namelang>');
}

/** For tests: the view of a tournament in the real lobby, while the test plays the server and the list around it. */
export class TestTurnir {
  readonly view = new CVNavigatorTurnir();
  readonly location = new CTLocationTurnir();
  readonly list = {
    onClickInfo: vi.fn(),
    showNoMany: vi.fn(),
    showNoStatus: vi.fn(),
    showNoUpMaxPl: vi.fn(),
    showErrorMes: vi.fn(),
    showConvention: vi.fn(),
    sendGameEvents: vi.fn((event: CTEvent<(() => string) | null>) => this.club.view.onSelectTurnirs(event)),
    layerModal: () => this.m_modal,
  };
  tur = new CTTurnir();
  private readonly m_root = document.body.appendChild(document.createElement('div'));
  private readonly m_modal = new CEDialogs(document.body.appendChild(document.createElement('div')));

  /** The player has that id and 500 coins. No game is ever loaded. */
  constructor(
    readonly club: TestLobby,
    uid = 5,
  ) {
    const { account } = this.club;
    account.user.doLogin('anna', 'secret', '1');
    account.answer('author', `<ok><user id="${uid}" limit="1"/></ok>`);
    Object.assign(account.user, { m_status: 'ordinary', m_balanceVirt: 500 });
    document.body.append(Object.assign(document.createElement('style'), { textContent: STYLE }));
    this.view.init(this.m_root, this.list, this.club.view);
    vi.spyOn(this.club.lobby.cacheGames, 'loadGame').mockReturnValue(true);
  }

  destroy(): void {
    this.view.destroy();
    this.club.destroy();
  }

  enter(terms: TAttributes, users: readonly string[], more = ''): void {
    this.open(`<ok>${describeTurnir(terms)}<plrs bets="70">${users.join('')}</plrs>${more}</ok>`);
  }

  open(snapshot: string): void {
    this.tur = new CTTurnir();
    this.view.setInTurnir(this.tur, new CTNode(snapshot), this.location);
  }

  /** As the list does with a broadcast. */
  update(terms: TAttributes, then: () => void = () => undefined): void {
    this.tur.setCopyParse(CTTurnir.parseTurnir(new CTNode(describeTurnir(terms))));
    then();
    this.view.updateStateTurnir();
  }

  push(method: string, content = ''): void {
    this.club.account.push(`/${this.tur.m_hand}/${this.tur.m_id}/${method}`, content);
  }

  answer(method: string, content = '', error = 0): void {
    this.club.account.answer(method, `<ok>${content}</ok>`, error);
  }

  /** The requests of that method that wait for an answer. */
  sent(method: string): string[] {
    return this.club.account.sent
      .filter(({ path }) => path === `/turnirs/${method}`)
      .map(({ request }) => `${request}`);
  }

  find(selector: string): HTMLElement {
    return this.m_root.querySelector(selector) as HTMLElement;
  }

  text(selector: string): string {
    return this.find(selector).textContent;
  }

  /** The rows of a list once they are drawn. */
  async rows(selector: string): Promise<HTMLElement[]> {
    let quiet = 0;
    const observer = new MutationObserver(() => {
      quiet = 0;
    });
    observer.observe(this.m_root, { childList: true, subtree: true });
    while (quiet++ <= LISTS) await new Promise(requestAnimationFrame);
    observer.disconnect();
    return [...this.m_root.querySelectorAll<HTMLElement>(selector)];
  }

  /** Each as "nick cells…", with "x" for one who is out and "!" for an awaited opponent. */
  async players(...cells: string[]): Promise<string[]> {
    return (await this.rows('.vmcl_tur_user')).map((row) =>
      join([
        ...['eo_nick', ...cells].map((name) => row.querySelector(`.${name}`)?.textContent),
        row.matches('.cl_pl_finish') && 'x',
        isShown(row.querySelector('.eo_left_wait')) && '!',
      ]),
    );
  }

  /** Each as "column number seats", with "!" for the table of an awaited opponent. */
  async tables(): Promise<string[]> {
    return (await this.rows('.vmcl_tr:not(:has(.cl_disable))')).map((row) =>
      join([
        row.closest('.eo_tab_rows') ? 'now' : 'next',
        row.querySelector('.eo_num')?.textContent,
        row.querySelector('.eo_places')?.ariaLabel,
        isShown(row.querySelector('.eo_wait')) && '!',
      ]),
    );
  }

  async watchers(): Promise<string[]> {
    return (await this.rows('.eo_tur_list_views .eo_nick')).map((nick) => nick.textContent);
  }

  /** Those that show; a disabled one in brackets. */
  buttons(): string {
    const shown = [...this.find('.eo_tur_control').querySelectorAll('button')].filter(isShown);
    return shown.map(({ classList: [name], disabled }) => (disabled ? `(${name.slice(7)})` : name.slice(7))).join(' ');
  }

  /** The texts of the windows over the tab. */
  windows(): string[] {
    return [...this.m_modal.getLayer().querySelectorAll('.vm_eo_text_view')].map((text) => text.textContent);
  }
}

export function isShown(element: HTMLElement | null): boolean {
  return element?.style.display !== 'none';
}

function join(parts: unknown[]): string {
  return parts.filter(Boolean).join(' ');
}
