import { CTEvent, type TListener } from '../events/CTEvent';

/** Calls back with what there is to report; what is null is left out. */
export function runAction(fun: TListener, ...data: unknown[]): void {
  const given = data.filter((one) => one !== null && one !== undefined);
  CTEvent.CBind_apply(CTEvent.CBind(fun.thisArg, fun.callback, [...given, ...fun.args]));
}
