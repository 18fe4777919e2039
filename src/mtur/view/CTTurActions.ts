import { closeWindow, showBox } from '../../mlobby/lobbyWindows';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import type { CTNode } from '../../overall/object/CTNode';
import { CTObject } from '../../overall/object/CTObject';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { childNode, requestNode } from '../../overall/struct/requestNode';
import { CTTurnir } from '../CTTurnir';
import { turText } from '../turText';
import { askTurnir, showRefusal } from './askTurnir';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';
import { CVTurnirConst } from './CVTurnirConst';
import { canPay, writePaid } from './ownFee';
import { setRole } from './turnirMembers';

const { METHOD_TUR_WT_TO_PL, METHOD_TUR_PL_TO_WT, METHOD_TUR_NEXT_SP } = CVTurnirConst;

/** What the buttons of the page do: leave, ask for the next game, take part, only watch. */
export class CTTurActions extends CTObject {
  /** Asks whether to give up the place. */
  private m_win_dialog: CEDialogWinBase | null = null;

  constructor(private readonly m_view: CVNavigatorTurnir) {
    super();
  }

  override onDestroy(): void {
    this.closeQuestion();
    super.onDestroy();
  }

  closeQuestion(): void {
    this.m_win_dialog = closeWindow(this.m_win_dialog);
  }

  /** The server has yet to say whether the player may take part, or only watch. */
  isChangingRole(): boolean {
    return [METHOD_TUR_WT_TO_PL, METHOD_TUR_PL_TO_WT].some((method) => this.m_view.m_requests.isWaiting(method));
  }

  onClickExit(): void {
    const { m_tur: tur, m_players } = this.m_view;
    if (!tur) return;
    const isBinding = tur.m_state === CTTurnir.TURNIR_STATUS_RUN || CTTurnir.isToteRun(tur.m_state);
    if (isBinding && m_players.getSelfPlayer()) this.askExit(tur);
    else this.m_view.eventCast(CElementsConst.EVENT_EXIT);
  }

  /** Silence needs no word: the server seats the player without this, only later. */
  nextSparing(): void {
    if (!this.m_view.isInTurnir()) return;
    this.m_view.m_requests.send(METHOD_TUR_NEXT_SP, requestNode('next'), (error) => {
      if (error > 0) showRefusal(this.m_view, error);
    });
  }

  onJoinPlayer(): void {
    const { m_tur: tur, m_players, m_people, m_turnirs } = this.m_view;
    if (!tur || m_players.getSelfPlayer()) return;
    const status = m_people.user?.status ?? '';
    if (!canPay(tur, status, m_people.user?.getBalanceFun() ?? 0)) m_turnirs.showNoMany();
    else if (tur.m_status_mask > 0 && !(tur.m_status_mask & CTUserInfo.getStatusMask(status))) m_turnirs.showNoStatus();
    else if (tur.m_pl_max <= tur.m_pl_count) m_turnirs.showNoUpMaxPl();
    else this.changeRole(true);
  }

  onJoinWatcher(): void {
    if (this.m_view.m_players.getSelfPlayer()) this.changeRole(false);
  }

  private askExit(tur: CTTurnir): void {
    const { TUR_WARNING_TEXT_EXIT, TUR_WARNING_TEXT_EXIT_TOTE } = CELanguageTurnir;
    const hasFee = tur.m_bets.some(({ m_value }) => m_value !== '0');
    const warning = hasFee && CTTurnir.isToteRun(tur.m_state) ? TUR_WARNING_TEXT_EXIT_TOTE : TUR_WARNING_TEXT_EXIT;
    const fee = writePaid(tur, this.m_view.m_people.user?.status ?? '');
    this.closeQuestion();
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_WARNING);
    this.m_win_dialog = showBox(this.m_view.m_lobby, {
      name: CELanguageConst.LOBBY_NAME_WINDOW_WARNING,
      text: turText(warning, { fee: fee && ` (${fee})` }),
      cancel: CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL,
      onOk: () => this.sendSDExitTur(),
    });
  }

  private sendSDExitTur(): void {
    this.m_win_dialog = null; // it goes by itself
    this.m_view.eventCast(CElementsConst.EVENT_EXIT, 0, 1);
  }

  private changeRole(plays: boolean): void {
    const view = this.m_view;
    const onAnswer = (answer: CTNode): void => {
      const node = childNode(answer, 'user');
      if (node?.getAttr('uid') === view.m_people.getSelfId()) {
        view.m_players.m_self_players = plays;
        setRole(view, node, plays);
      }
      view.m_buttons.updateSysButtons();
    };
    const onError = (error: number): void => {
      view.m_buttons.updateSysButtons();
      showRefusal(view, error);
    };
    askTurnir(view, { method: plays ? METHOD_TUR_WT_TO_PL : METHOD_TUR_PL_TO_WT, onAnswer, onError });
    view.m_buttons.updateSysButtons();
  }
}
