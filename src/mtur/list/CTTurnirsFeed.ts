import type { CTEvent } from '../../overall/events/CTEvent';
import type { CNCommandPack } from '../../overall/network/CNCommandPack';
import { CNConst } from '../../overall/network/CNConst';
import { CNHandler } from '../../overall/network/CNHandler';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { childNode, readInt, requestNode } from '../../overall/struct/requestNode';
import { CTTurnir } from '../CTTurnir';
import { CTTurnirsStore } from './CTTurnirsStore';
import type { CVTurnirs } from './CVTurnirs';
import { CVTurnirsConst as Const } from './CVTurnirsConst';

type TStep = 'startTurnirTote' | 'startTurnir' | 'endTurnir' | 'closeTurnir';

/** The broadcasts, and what each means to the view of that tournament beside its new state. */
const BROADCASTS = new Map<string, TStep | null>([
  [CNConst.METHOD_TURNIR_START, null],
  [CNConst.METHOD_TURNIR_WAITPL, null],
  [CNConst.METHOD_TURNIR_WAITCH, null],
  [CNConst.METHOD_TURNIR_RUNTOTE, 'startTurnirTote'],
  [CNConst.METHOD_TURNIR_RUNTUR, 'startTurnir'],
  [CNConst.METHOD_TURNIR_END, 'endTurnir'],
  [CNConst.METHOD_TURNIR_CLOSE, 'closeTurnir'],
]);

/** Keeps the records of the list up to date, also while the player is inside a tournament. The list owns it. */
export class CTTurnirsFeed extends CTObject {
  readonly m_store = new CTTurnirsStore();
  /** How the last question for the list has ended; null: it has not. */
  m_list_error: number | null = null;
  private m_history_failed = false;

  private readonly m_commands = new Map<string, (command: CTNode) => void>([
    [Const.METHOD_TUR_UPD_TURNIR, (command) => this.onUpdate(command.getNodes('tur'))],
    [Const.METHOD_TUR_UPDS_TURS, (command) => this.onUpdate(command.getNodes('turs.tur'))],
    [Const.METHOD_TUR_DEL_TURNIR, (command) => this.onDelete(readId(command))],
    [Const.METHOD_TUR_DROP_TUR, (command) => this.m_list.m_way.onDrop(readId(command))],
  ]);

  constructor(
    private readonly m_list: CVTurnirs,
    private readonly m_handler_broadcast: CNHandler,
  ) {
    super();
    this.listenTo(m_list.m_requests.m_handler, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onReceiveTurnirs);
    this.listenTo(m_handler_broadcast, CNConst.HANDLER_EVENT_CMD_RECEIVE, this.onReceiveBroadcast);
  }

  override onDestroy(): void {
    this.m_handler_broadcast.destroy();
    super.onDestroy();
  }

  /** The player comes to the list. */
  inLobbyTurnirs(): void {
    this.askList(Const.METHOD_TUR_LOBBY_ENTER, 'in');
  }

  /** The list alone: the player stays where the server has them. */
  listLobbyTurnirs(): void {
    this.askList(Const.METHOD_TUR_LOBBY_LIST, 'list');
  }

  historyTurnirs(): void {
    this.m_history_failed = false;
    const onEnd = (error: number, answer: CTNode | null): void => {
      this.m_history_failed = error !== 0;
      for (const tur of readList(error, answer)) this.m_store.mergeHistory(tur);
      this.m_list.setUpdateViewTurnirs();
    };
    const options = { kind: CNHandler.TYPE_SEND_HTTP, onLate: (answer: CTNode | null) => onEnd(0, answer) };
    this.m_list.m_requests.send(Const.METHOD_TURNIR_HISTORY, requestNode('thist'), onEnd, options);
  }

  /** Asks once more for what did not come. */
  askAgain(): void {
    if (this.m_list_error && this.m_list.m_way.isOnList()) this.inLobbyTurnirs();
    else if (this.m_list_error) this.listLobbyTurnirs();
    if (this.m_history_failed) this.historyTurnirs();
  }

  private askList(method: string, name: string): void {
    this.m_list_error = null;
    const onEnd = (error: number, answer: CTNode | null): void => {
      this.m_list_error = error;
      for (const tur of readList(error, answer)) this.m_store.mergeListed(tur);
      this.m_list.m_way.onListAnswer();
      this.m_list.setUpdateViewTurnirs();
    };
    this.m_list.m_requests.send(method, requestNode(name), onEnd, { onLate: (answer) => onEnd(0, answer) });
  }

  private onReceiveTurnirs({ error, context: { method, response } }: CTEvent<CNCommandPack>): void {
    if (!error && response) this.m_commands.get(method)?.(response);
  }

  private onUpdate(nodes: CTNode[] | null): void {
    const changed = (nodes ?? []).map((node) => this.m_store.mergeUpdate(CTTurnir.parseTurnir(node)));
    this.m_list.setUpdateViewTurnirs();
    if (changed.some((tur) => this.m_list.m_way.isInside(tur.m_id))) this.m_list.m_navigator_tur.updateStateTurnir();
  }

  private onDelete(id: number): void {
    if (this.m_store.delete(id)) this.m_list.setUpdateViewTurnirs();
  }

  private onReceiveBroadcast({ error, context: { method, response } }: CTEvent<CNCommandPack>): void {
    const step = BROADCASTS.get(method);
    const tur = error || step === undefined || !response ? null : CTTurnir.parseTurnir(childNode(response, 'tur'));
    if (!tur) return;
    this.m_store.mergeListed(tur);
    this.m_list.setUpdateViewTurnirs();
    if (!this.m_list.m_way.isInside(tur.m_id)) return;
    if (step) this.m_list.m_navigator_tur[step]();
    this.m_list.m_navigator_tur.updateStateTurnir();
  }
}

function readList(error: number, answer: CTNode | null): CTTurnir[] {
  return ((error ? null : answer?.getNodes('turs.tur')) ?? []).map((node) => CTTurnir.parseTurnir(node));
}

function readId(command: CTNode): number {
  const tur = childNode(command, 'tur');
  return tur ? readInt(tur, 'id') : 0;
}
