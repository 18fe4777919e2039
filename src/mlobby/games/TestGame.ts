import type { CBase } from '../../base/CBase';
import type { CTBaseDataLoad } from '../../base/CTBaseDataLoad';
import type { TResourceListener } from '../../base/TResource';
import { CTBaseGame } from '../../games/sdk/CTBaseGame';
import { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import type { TGameFactory } from '../../overall/struct/games/CTLoadGame';
import { childNode } from '../../overall/struct/requestNode';

export const GAME_PAGE = `<div id="vm_game_container"><b>The table</b></div>
  <div id="vm_game_html_temlates"><i id="part">a part</i></div>
  <ul id="vm_svg_libs_list"><li>sketch/games/dev/dev.svg</li></ul>
  <ul id="vm_svg_sound_list"><li data-sid="move">/sounds/lib_fishka_step.mp3</li><li data-sid="move">/other.mp3</li></ul>`;
export const GAME_TEXTS = '<texts><text id="hello"><ru>Привет</ru><en>Hello</en></text></texts>';
/** What `serveGames` gives out for a game that is complete. */
export const GAME_FILES: Readonly<Record<string, string>> = {
  '.html': GAME_PAGE,
  '_l.xml': GAME_TEXTS,
  '.svg': '<svg id="dev_drawings" xmlns="http://www.w3.org/2000/svg"/>',
};

/** For tests: the smallest game that can be hosted. It shows its table with the first answer and keeps no rules. */
export class TestGame extends CTBaseGame {
  /** Whether the player may leave without a question. */
  isFree = true;
  /** What leaving costs. */
  warning = '';
  /** What it tells a player who has lost the seat. */
  farewell = '';
  readonly heard: string[] = [];
  private m_convention: CTConventionData | null = null;

  constructor(id: string) {
    super();
    this.m_name = id;
  }

  override runGame(_method: string, node: CTNode): void {
    const table = childNode(node, 'table');
    this.m_convention = new CTConventionData();
    if (table) this.m_convention.parseTable(table);
    this.m_window.append(this.m_sketch);
    this.m_stat = CTBaseGame.STATE_GAME_IN;
  }

  override isExit(): boolean {
    return this.isFree;
  }

  override getExitWarning(): string {
    return this.warning;
  }

  override getFarewell(): string {
    return this.farewell;
  }

  override getConvention(): CTConventionData | null {
    return this.m_convention;
  }

  override onReceiveServer(event: CTEvent<never>): void {
    this.heard.push((event.context as { method: string }).method);
  }

  override CloseGame(): void {
    super.CloseGame();
    this.heard.push('close');
  }
}

/** Makes test games in place of the real ones, and remembers them. */
export class TestGameFactory implements TGameFactory {
  readonly games: TestGame[] = [];
  /** Ids whose code was fetched. */
  readonly loaded: string[] = [];

  async loadCode(id: string): Promise<boolean> {
    this.loaded.push(id);
    return id !== 'unknown';
  }

  creatNewGame(id: string): CTBaseGame | null {
    const game = new TestGame(id);
    this.games.push(game);
    return game;
  }
}

/** Answers requests for files under "sketch/games/" by their ending; null: there is no such file. Gives what was asked for. */
export function serveGames(core: CBase, files: Record<string, string | null>): string[] {
  const asked: string[] = [];
  const create = core.resourceCreate.bind(core);
  const load = core.resourceLoad.bind(core);
  const games = new Map<number, string>();
  core.resourceCreate = (path, type = null) => {
    const id = create(path, type);
    if (path.includes('sketch/games/')) games.set(id, path);
    return id;
  };
  core.resourceLoad = (id: number, listener: TResourceListener | null = null): boolean => {
    const path = games.get(id);
    if (!path) return load(id, listener);
    asked.push(path.replace(/^.*\//, ''));
    const text = Object.entries(files).find(([ending]) => path.replace(/\?.*/, '').endsWith(ending))?.[1] ?? null;
    const event = new CTEvent(core.EVENT_RESOURCE_LOAD, text === null ? 2 : 0, { data: text } as CTBaseDataLoad);
    setTimeout(() => listener?.(event));
    return true;
  };
  return asked;
}
