import { CTBaseConst } from '../../base/CTBaseConst';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { writeHtml, writeText } from '../../visuals/writePart';
import { CTTurnir } from '../CTTurnir';
import { PRIZE_PLACES } from '../CTTurnirConst';
import { gameName, turText } from '../turText';
import { CETurButtons, isOffered, type TTurAction } from './CETurButtons';

const BUTTON_TITLES = {
  play: CELanguageTurnir.TUR_BUTTON_SIT_PLAYER,
  view: CELanguageConst.COMMENT_SIT_WATCHER,
  info: CELanguageConst.COMMENT_SHOW_CONVENTION,
};

/** A row of the list of tournaments. Its "click" carries its id, or the `TTurAction` that the player asks for. */
export class CETurnirElement extends CHIconLabel {
  static readonly CL_SLEEP = 'cl_tur_sleep';
  static readonly CL_RUN = 'cl_tur_run';
  static readonly CL_ENDE = 'cl_tur_ende';

  private readonly m_buttons = new CETurButtons(this.requirePart('eo_tur_buttons'), BUTTON_TITLES);
  private readonly m_tur_name = this.requirePart('eo_tur_name');
  private readonly m_tur_game = this.requirePart(CHIconLabel.NAME_EO_TEXT);
  private readonly m_tur_data = this.requirePart('eo_tur_data');
  private readonly m_tur_time = this.requirePart('eo_tur_time');
  private readonly m_tur_bet = this.requirePart('eo_tur_bet');
  private readonly m_tur_state = this.requirePart('eo_tur_state');
  private readonly m_tur_wins = PRIZE_PLACES.map((place) => ({ place, part: this.requirePart(`eo_tur_win_${place}`) }));
  private readonly m_blank_icon = this.getIcon();
  /** The game whose icon is shown. */
  private m_game = '';

  constructor(element: Element) {
    super(element);
    this.listenTo(this.m_buttons, CTEvent.EVENT_CLICK, (event: CTEvent<TTurAction>) => this.ask(event.context));
    // on a phone that would be two taps on a row, of which the first one only chooses it
    if (!CTBaseConst.isMobilDevice()) this.listenElement(this.getElement(), CTEvent.EVENT_DBLCLICK, this.onDoubleClick);
    this.setTitleEl();
  }

  override onDestroy(): void {
    this.unlistenElement(this.getElement(), CTEvent.EVENT_DBLCLICK, this.onDoubleClick);
    this.m_buttons.destroy();
    super.onDestroy();
  }

  getTur(): CTTurnir | null {
    const tur = this.getData();
    return tur instanceof CTTurnir ? tur : null;
  }

  setItemTur(tur: CTTurnir): void {
    this.initData(String(tur.m_id), tur);
    this.updateValue(tur);
    this.updateState(tur.m_state);
  }

  override setSelect(): void {
    super.setSelect();
    this.getElement().setAttribute('aria-current', 'true');
  }

  override unSelect(): void {
    super.unSelect();
    this.getElement().removeAttribute('aria-current');
  }

  override updateLanguageEl(): void {
    const tur = this.getTur();
    if (tur) this.updateValue(tur);
    this.m_buttons.updateLanguage();
    this.setTitleEl();
  }

  private updateValue(tur: CTTurnir): void {
    writeText(this.m_tur_name, tur.getName());
    writeText(this.m_tur_game, gameName(tur.m_hand_game));
    writeText(this.m_tur_data, CTFunStat.getStrDateTime(tur.m_dataS, 'dd.mm'));
    writeText(this.m_tur_time, CTFunStat.getStrDateTime(tur.m_dataS, 'HH:MN'));
    writeHtml(this.m_tur_bet, CTTurnir.getBetsStr(tur.m_bets));
    writeText(this.m_tur_state, CTTurnir.getStatusStr(tur.m_state));
    for (const { place, part } of this.m_tur_wins) {
      const prizes = CTTurnir.getWinsStr(place, tur.m_wins);
      writeText(part, prizes && `${place}. ${prizes}`);
      part.dataset.vm_winner = tur.m_results?.get(place)?.m_nick ?? '';
    }
    this.updateIcon(tur.m_hand_game);
  }

  /** A game without an icon must not show that of the tournament that had the row before. */
  private updateIcon(game: string): void {
    if (game === this.m_game) return;
    this.m_game = game;
    const icon = CTBaseConst.getGameImg(game) ?? this.m_blank_icon;
    if (icon !== this.getIcon()) this.changeIcon(icon);
  }

  private updateState(state: number): void {
    const classes = this.display()?.classList;
    classes?.toggle(CETurnirElement.CL_SLEEP, CTTurnir.isSleep(state));
    classes?.toggle(CETurnirElement.CL_RUN, CTTurnir.isRunTur(state));
    classes?.toggle(CETurnirElement.CL_ENDE, CTTurnir.isEnde(state));
    this.m_buttons.setState(state);
  }

  private setTitleEl(): void {
    this.m_tur_bet.title = turText(CELanguageTurnir.TUR_TITLE_BET_IN);
    this.m_tur_state.title = turText(CELanguageTurnir.TUR_TITLE_SET_STATUS);
    this.m_tur_data.title = turText(CELanguageTurnir.TUR_TITLE_DATA_START);
    this.m_tur_time.title = this.m_tur_data.title;
    for (const { place, part } of this.m_tur_wins)
      part.title = turText(CELanguageTurnir.TUR_TITLE_SET_PLACE, { place });
  }

  private ask(action: TTurAction): void {
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CLICK, 0, action, null, this));
  }

  private onDoubleClick(): void {
    const state = this.getTur()?.m_state ?? CTTurnir.TURNIR_STATUS_NONE;
    const action = (['play', 'view'] as const).find((one) => isOffered(one, state));
    if (action && this.isSelect()) this.ask(action);
  }
}
