import type { CTNode } from '../../overall/object/CTNode';
import { requestNode } from '../../overall/struct/requestNode';
import { refusalText } from '../refusalText';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';

export interface TTurnirRequest {
  readonly method: string;
  /** What the request says beside the tournament. */
  readonly more?: Readonly<Record<string, string | number>>;
  readonly onAnswer: (answer: CTNode) => void;
  readonly onError: (error: number) => void;
}

/**
 * A request about the entered tournament, waited for under its method's name. A late answer still counts, since the
 * server has acted; one about a tournament that has been left does not.
 */
export function askTurnir(view: CVNavigatorTurnir, { method, more, onAnswer, onError }: TTurnirRequest): void {
  const tur = view.m_tur;
  if (!tur) return;
  const onLate = (answer: CTNode | null): void => {
    if (answer && view.m_tur === tur) onAnswer(answer);
  };
  const onEnd = (error: number, answer: CTNode | null): void => {
    if (!error) onLate(answer);
    else if (view.m_tur === tur) onError(error);
  };
  const request = requestNode('tur', { id: tur.m_id, handle: tur.m_hand, ...more });
  view.m_requests.send(method, request, onEnd, { topic: method, onLate });
}

export function showRefusal(view: CVNavigatorTurnir, error: number): void {
  view.m_turnirs.showErrorMes(refusalText(error));
}
