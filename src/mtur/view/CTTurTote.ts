import { closeWindow } from '../../mlobby/lobbyWindows';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { parseIntDef } from '../../overall/object/parseIntDef';
import { childNode, readInt } from '../../overall/struct/requestNode';
import { CTTurnir } from '../CTTurnir';
import { CEDialogWinTurTote } from '../windows/CEDialogWinTurTote';
import { askTurnir, showRefusal } from './askTurnir';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';
import { CVTurnirConst } from './CVTurnirConst';

/** The bets on players: the own ones with their window, and everybody's sums. */
export class CTTurTote extends CTObject {
  private m_win_tote: CEDialogWinTurTote | null = null;

  constructor(private readonly m_view: CVNavigatorTurnir) {
    super();
  }

  override onDestroy(): void {
    this.closeWindow();
    super.onDestroy();
  }

  closeWindow(): void {
    this.m_win_tote = closeWindow(this.m_win_tote);
  }

  /** `all` has the sum of all bets, each of `players` the sum on one player. */
  readSums(all: CTNode, players: readonly CTNode[]): void {
    for (const node of players) this.m_view.m_players.change(node.getAttr('uid'), { m_tote_bet: readInt(node, 'val') });
    this.m_view.m_page.updateToteAll(readInt(all, 'all'));
  }

  /** Opens the window for a bet on that player. */
  onClickAdd(uid: string): void {
    const { m_tur: tur, m_people, m_players } = this.m_view;
    const player = m_players.get(uid);
    if (!tur?.m_type_tote || !CTTurnir.isToteRun(tur.m_state) || !m_people.isLogin() || !player) return;
    const coins = (m_people.user?.getBalanceFun() ?? 0) + player.m_self_bet;
    this.closeWindow();
    this.m_win_tote = new CEDialogWinTurTote(this.m_view.m_lobby.load(CEDialogWinTurTote.ID_TEMPLATE));
    this.m_win_tote.initTote(
      player.m_self_bet,
      tur.m_step_bet,
      tur.m_min_bet_ob,
      tur.m_max_bet_ob > 0 ? Math.min(coins, tur.m_max_bet_ob) : coins,
      player.getHtmlNick(),
      CElementsConst.getUrlAvatar(player.m_avatar, parseIntDef(uid), false),
      uid,
      player.m_things,
      CELanguageTurnir.getLanguageStr(CELanguageTurnir.TUR_TOTE_NAME_WIN_BET),
      CELanguageTurnir.getLanguageStr(CELanguageTurnir.TUR_TOTE_WIN_COMMENT),
      CTEvent.CBind(this, this.onSetBetTote),
      CTEvent.CBind(this, this.onClearBetTote),
    );
    this.m_view.m_messages.open(this.m_win_tote);
  }

  private onSetBetTote(obj: string, bet: number, old: number): void {
    if (bet > 0) this.send(CVTurnirConst.METHOD_TUR_TOTE_BET, { bet, obj });
    else this.onClearBetTote(obj, old);
  }

  private onClearBetTote(obj: string, old: number): void {
    if (old > 0) this.send(CVTurnirConst.METHOD_TUR_TOTE_BET_CLEAR, { obj });
  }

  private send(method: string, more: { bet?: number; obj: string }): void {
    const onAnswer = (answer: CTNode): void => {
      const ok = childNode(answer, 'ok');
      if (ok) this.m_view.m_players.change(ok.getAttr('obj'), { m_self_bet: more.bet ? readInt(ok, 'bet') : 0 });
    };
    askTurnir(this.m_view, { method, more, onAnswer, onError: (error) => showRefusal(this.m_view, error) });
  }
}
