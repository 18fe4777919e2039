import { CTBaseConst } from '../base/CTBaseConst';

/** Notes that something was asked for which this build of the club does not have. */
export function notOffered(name: string): void {
  CTBaseConst.logDEB(`${name} is not offered`)();
}
