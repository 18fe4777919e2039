import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTLobby } from '../../mlobby/CTLobby';
import { ComboBox } from '../../overall/elements/controls/ComboBox';
import { CTEvent } from '../../overall/events/CTEvent';
import { readFields, saveFields } from '../../overall/struct/store/gameFields';
import { CVObject } from '../../visuals/CVObject';
import type { CTTurnir } from '../CTTurnir';
import { turText } from '../turText';
import { CVTurnirsConst } from './CVTurnirsConst';
import { DAY_FILTRS, gameFiltrs, NO_FILTR, STATE_FILTRS, type TFiltrData } from './TFiltrData';

const CL_ACTIVE = 'cl_tur_filtr_active';
const LABEL_NONE = '-----';
const POSITION_MASK = 0xff;

interface TFilter {
  readonly root: HTMLElement;
  readonly box: ComboBox;
  readonly entries: readonly TFiltrData[];
  /** The bit at which the box's position begins in the remembered number. */
  readonly shift: number;
}

/** The three boxes above the list of tournaments: game, day and state. They are remembered; "change" tells of a choice. */
export class CETurFilters extends CVObject {
  private readonly m_filters: TFilter[] = [];

  constructor(
    header: HTMLElement,
    private readonly m_lobby: CTLobby,
  ) {
    super();
    this.create(header);
    if (CTBaseConst.isSingleGame()) CVObject.removeChildLUL(this.requirePart('eo_f_game'));
    else this.addFilter('eo_f_game', gameFiltrs(m_lobby.titles), 0);
    this.addFilter('eo_f_data', DAY_FILTRS, 8);
    this.addFilter('eo_f_state', STATE_FILTRS, 16);
    this.updateLanguage();
    this.updateVisibleList();
  }

  override onDestroy(): void {
    for (const { box } of this.m_filters) box.destroy();
    super.onDestroy();
  }

  /** A build for one game lists the tournaments of that game alone. */
  isFiltr(tur: CTTurnir): boolean {
    if (CTBaseConst.isSingleGame() && !this.m_lobby.handlers.has(tur.m_hand_game)) return false;
    return this.m_filters.every((filter) => chosen(filter).admits(tur));
  }

  isActive(): boolean {
    return this.m_filters.some((filter) => chosen(filter) !== NO_FILTR);
  }

  updateLanguage(): void {
    for (const { box, entries } of this.m_filters) {
      box.dataProvider.forEach((item, index) => {
        item.label = turText(entries[index].m_id_lang) || LABEL_NONE;
      });
    }
  }

  private addFilter(name: string, entries: readonly TFiltrData[], shift: number): void {
    const root = this.requirePart(name);
    const box = ComboBox.newComboBox(CVObject.getHtmlObj<HTMLSelectElement>(root, 'eo_box'));
    if (!box) throw new Error(`the filter "${name}" has no box`);
    box.initComboBox();
    for (const entry of entries) box.addItem(LABEL_NONE, entry);
    const stored = readFields(this.m_lobby.getShared(), CVTurnirsConst.TURNIRS_SHARED_NAME);
    const position = (Number(stored.m_filtr_index) >> shift) & POSITION_MASK;
    box.selectedIndex = position < entries.length ? position : 0;
    this.listenTo(box, CTEvent.EVENT_CHANGE, this.onChangeList);
    this.m_filters.push({ root, box, entries, shift });
  }

  private updateVisibleList(): void {
    for (const filter of this.m_filters) filter.root.classList.toggle(CL_ACTIVE, chosen(filter) !== NO_FILTR);
  }

  private onChangeList(): void {
    const index = this.m_filters.reduce((all, { box, shift }) => all | (Math.max(box.selectedIndex, 0) << shift), 0);
    saveFields(this.m_lobby.getShared(), CVTurnirsConst.TURNIRS_SHARED_NAME, { m_filtr_index: index });
    this.updateVisibleList();
    this.eventCast(CTEvent.EVENT_CHANGE);
  }
}

function chosen({ box, entries }: TFilter): TFiltrData {
  return entries[box.selectedIndex] ?? NO_FILTR;
}
