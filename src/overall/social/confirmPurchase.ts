import { CTBaseConst } from '../../base/CTBaseConst';
import type { TSetting } from '../../base/clubSettings';
import type { CVLobby } from '../../mlobby/CVLobby';
import { CElementsConst } from '../elements/CElementsConst';
import { CNErrors } from '../network/CNErrors';
import { CTNode } from '../object/CTNode';
import { parseIntDef } from '../object/parseIntDef';

/** What a store's bridge tells of a purchase that could not even begin. */
export const ERROR_PAY_START = -1;

const ERROR_UNNAMED = -1;
const ERROR_UNREADABLE = -2;
/** Milliseconds. A request that was lost with its session never ends by itself. */
const TIME_ANSWER = 60_000;
const REMARKS: ReadonlyMap<number, string> = new Map([
  [100, '\n Error table.'],
  [102, '\n Error sign.'],
  [103, '\n Params errors.'],
]);

/** What the club's script says to a purchase. */
export interface TVerdict {
  /** 0: accepted. */
  readonly code: number;
  /** The tokens of the purchases that are credited, where the store wants them back. */
  readonly value: string;
}

/** Has the script under that setting check a store's receipt. `onEnd` is called once; `step` names it in the log. */
export function confirmPurchase(
  view: CVLobby,
  setting: TSetting,
  form: string,
  step: string,
  onEnd: (verdict: TVerdict) => void,
): void {
  let isOpen = true;
  const end = (error: number, text = ''): void => {
    if (!isOpen) return;
    isOpen = false;
    clearTimeout(timer);
    const verdict = error ? { code: error, value: '' } : readVerdict(text);
    CTBaseConst.logDEB(step, `error = ${verdict.code}${REMARKS.get(verdict.code) ?? ''}`)();
    onEnd(verdict);
  };
  const timer = setTimeout(end, TIME_ANSWER, CNErrors.ERROR_NET_IO);
  const url = CTBaseConst.getParametrStr(setting);
  const body = `${form}&nocash=${CElementsConst.getNoChahe()}`;
  const id = url ? view.lobby().urlSend(url, body, ({ error, context }) => end(error, context?.response ?? '')) : -1;
  if (id < 0) end(CNErrors.ERROR_NET_IO);
}

function readVerdict(text: string): TVerdict {
  const root = new CTNode(text);
  if (root.isName('ok')) return { code: 0, value: root.getAttr('value') };
  const code = root.isName('error') ? parseIntDef(root.getAttr('id')) || ERROR_UNNAMED : ERROR_UNREADABLE;
  return { code, value: '' };
}
