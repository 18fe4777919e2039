import type { CBase } from '../../../base/CBase';
import { CTEvent, type TListener } from '../../events/CTEvent';
import { CTLoadGame, type TGameFactory } from './CTLoadGame';

/** The games whose files this visit has fetched. The lobby's controller owns the only one. */
export class CTCacheGames {
  private readonly m_games = new Map<string, CTLoadGame>();

  constructor(
    private readonly m_lobby: { readonly core: CBase },
    /** Makes the games' modules; fetched with the first game. */
    private readonly m_factory?: () => Promise<TGameFactory>,
  ) {}

  /** The callback gets an event whose error is 0 when the game is there, never before this returns. */
  loadGame(id: string, callback: TListener | null = null): boolean {
    if (!id) return false;
    let game = this.m_games.get(id);
    if (!game) {
      game = new CTLoadGame(id, this.m_lobby.core, this.m_factory);
      this.m_games.set(id, game);
    }
    game.load(callback ?? CTEvent.CBind(null, () => undefined));
    return true;
  }

  /** A game that is loaded. */
  getGame(id: string): CTLoadGame | null {
    const game = this.m_games.get(id);
    return game?.isLoad() ? game : null;
  }
}
