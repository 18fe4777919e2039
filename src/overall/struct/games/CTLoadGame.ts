import type { CBase } from '../../../base/CBase';
import { CTBaseConst } from '../../../base/CTBaseConst';
import type { CTBaseGame } from '../../../games/sdk/CTBaseGame';
import { CTEvent, type TListener } from '../../events/CTEvent';
import { CELanguageConst } from '../../language/CELanguageConst';
import type { TextTable } from '../../language/TextTable';
import { CTNode } from '../../object/CTNode';
import { CTSoundConst } from '../../sound/CTSoundConst';
import { readGamePage, type TGamePage } from './readGamePage';

/** The list of games; it comes with the first game that is played. */
export interface TGameFactory {
  /** Fetches the code of a game. */
  loadCode(id: string): Promise<boolean>;
  creatNewGame(id: string): CTBaseGame | null;
}

const fetchFactory = async (): Promise<TGameFactory> => (await import('../../../games/sdk/CTNewGame')).CTNewGame;

/** Everything that a game needs from the web server: code, page, texts, drawings and sounds. Fetched once a visit. */
export class CTLoadGame {
  static readonly STATE_NONE = 0;
  static readonly STATE_LOAD = 1;
  static readonly STATE_OK = 2;
  static readonly STATE_ERROR = 3;

  static readonly ERROR_PAGE = 1;
  static readonly ERROR_TEXTS = 2;
  static readonly ERROR_DRAWINGS = 3;
  static readonly ERROR_CODE = 4;
  /** Something is missing again: the load before has failed, too. */
  static readonly ERROR_AGAIN = 5;

  private m_state: number = CTLoadGame.STATE_NONE;
  private m_waiters: TListener[] = [];
  private m_factory: TGameFactory | null = null;
  private m_page: TGamePage | null = null;
  private m_texts: TextTable | null = null;
  /** Sound id → sound, shared by all modules of the game. */
  private readonly m_sounds = new Map<string, HTMLAudioElement>();
  /** Tables that show the game's drawings. */
  private m_uses = 0;

  constructor(
    readonly id: string,
    private readonly m_core: CBase,
    private readonly m_fetch_factory = fetchFactory,
  ) {}

  get state(): number {
    return this.m_state;
  }

  isLoad(): boolean {
    return this.m_state === CTLoadGame.STATE_OK;
  }

  /** Joins a load under way; after a failure it starts anew. The waiter is called once, later than this returns. */
  load(waiter: TListener): void {
    this.m_waiters.push(waiter);
    if (this.isLoad()) CTBaseConst.addFunRunQueryFreeCursor(() => this.answer(0), null);
    if (this.isLoad() || this.m_state === CTLoadGame.STATE_LOAD) return;
    const isAgain = this.m_state === CTLoadGame.STATE_ERROR;
    this.m_state = CTLoadGame.STATE_LOAD;
    void this.loadAll().then((error) => this.finish(error, isAgain));
  }

  /** A module for one stay at a table; none when the game is not loaded or can't start. */
  newGame(): CTBaseGame | null {
    const game = this.isLoad() && this.m_page && this.m_texts ? this.m_factory?.creatNewGame(this.id) : null;
    if (!game || !this.m_page || !this.m_texts) return null;
    const sketch = this.m_page.m_sketch.cloneNode(true) as Element;
    const templates = (this.m_page.m_templates?.cloneNode(true) as Element | undefined) ?? null;
    return game.init(sketch, this.m_texts, templates, this.m_sounds) ? game : null;
  }

  /** A table shows the game: its drawings lie on the page until the last table has gone. */
  addUse(): void {
    if (this.m_uses++ === 0) for (const path of this.m_page?.m_libs ?? []) this.m_core.addUseLib(path, this);
  }

  delUse(): void {
    if (this.m_uses > 0 && --this.m_uses === 0) {
      for (const path of this.m_page?.m_libs ?? []) this.m_core.delUseLib(path, this);
    }
  }

  /** Gives 0 or the error. The code comes while the files do. */
  private async loadAll(): Promise<number> {
    const code = this.loadCode();
    const page = readGamePage(await this.loadFile('.html'));
    if (!page) return this.fail(CTLoadGame.ERROR_PAGE, '.html');
    const text = await this.loadFile('_l.xml');
    const texts = new CTNode(text);
    if (!text || !texts.isInit()) return this.fail(CTLoadGame.ERROR_TEXTS, '_l.xml');
    for (const path of page.m_libs) if (!(await this.loadLib(path))) return CTLoadGame.ERROR_DRAWINGS;
    if (!(await code)) return CTLoadGame.ERROR_CODE;
    this.m_page = page;
    this.m_texts = new Map();
    CELanguageConst.parsingLanguage(texts, this.m_texts);
    for (const [id, path] of page.m_sounds) {
      const sound = CTSoundConst.getNewAudio(path);
      if (sound) this.m_sounds.set(id, sound);
    }
    return 0;
  }

  private finish(error: number, isAgain: boolean): void {
    if (error) CTBaseConst.logDEB(`CTLoadGame ${this.id}`, `error ${error}`)();
    this.m_state = error ? CTLoadGame.STATE_ERROR : CTLoadGame.STATE_OK;
    this.answer(error && isAgain ? CTLoadGame.ERROR_AGAIN : error);
  }

  private answer(error: number): void {
    const event = new CTEvent(CTEvent.EVENT_LOAD, error, this.id, null, this);
    for (const waiter of this.m_waiters.splice(0)) CTEvent.CBind_apply(waiter, event);
  }

  private async loadCode(): Promise<boolean> {
    try {
      this.m_factory = await this.m_fetch_factory();
      return await this.m_factory.loadCode(this.id);
    } catch (error) {
      CTBaseConst.logDEB(`CTLoadGame ${this.id}`, String(error))();
      return false;
    }
  }

  private getPath(ending: string): string {
    return this.m_core.pathGet(`sketch/games/${this.id}/${this.id}${ending}`);
  }

  private loadFile(ending: string): Promise<string | null> {
    const resource = this.m_core.resourceCreate(this.getPath(ending));
    return new Promise((resolve) => {
      this.m_core.resourceLoad(resource, (event) => {
        if (event.type === this.m_core.EVENT_RESOURCE_LOAD) resolve(event.error ? null : event.context.data);
      });
    });
  }

  /** A file that makes no sense is fetched anew by the next attempt. */
  private fail(error: number, ending: string): number {
    this.m_core.resourceRemov(this.getPath(ending));
    return error;
  }

  private loadLib(path: string): Promise<boolean> {
    return new Promise((resolve) => {
      const listener = CTEvent.CBind(null, (event: CTEvent) => resolve(event.error === 0));
      if (!this.m_core.loadSvgLib(path, listener)) resolve(false);
    });
  }
}
