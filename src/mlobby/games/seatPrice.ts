import { CEFindConvention } from '../../overall/convention/CEFindConvention';
import { CTConventionData } from '../../overall/convention/CTConventionData';
import type { Button } from '../../overall/elements/controls/Button';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import { getCoinsStr } from '../price/priceTexts';
import { fillConvention } from './conventionNode';

/** Players buy their chips with the seat. In all other games "Shall we play?" names the stake before anybody pays it. */
const CHIPS = /^pokers_(?!texas_tur$)/;

/** The wishes for a table whose seat is paid for at once: a chip costs no more than at a new one. */
export function limitWishes({ m_name, m_convention }: CTHandlerData, wishes: CTConventionData): CTConventionData {
  if (!CHIPS.test(m_name) || wishes.m_object.get(CEFindConvention.NAME_TO)) return wishes;
  const limited = new CTConventionData();
  for (const [id, value] of wishes.m_object) limited.setParam(id, value);
  const { m_object: usual } = fillConvention(m_convention, wishes, Number.POSITIVE_INFINITY);
  limited.setParam(CEFindConvention.NAME_TO, usual.get(CTConventionData.NAME_CHPR) ?? '');
  return limited;
}

/** The most that the seat costs which "Quick game" finds; 0: nothing yet. */
export function getSeatPrice(handler: CTHandlerData, wishes: CTConventionData): number {
  if (!CHIPS.test(handler.m_name)) return 0;
  const counts = handler.m_convention.find(({ m_id }) => m_id === CTConventionData.NAME_CHCN)?.m_values ?? [];
  const most = Math.max(0, ...counts.map(({ m_set }) => Number(m_set)));
  const price = limitWishes(handler, wishes).getInt(CEFindConvention.NAME_TO);
  return price * (wishes.getInt(CTConventionData.NAME_CHCN) || most);
}

/** Below the words of a button that takes such a seat; 0: nothing is paid for it. */
export function showSeatPrice(button: Button | null | undefined, price: number): void {
  if (!price) return;
  const part = document.createElement('small');
  const text = CELanguageConst.getLanguageStr('LOBBY_TABLE_AUTO_IN_PRICE');
  part.textContent = text.replace('{value}', getCoinsStr(price));
  button?.display()?.append(' ', part);
}
