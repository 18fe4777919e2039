import { closeWindow } from '../../mlobby/lobbyWindows';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CTObject } from '../../overall/object/CTObject';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import type { CVObject } from '../../visuals/CVObject';
import { CTWinData } from '../CTWinData';
import { turText } from '../turText';
import { CEDialogWinTurResult } from '../windows/CEDialogWinTurResult';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';

/** Who has won what. */
export interface TPrize {
  readonly user: CTUserInfo;
  readonly place: number;
  readonly wins: readonly CTWinData[];
}

/** The windows in which a tournament speaks. Of those about the own player only the newest stands. */
export class CTTurMessages extends CTObject {
  private m_win_message: CEDialogWinTurResult | null = null;
  /** The message says no more than that the player has to wait. */
  private m_is_wait = false;
  /** The message waits until the player has left the table. */
  private m_visible_mes = false;
  /** So does the question for the number that a prize is paid to. */
  private m_visible_set_telefon = false;
  /** And what others have won while the player was at an own table. */
  private readonly m_others_kept: TPrize[] = [];
  private readonly m_others_shown: CEDialogWinTurResult[] = [];

  constructor(private readonly m_view: CVNavigatorTurnir) {
    super();
  }

  override onDestroy(): void {
    this.closeWinMessage();
    super.onDestroy();
  }

  /** Puts any window over the tab. */
  open(win: CVObject): void {
    const element = win.display();
    this.m_view.m_lobby.m_windows.keep(win);
    if (element) this.m_view.m_turnirs.layerModal().addChild(element);
  }

  /** What the own player is waiting for. With `isNews` it is worth reading when the wait is over, too. */
  tellWait(text: string, isNews = false): void {
    this.tell(this.newWindow(CELanguageConst.LOBBY_NAME_WINDOW_MESSAGE, text));
    this.m_is_wait = !isNews;
  }

  /** The opponents are there: a word about waiting for them would only cover the button for the next game. */
  endWait(): void {
    if (this.m_is_wait) this.closeWinMessage();
  }

  /** The own tournament is over. With `now` the player hears of it at a table, too. */
  tellResult(prize: TPrize | null, now = false): void {
    const key = prize ? CELanguageTurnir.TUR_TEXT_WINDOW_MY_WIN : CELanguageTurnir.TUR_TEXT_WINDOW_LOOSER;
    if (prize?.wins.some((win) => win.m_type === CTWinData.TYPE_WIN_TELE_BAKS)) this.m_visible_set_telefon = true;
    this.tell(this.newWindow(CELanguageTurnir.TUR_NAME_WINDOW_RESULT, turText(key), prize), now);
  }

  /** Not over the own game: a window locks the table, and the player's clock would run beneath it. */
  tellOthersPrize(prize: TPrize): void {
    if (this.m_view.m_play.isSeated()) this.m_others_kept.push(prize);
    else this.showOthersPrize(prize);
  }

  /** The player is called to a table: no word about the time before stays over it. */
  clear(): void {
    this.closeWinMessage();
    for (const win of this.m_others_shown.splice(0)) closeWindow(win);
    this.dropKept();
  }

  /** The player is at no table any more: now comes what has waited for that. */
  showKept(): void {
    const { m_tur, m_lobby } = this.m_view;
    for (const prize of this.m_others_kept) this.showOthersPrize(prize);
    if (this.m_visible_mes && this.m_win_message) this.open(this.m_win_message);
    if (this.m_visible_set_telefon && m_tur) m_lobby.getUserTelefonToTurnir(m_tur.m_id, 0);
    this.dropKept();
  }

  dropKept(): void {
    this.m_visible_mes = false;
    this.m_visible_set_telefon = false;
    this.m_others_kept.length = 0;
  }

  closeWinMessage(): void {
    this.m_win_message = closeWindow(this.m_win_message);
    this.m_is_wait = false;
  }

  /** The own match is over. */
  private tell(win: CEDialogWinTurResult, now = false): void {
    this.m_view.m_play.endCall();
    this.closeWinMessage();
    this.m_win_message = win;
    this.m_visible_mes = true;
    if (now || !this.m_view.isLocationTable()) this.showKept();
  }

  private showOthersPrize(prize: TPrize): void {
    const text = turText(CELanguageTurnir.TUR_TEXT_WINDOW_WIN_OPPON, { place: prize.place });
    const win = this.newWindow(CELanguageTurnir.TUR_NAME_WINDOW_RESULT_OPPON, text, prize);
    this.m_others_shown.push(win);
    this.open(win);
  }

  private newWindow(titleKey: string, text: string, prize: TPrize | null = null): CEDialogWinTurResult {
    const win = new CEDialogWinTurResult(this.m_view.m_lobby.load(CElementsConst.VM_DIALOG_WIN_BASE));
    win.initBase(turText(titleKey), text, true, turText(CELanguageConst.LOBBY_WINDOW_BUTTON_OK), '', 0, 0, true);
    if (!prize) return win;
    const { user, place, wins } = prize;
    win.visibleWin(place, user.m_id, user.m_nick, user.m_avatar, user.m_status, wins, this.m_view.m_tur?.getBanck());
    return win;
  }
}
