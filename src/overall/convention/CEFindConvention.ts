import { CElementsConst } from '../elements/CElementsConst';
import type { Button } from '../elements/controls/Button';
import { CTEvent } from '../events/CTEvent';
import { CELanguageConst } from '../language/CELanguageConst';
import { parseIntDef } from '../object/parseIntDef';
import { CEConvention } from './CEConvention';
import type { CEConventionRow, TConvChoice } from './CEConventionRow';
import { CTConventionData } from './CTConventionData';
import type { CTConvParam } from './CTConvParam';
import { offerConvention, type TConvOffer } from './offerConvention';

const ID_KIND = 'type_find';
/** Any table, one where somebody sits, one with a single free seat, a new one. */
const KINDS = [0, 1, 2, 3];

/** What table to look for. OK raises "event_change" with the wishes; what may be anything is not among them. */
export class CEFindConvention extends CEConvention {
  static override readonly LOCK_ID = ':cnf,';
  /** The wishes for the price of a chip. */
  static readonly NAME_FROM = 'chpr_from';
  static readonly NAME_TO = 'chpr_to';

  /** Any table, or else a new one. */
  static readonly KIND_ANY = 0;
  static readonly KIND_NEW = 3;

  private m_kind: CEConventionRow | null = null;

  /** `m_show_price` writes on OK what the seat costs that such wishes find. */
  constructor(
    root: Element,
    private readonly m_show_price?: (ok: Button | null, wishes: CTConventionData) => void,
  ) {
    super(root);
  }

  override initConvention(params: readonly CTConvParam[]): void {
    super.initConvention(params.filter((param) => !param.m_formul));
    this.m_kind = this.addRow(ID_KIND, `${CELanguageConst.LOBBY_TYPE_FIND_TABLE}_TXT`);
    this.updateTexts();
  }

  override updateTexts(): void {
    super.updateTexts();
    this.setKind(this.getKind());
  }

  getKind(): number {
    return parseIntDef(this.m_kind?.getValues()[0]);
  }

  setKind(kind: number): void {
    const choices = KINDS.map((one) => ({
      m_label: CELanguageConst.getLanguageStr(`${CELanguageConst.LOBBY_TYPE_FIND_TABLE}_${one}`),
      m_value: String(one),
    }));
    this.m_kind?.setLists({ m_choices: choices, m_value: String(KINDS.includes(kind) ? kind : 0) });
  }

  override getValue(): CTConventionData {
    const wishes = super.getValue();
    for (const name of [CEFindConvention.NAME_FROM, CEFindConvention.NAME_TO]) {
      const price = this.m_wanted.get(name);
      if (price) wishes.setParam(name, price);
    }
    return wishes;
  }

  protected override getTitleKey(): string {
    return CELanguageConst.COMMENT_AUTO_IN_TABLE_ED;
  }

  /** It takes a seat, where the settings it looks like would only be kept. */
  protected override getOkKey(): string {
    return 'LOBBY_BUTTON_FIND_TABLE';
  }

  protected override getLockId(): string {
    return CEFindConvention.LOCK_ID;
  }

  protected override runOk(): void {
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_CHANGE, 0, this.getValue(), null, this));
  }

  protected override getOffers(changed = this.m_params.length): Map<string, TConvOffer> {
    return offerConvention(this.m_params, this.m_wanted, changed, true);
  }

  protected override drawOffer(row: CEConventionRow, offer: TConvOffer): void {
    const list = (key = ''): TConvChoice[] => {
      const prefix = key && `${CELanguageConst.getLanguageStr(key)} `;
      const any = CELanguageConst.getLanguageStr(`anyall${CELanguageConst.PREFIX_CONVENTION}`);
      const name = (text: string): string => CELanguageConst.getLanguageStr(text) || text;
      const choices = offer.m_choices.map((one) => ({ m_label: prefix + name(one.m_name), m_value: one.m_set }));
      return [{ m_label: any, m_value: '' }, ...choices];
    };
    const wanted = (name: string): string => this.m_wanted.get(name) ?? '';
    if (row.m_id === CTConventionData.NAME_CHPR) {
      row.setLists(
        { m_choices: list(CELanguageConst.CASH_PAY_RANGE_FROM), m_value: wanted(CEFindConvention.NAME_FROM) },
        { m_choices: list(CELanguageConst.CASH_PAY_RANGE_TO), m_value: wanted(CEFindConvention.NAME_TO) },
      );
    } else row.setLists({ m_choices: list(), m_value: offer.m_chosen?.m_set ?? '' });
  }

  protected override onClickDefault(): void {
    super.onClickDefault();
    this.setKind(CEFindConvention.KIND_ANY);
  }

  protected override rebuild(changed?: number): void {
    super.rebuild(changed);
    this.updateLanguage(null, CELanguageConst.getLanguageStr(this.getOkKey()));
    this.m_show_price?.(this.m_ok, this.getValue());
  }

  /** A range that ends before it begins moves its other end along. */
  protected override readRow(row: CEConventionRow): void {
    if (row.m_id !== CTConventionData.NAME_CHPR) {
      super.readRow(row);
      return;
    }
    const { NAME_FROM, NAME_TO } = CEFindConvention;
    const [from, to] = row.getValues();
    const isTurned = from !== '' && to !== '' && parseIntDef(from) > parseIntDef(to);
    const isFromNew = from !== (this.m_wanted.get(NAME_FROM) ?? '');
    this.m_wanted.set(NAME_FROM, isTurned && !isFromNew ? to : from);
    this.m_wanted.set(NAME_TO, isTurned && isFromNew ? from : to);
  }
}
