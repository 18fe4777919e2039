import { CTBaseConst } from '../../base/CTBaseConst';
import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CVObject } from '../../visuals/CVObject';
import { CTTurnir } from '../CTTurnir';
import { CVTurnirConst } from './CVTurnirConst';
import { getNameStep } from './getNameStep';

const WAITING: readonly number[] = [
  CTTurnir.TURNIR_STATUS_START,
  CTTurnir.TURNIR_STATUS_WAITPL,
  CTTurnir.TURNIR_STATUS_TOTE,
  CTTurnir.TURNIR_STATUS_CLOSE,
];

/** The page of a tournament: its titles, the two views of the left column, and which blocks the centre shows. */
export class CVTurPage extends CVObject {
  private readonly m_button_step: CHIconLabel;
  private readonly m_button_tote: CHIconLabel;

  constructor() {
    super();
    const page = CTBaseConst.getHtmlsIdLobby('VM_lobby_turnir_div');
    // its parts ask their document for the screen's width before a tournament is shown
    this.create(page && document.adoptNode(page));
    this.m_button_step = new CHIconLabel(this.left('eo_tab_step'), CVTurnirConst.EID_TAB_STEP);
    this.m_button_tote = new CHIconLabel(this.left('eo_tab_tote'), CVTurnirConst.EID_TAB_TOTE);
    this.listenTo(this.m_button_step, CTEvent.EVENT_CLICK, this.onClickSetTable);
    this.listenTo(this.m_button_tote, CTEvent.EVENT_CLICK, this.onClickSetTote);
  }

  override onDestroy(): void {
    this.m_button_step.destroy();
    this.m_button_tote.destroy();
    this.removeParentChild();
    super.onDestroy();
  }

  /** A part by its class and those of the parts around it, the outermost first. */
  part(...path: string[]): HTMLElement {
    const part = this.m_display?.querySelector<HTMLElement>(path.map((name) => `.${name}`).join(' '));
    if (!part) throw new Error(`the tournament's page lacks "${path.join(' ')}"`);
    return part;
  }

  left(...path: string[]): HTMLElement {
    return this.part('eo_tur_left', 'eo_left_div', ...path);
  }

  center(...path: string[]): HTMLElement {
    return this.part('eo_tur_center', ...path);
  }

  updateLanguage(tur: CTTurnir | null): void {
    const getText = CELanguageTurnir.getLanguageStr;
    for (const column of [this.left(), this.center()]) CELanguageConst.labelParts(column);
    this.m_button_step.setTitle(getText(CELanguageTurnir.TUR_TOTE_BUTON_STEP));
    this.m_button_tote.setTitle(getText(CELanguageTurnir.TUR_TOTE_BUTON_BETS));
    this.center('eo_name_turnir').textContent = tur?.getName() ?? '';
  }

  setSteps(step: number, next: number): void {
    this.center('eo_column_left').textContent = getNameStep(step);
    this.center('eo_column_right').textContent = getNameStep(next);
  }

  updateViewCont({ m_state }: CTTurnir): void {
    const isRun = m_state === CTTurnir.TURNIR_STATUS_RUN;
    const isWait = WAITING.includes(m_state);
    for (const name of ['eo_tables_list', 'eo_tur_step_column']) setFlex(this.center(name), isRun);
    setFlex(this.center('eo_tur_wait_header'), isWait);
    CVObject.setVisibleD(this.center('eo_tur_info'), isWait);
    CVObject.setVisibleD(this.center('eo_tur_result'), m_state === CTTurnir.TURNIR_STATUS_END);
  }

  /** The left column as a player finds it on entering. */
  initTote(tur: CTTurnir): void {
    const hasTote = tur.m_type_tote !== 0;
    const isOpen = hasTote && CTTurnir.isToteRun(tur.m_state);
    for (const name of ['eo_tabs_controls', 'eo_sum_bets']) CVObject.setVisibleD(this.left(name), hasTote);
    this.setVisibleTote(isOpen);
    this.setToteOpen(isOpen);
  }

  /** While bets are taken the rows have their buttons, and on a phone the list is higher. */
  setToteOpen(isOpen: boolean): void {
    this.left().classList.toggle('cl_tur_st_tote', isOpen);
    this.m_display?.classList.toggle('vmcl_turnir_tote', isOpen);
  }

  setVisibleTote(tote: boolean): void {
    setTab(this.m_button_step, !tote);
    setTab(this.m_button_tote, tote);
    this.left().classList.toggle('cl_turtab_step', !tote);
    this.left().classList.toggle('cl_turtab_tote', tote);
  }

  updateToteAll(sum: number): void {
    this.left('eo_sum_bets', 'eo_bet').textContent = String(sum);
  }

  private onClickSetTable(): void {
    this.setVisibleTote(false);
  }

  private onClickSetTote(): void {
    this.setVisibleTote(true);
  }
}

function setFlex(block: HTMLElement, shown: boolean): void {
  if (shown) CVObject.setDisplayFlex(block);
  else CVObject.setDisplayNone(block);
}

function setTab(tab: CHIconLabel, isChosen: boolean): void {
  if (isChosen) tab.setSelect();
  else tab.unSelect();
  tab.getElement().setAttribute('aria-pressed', String(isChosen));
}
