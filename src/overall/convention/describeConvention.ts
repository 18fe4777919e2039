import { CELanguageConst } from '../language/CELanguageConst';
import { parseIntDef } from '../object/parseIntDef';
import { CTConvParam } from './CTConvParam';
import type { CTConvValParam } from './CTConvValParam';
import { isMaskActive, maskWords } from './maskWords';

type TValues = ReadonlyMap<string, string>;

/** Lines of markup: the name of each parameter and, in bold, the name of its value. */
export function describeConvention(
  values: TValues,
  params: readonly CTConvParam[],
  formulas: boolean,
  language: string | null,
): string {
  const chosen = params.map((param) => (param.m_formul ? null : findChoice(values, param)));
  const active = new Set(chosen.flatMap((choice) => maskWords(choice?.m_add_mask ?? '')));
  const text = (key: string): string => escapeText(CELanguageConst.getLanguageStr(key, null, language) || key);
  let lines = '';
  params.forEach((param, index) => {
    const value = param.m_formul && formulas ? computeFormula(values, param) : chosen[index]?.m_name;
    if (value === undefined || !isMaskActive(param.m_mask, active)) return;
    lines += `${text(param.m_name)}  <b>${text(value)}</b><br>`;
  });
  return lines;
}

/** The value of a computed parameter; undefined for a formula that nobody knows. */
export function computeFormula(values: TValues, param: CTConvParam): string | undefined {
  if (param.m_formul !== CTConvParam.FORMUL_BET) return undefined;
  return String(parseIntDef(values.get('chpr')) * parseIntDef(values.get('chcn')));
}

function findChoice(values: TValues, param: CTConvParam): CTConvValParam | null {
  const value = values.get(param.m_id);
  return param.m_values.find((choice) => choice.m_set === value) ?? null;
}

function escapeText(text: string): string {
  return text.replaceAll('&', '&amp;').replaceAll('<', '&lt;');
}
