import { CTConvParam } from './CTConvParam';
import type { CTConvValParam } from './CTConvValParam';
import { isMaskActive, maskWords } from './maskWords';

/** What an editor offers for a parameter of a table. */
export interface TConvOffer {
  readonly m_choices: readonly CTConvValParam[];
  /** Null: any of them will do. */
  readonly m_chosen: CTConvValParam | null;
}

/**
 * Works out what can be chosen, from the first parameter to the last: every choice may open or close others below it.
 * A parameter that is not offered has no entry, and neither has a computed one. `wanted` holds the values that the
 * player chose before; `changed` is the place of the parameter that has just been changed, if one was. With `any` the
 * player may leave every parameter open.
 */
export function offerConvention(
  params: readonly CTConvParam[],
  wanted: ReadonlyMap<string, string>,
  changed = params.length,
  any = false,
): Map<string, TConvOffer> {
  const active = new Set<string>();
  const offers = new Map<string, TConvOffer>();
  for (const [place, param] of params.entries()) {
    const isHidden = param.m_mask === CTConvParam.MASK_NO_VISIBLE;
    if (param.m_formul || (isHidden ? any : !isMaskActive(param.m_mask, active))) continue;
    const choices = param.m_values.filter((choice) => isMaskActive(choice.m_mask, active));
    if (choices.length === 0) continue;
    const standard = param.m_values[param.m_default];
    const first = choices.includes(standard) ? standard : choices[0];
    const forced = place > changed ? choices.find((choice) => isForced(choice, active)) : undefined;
    const earlier = choices.find((choice) => choice.m_set === wanted.get(param.m_id));
    const chosen = any ? (earlier ?? null) : isHidden ? first : (forced ?? earlier ?? first);
    for (const word of maskWords(chosen?.m_add_mask ?? '')) active.add(word);
    offers.set(param.m_id, { m_choices: choices, m_chosen: chosen });
  }
  return offers;
}

function isForced(choice: CTConvValParam, active: ReadonlySet<string>): boolean {
  return choice.m_set_mask !== '' && isMaskActive(choice.m_set_mask, active);
}
