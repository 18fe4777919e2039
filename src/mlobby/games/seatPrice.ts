import { CEFindConvention } from '../../overall/convention/CEFindConvention';
import { CTConventionData } from '../../overall/convention/CTConventionData';
import type { Button } from '../../overall/elements/controls/Button';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { CTHandlerData } from '../../overall/struct/games/CTHandlerData';
import { getCoinsStr } from '../price/priceTexts';
import { fillConvention } from './conventionNode';

/** Players buy their chips with the seat. In all other games "Shall we play?" names the stake before anybody pays it. */
const CHIPS = /^pokers_(?!texas_tur$)/;

/** The wishes for a table whose seat is paid for at once: they keep to what the price of a new one would be. */
export function limitWishes({ m_name, m_convention }: CTHandlerData, wishes: CTConventionData): CTConventionData {
  if (!CHIPS.test(m_name)) return wishes;
  const limited = new CTConventionData();
  const { m_object: usual } = fillConvention(m_convention, wishes, Number.POSITIVE_INFINITY);
  for (const [id, value] of wishes.m_object) limited.setParam(id, value);
  const most = wishes.m_object.get(CEFindConvention.NAME_TO) || usual.get(CTConventionData.NAME_CHPR);
  limited.setParam(CEFindConvention.NAME_TO, most ?? '');
  limited.setParam(CTConventionData.NAME_CHCN, usual.get(CTConventionData.NAME_CHCN) ?? '');
  return limited;
}

/** The most that the seat costs which "Quick game" finds; 0: nothing yet. */
export function getSeatPrice(handler: CTHandlerData, wishes: CTConventionData): number {
  const limited = limitWishes(handler, wishes);
  if (limited === wishes) return 0;
  const { m_object: values } = limited;
  return Number(values.get(CEFindConvention.NAME_TO)) * Number(values.get(CTConventionData.NAME_CHCN));
}

/** Below the words of a button that takes such a seat; 0: nothing is paid for it. */
export function showSeatPrice(button: Button | null | undefined, price: number): void {
  if (!price) return;
  const part = document.createElement('small');
  const text = CELanguageConst.getLanguageStr('LOBBY_TABLE_AUTO_IN_PRICE');
  part.textContent = text.replace('{value}', getCoinsStr(price));
  button?.display()?.append(' ', part);
}
