import { CELanguageConst } from '../../language/CELanguageConst';

const FINAL_STEP = 1;
const QUALIFYING_STEP = 100;

/** The step of a tournament, short enough for a cell. */
export function getStepName(step: number): string {
  if (step === FINAL_STEP) return CELanguageConst.getLanguageStr('TUR_NAME_TURNIR_STEP_FIN');
  if (step === QUALIFYING_STEP) return CELanguageConst.getLanguageStr('TUR_NAME_TURNIR_STEP_OTB');
  return step > 0 ? `1/${step}` : '';
}
