import type { CTBaseGame } from '../../games/sdk/CTBaseGame';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTLoadGame } from '../../overall/struct/games/CTLoadGame';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTTableStay } from './CTTableStay';
import type { IStayHost } from './IStayHost';
import { getGameId, type TTableEntry } from './TTableEntry';
import { tellLeave } from './tellLeave';

/** The one road to a table: loads the game, asks for the place and hands over to the stay. */
export class CTTableEntries extends CTObject {
  static readonly STATE_RUN_OK = 0;
  /** A game is loading or a place is asked for; whatever else is pressed counts for nothing. */
  static readonly STATE_RUN_LOAD = 1;
  // Failures of the client's own: the game has no name, its files did not come, they make no game.
  static readonly ERROR_NO_NAME = -10;
  static readonly ERROR_NO_FILES = -11;
  static readonly ERROR_NO_GAME = -12;
  /** Nor did they at the attempt before. */
  static readonly ERROR_NO_FILES_AGAIN = -13;

  private m_state: number = CTTableEntries.STATE_RUN_OK;
  /** Number of the newest attempt; what older ones bring is too late. */
  private m_token = 0;

  constructor(
    private readonly m_host: IStayHost,
    private readonly m_stay: CTTableStay,
  ) {
    super();
    this.listenTo(m_stay, CTTableStay.EVENT_LEAVE, this.cancel);
  }

  override onDestroy(): void {
    this.m_token++;
    super.onDestroy();
  }

  isLoad(): boolean {
    return this.m_state === CTTableEntries.STATE_RUN_LOAD;
  }

  /** False when another attempt is under way. */
  enter(entry: TTableEntry): boolean {
    if (this.isLoad()) return false;
    this.m_state = CTTableEntries.STATE_RUN_LOAD;
    const token = ++this.m_token;
    this.m_host.setWait(true);
    const onLoad = (event: CTEvent): void => {
      if (token === this.m_token) this.onLoad(entry, token, event.error);
    };
    const { cacheGames } = this.m_host.m_view.lobby();
    if (!cacheGames.loadGame(getGameId(entry), CTEvent.CBind(this, onLoad)))
      this.fail(entry, CTTableEntries.ERROR_NO_NAME);
    return true;
  }

  /** Gives up the attempt under way; a place that it still gets is given back. */
  cancel(): void {
    this.m_token++;
    this.finish();
  }

  /** The server has placed the player: that goes before an attempt under way and before the table they are at. */
  force(entry: TTableEntry): void {
    this.cancel();
    this.m_stay.drop();
    this.enter(entry);
  }

  private onLoad(entry: TTableEntry, token: number, error: number): void {
    const game = error ? null : this.m_host.m_view.lobby().cacheGames.getGame(getGameId(entry))?.newGame();
    if (!game) this.fail(entry, getLoadError(error));
    else if (entry.m_request) this.ask(entry, token, game);
    else this.start(entry, game, entry.m_table, entry.m_node ?? null);
  }

  private ask(entry: TTableEntry, token: number, game: CTBaseGame): void {
    const { method, node } = entry.m_request as NonNullable<TTableEntry['m_request']>;
    const onEnd = (error: number, answer: CTNode | null): void => {
      const table = answer && childNode(answer, 'table');
      if (token !== this.m_token) {
        if (!error) this.giveBack(entry, answer);
      } else if (error || !table) this.fail(entry, error);
      else this.start(entry, game, readInt(table, 'id'), table);
    };
    this.m_host.m_requests.send(method, node, onEnd, { onLate: (answer) => this.giveBack(entry, answer) });
  }

  /**
   * The place came when nobody wanted it any more. A tournament may have seated the player at that very table since,
   * and leaving it would lose the match.
   */
  private giveBack(entry: TTableEntry, answer: CTNode | null): void {
    const table = answer && childNode(answer, 'table');
    const id = table ? readInt(table, 'id') : 0;
    if (id > 0 && !entry.m_turnir) tellLeave(this.m_host, entry, id);
  }

  private start(entry: TTableEntry, game: CTBaseGame, table: number, answer: CTNode | null): void {
    this.finish();
    this.m_stay.start(entry, game, table, answer);
  }

  private fail(entry: TTableEntry, error: number): void {
    this.finish();
    this.m_host.onFail(entry, error);
  }

  private finish(): void {
    this.m_state = CTTableEntries.STATE_RUN_OK;
    this.m_host.setWait(false);
  }
}

/** What a load that gave no game means to the hosts. */
function getLoadError(error: number): number {
  if (!error) return CTTableEntries.ERROR_NO_GAME;
  return error === CTLoadGame.ERROR_AGAIN ? CTTableEntries.ERROR_NO_FILES_AGAIN : CTTableEntries.ERROR_NO_FILES;
}
