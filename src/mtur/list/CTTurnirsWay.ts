import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTNode } from '../../overall/object/CTNode';
import { CTLocationTurnir } from '../../overall/struct/CTLocationTurnir';
import { requestNode } from '../../overall/struct/requestNode';
import { CTTurnir } from '../CTTurnir';
import { refusalText } from '../refusalText';
import type { CVTurnirs } from './CVTurnirs';
import { CVTurnirsConst as Const } from './CVTurnirsConst';

/**
 * The player's way from the list into a tournament and out again, and back into it after a sign-in. The list owns it.
 * An answer that was given up on still counts: the server has taken the fee, or keeps the seat.
 */
export class CTTurnirsWay {
  /** Where the player is; the view of the entered tournament writes into it, too. */
  readonly m_location = new CTLocationTurnir();
  private m_st_run: number = Const.STATE_RUN_NONE;
  /** The place that the player is returning to. */
  private m_loc_repl: CTLocationTurnir | null = null;

  constructor(private readonly m_list: CVTurnirs) {}

  isOnList(): boolean {
    return this.m_st_run === Const.STATE_RUN_IN_TURS;
  }

  isEntering(): boolean {
    return this.m_st_run === Const.STATE_RUN_LOAD_IN_TUR;
  }

  isInside(id: number): boolean {
    return id > 0 && id === this.m_location.m_tur_id;
  }

  /** At a table of a tournament, or on the way back to one. */
  isLocationTurnirTable(): boolean {
    return (this.m_loc_repl ?? this.m_location).m_table_id > 0;
  }

  sitToTurnir(tur: CTTurnir, watch: boolean): void {
    if (!this.isOnList() || !CTTurnir.isRunTur(tur.m_state)) return;
    if (this.m_list.m_lobby.lobby().user?.isLogin) this.inTurnir(tur, watch);
    else this.m_list.m_lobby.beginAuthorization();
  }

  /** `confirmed`: the player has agreed to give up the place. */
  onExitTurnir(confirmed: boolean): void {
    const tur = this.m_list.m_navigator_tur.getCurTurnir();
    if (this.m_st_run !== Const.STATE_RUN_IN_TUR || !tur) return;
    this.m_st_run = Const.STATE_RUN_LOAD_OUT_TUR;
    const leave = (): void => this.onDrop(tur.m_id);
    const onEnd = (error: number): void => {
      if (!error) leave();
      else if (this.m_st_run === Const.STATE_RUN_LOAD_OUT_TUR) this.commitInTurnir();
    };
    const request = turRequest(tur, confirmed ? { sd: 1 } : {});
    this.m_list.m_requests.send(Const.METHOD_TUR_OUT_TURNIR, request, onEnd, { onLate: leave });
  }

  /** The server no longer has the player in that tournament. */
  onDrop(id: number): void {
    if (!this.isInside(id)) return;
    this.m_list.m_navigator_tur.setOutTurnir();
    this.commitOutTurnir();
  }

  loadReplace(place: CTLocationTurnir): void {
    this.m_loc_repl = place;
    this.setEntering();
    const tur = namesTurnir(place) ? this.m_list.m_feed.m_store.expect(place.m_tur_id, place.m_handler) : null;
    this.m_list.m_feed.listLobbyTurnirs();
    if (!tur) return;
    this.infoTurnir(tur, place);
    if (place.m_table_id > 0) this.m_list.m_navigator_tur.loadGameRepl(tur);
  }

  /** The list has come, or will not. */
  onListAnswer(): void {
    if (this.m_st_run === Const.STATE_RUN_NONE) this.commitOutTurnir();
    else if (this.m_loc_repl && !namesTurnir(this.m_loc_repl)) this.stayOnList();
  }

  private inTurnir(tur: CTTurnir, watch: boolean): void {
    this.setEntering();
    const onEnd = (error: number, answer: CTNode | null): void => {
      if (error) this.m_list.showErrorMes(refusalText(error));
      if (error) this.commitOutTurnir();
      else this.enter(tur, answer);
    };
    const onLate = (answer: CTNode | null): void => {
      if (this.isOnList()) this.enter(tur, answer);
    };
    const request = turRequest(tur, watch ? { watch: 'yes' } : {});
    this.m_list.m_requests.send(Const.METHOD_TUR_IN_TURNIR, request, onEnd, { onLate });
  }

  private enter(tur: CTTurnir, answer: CTNode | null): void {
    this.commitInTurnir(); // first, because the page measures its lists while it is filled
    if (!this.m_list.m_navigator_tur.setInTurnir(tur, answer, this.m_location)) this.commitOutTurnir();
  }

  private infoTurnir(tur: CTTurnir, place: CTLocationTurnir): void {
    const onEnd = (error: number, answer: CTNode | null): void => {
      if (this.m_loc_repl !== place) return;
      if (error) CTBaseConst.logDEB('infoTurnir', `No return to ${tur.m_id}, error ${error}`)();
      if (error) this.stayOnList();
      else this.restore(tur, answer, place);
    };
    const onLate = (answer: CTNode | null): void => {
      if (this.isOnList()) this.restore(tur, answer, place);
    };
    this.m_list.m_requests.send(Const.METHOD_TUR_INFO_TURNIR, turRequest(tur), onEnd, { onLate });
  }

  private restore(tur: CTTurnir, answer: CTNode | null, place: CTLocationTurnir): void {
    this.commitInTurnir();
    Object.assign(this.m_location, place);
    this.m_list.m_navigator_tur.setReplTurnir(tur, answer, this.m_location);
    this.m_loc_repl = null;
  }

  /** There is no tournament to return to: what has waited for it goes on. */
  private stayOnList(): void {
    const wasAtTable = this.isLocationTurnirTable();
    this.m_loc_repl = null;
    this.commitOutTurnir();
    CElementsConst.setDisableBlockChat();
    if (wasAtTable) this.m_list.m_lobby.lobby().user?.setBalanceRefund();
  }

  private setEntering(): void {
    this.m_st_run = Const.STATE_RUN_LOAD_IN_TUR;
    this.m_list.setUpdateViewTurnirs();
  }

  private commitInTurnir(): void {
    this.m_st_run = Const.STATE_RUN_IN_TUR;
    this.m_list.showTurnirPage();
  }

  private commitOutTurnir(): void {
    this.m_st_run = Const.STATE_RUN_IN_TURS;
    this.m_location.clear();
    this.m_location.m_handler = CTLocationTurnir.TURNIRS_HANDLE_NAME;
    this.m_list.showListPage();
  }
}

export function turRequest(tur: CTTurnir, more: Readonly<Record<string, string | number>> = {}): CTNode {
  return requestNode('tur', { handle: tur.m_hand, id: tur.m_id, ...more });
}

function namesTurnir(place: CTLocationTurnir): boolean {
  return place.m_handler !== '' && place.m_tur_id > 0;
}
