import type { CTLobby } from '../../mlobby/CTLobby';
import { sayOverWindows } from '../../overall/elements/windows/sayOverWindows';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import type { CTTurnir } from '../CTTurnir';
import { CVListPage } from '../CVListPage';
import { turText } from '../turText';
import { isTurAction, type TTurAction } from './CETurButtons';
import { CETurDetails } from './CETurDetails';
import { CETurFilters } from './CETurFilters';
import { CETurnirElement } from './CETurnirElement';

/** What the page draws. */
export interface TTurnirsShown {
  /** In the order of the list. */
  readonly turnirs: readonly CTTurnir[];
  /** How the question for the list has ended; null: it has not. */
  readonly error: number | null;
  /** An entry waits for its answer. */
  readonly busy: boolean;
}

/** Context of "event_action": what the player wants to do with the chosen tournament. */
export interface TTurWish {
  readonly action: TTurAction;
  readonly tur: CTTurnir;
}

/** The page with the list of tournaments: filters, rows and the panel of the chosen one. `CVTurnirs` owns it. */
export class CVTurnirsPage extends CVListPage<CETurnirElement> {
  private readonly m_filters: CETurFilters;
  private readonly m_details = new CETurDetails(this.m_panel);
  private readonly m_block = this.requirePart('eo_tur_list');
  private m_shown: TTurnirsShown = { turnirs: [], error: null, busy: false };

  constructor(lobby: CTLobby) {
    super('VM_lobby_turnirs_div', 'eo_template_turnur');
    this.m_filters = new CETurFilters(this.requirePart('eo_list_turs_header'), lobby);
    this.listenTo(this.m_filters, CTEvent.EVENT_CHANGE, this.updateViewTurnirs);
    this.listenTo(this.m_list, CTEvent.EVENT_CLICK, this.onItemClick);
    this.listenTo(this.m_details.m_buttons, CTEvent.EVENT_CLICK, this.onAction);
  }

  override onDestroy(): void {
    this.m_filters.destroy();
    this.m_details.destroy();
    super.onDestroy();
  }

  show(shown: TTurnirsShown): void {
    this.m_shown = shown;
    this.updateViewTurnirs();
  }

  updateLanguage(): void {
    this.m_filters.updateLanguage();
    this.m_details.m_buttons.updateLanguage();
    this.m_list.updateLanguage();
    this.updateViewTurnirs();
  }

  /** The rows stay where they are and take other records; the choice follows its tournament, or ends with it. */
  private updateViewTurnirs(): void {
    const chosen = this.getSelectTurnir();
    const turnirs = this.m_shown.turnirs.filter((tur) => this.m_filters.isFiltr(tur));
    const rows = this.m_list.getListElements();
    while (rows.length > turnirs.length) this.deleteLastRow();
    for (const [index, tur] of turnirs.entries()) (rows[index] ?? this.addRow()).setItemTur(tur);
    const index = findChosen(turnirs, chosen);
    if (index < 0) this.m_list.unSelects();
    else this.m_list.selectInd(index);
    this.setNote(this.getNoteKey());
    this.updateStateButtons();
  }

  private addRow(): CETurnirElement {
    const row = new CETurnirElement(this.newRowElement());
    this.m_list.addItemElAppend(row, '');
    return row;
  }

  private deleteLastRow(): void {
    this.m_list.deleteItemInd(this.m_list.getListElements().length - 1);
    this.m_list.clearCash();
  }

  private getNoteKey(): string {
    const { error, turnirs } = this.m_shown;
    if (error) return CELanguageTurnir.TUR_LIST_FAILED;
    if (error === null || !this.m_list.isEmpty()) return '';
    const isFiltered = turnirs.length > 0 && this.m_filters.isActive();
    return isFiltered ? CELanguageTurnir.TUR_LIST_EMPTY_FILTER : CELanguageTurnir.TUR_LIST_EMPTY;
  }

  private getSelectTurnir(): CTTurnir | null {
    return this.m_list.getSelect()?.getTur() ?? null;
  }

  private updateStateButtons(): void {
    this.m_details.showParamsTur(this.getSelectTurnir());
    this.m_details.m_buttons.setBusy(this.m_shown.busy);
    this.m_block.setAttribute('aria-busy', String(this.m_shown.busy));
  }

  /** A row's button acts only once the row is chosen, so that nobody pays a fee by a stray press. */
  private onItemClick(event: CTEvent): void {
    if (event.target === this.m_list.getSelect()) {
      this.onAction(event);
      return;
    }
    if (event.target instanceof CETurnirElement)
      this.m_list.selectInd(this.m_list.getListElements().indexOf(event.target));
    this.updateStateButtons();
    const name = this.getSelectTurnir()?.getName() ?? '';
    if (isTurAction(event.context)) sayOverWindows(turText(CELanguageTurnir.TUR_LIST_CHOSEN, { name }));
  }

  private onAction({ context: action }: CTEvent): void {
    const tur = this.getSelectTurnir();
    if (tur && isTurAction(action)) this.eventCast(CTEvent.EVENT_ACTION, 0, { action, tur } satisfies TTurWish);
  }
}

/** A record of the history may have been replaced by another of the same tournament. */
function findChosen(turnirs: readonly CTTurnir[], chosen: CTTurnir | null): number {
  const same = chosen ? turnirs.indexOf(chosen) : -1;
  return same >= 0 ? same : turnirs.findIndex((tur) => tur.m_id === chosen?.m_id);
}
