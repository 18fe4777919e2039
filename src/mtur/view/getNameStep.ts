import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CTTurnir } from '../CTTurnir';
import { turText } from '../turText';

const NAMES = new Map<number, string>([
  [CTTurnir.TUR_STEP_OTBOR, CELanguageTurnir.TUR_NAME_TURNIR_STEP_OTBOR],
  [1, CELanguageTurnir.TUR_NAME_TURNIR_STEP_FINAL],
  [2, CELanguageTurnir.TUR_NAME_TURNIR_STEP_SFINAL],
]);

/** The full name of a step; 0 has none. */
export function getNameStep(step: number): string {
  if (step === 0) return '';
  const key = NAMES.get(step) ?? CELanguageTurnir.TUR_NAME_TURNIR_STEP;
  return turText(key, { step });
}
