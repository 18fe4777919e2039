import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTDemand } from '../../overall/object/CTDemand';
import type { CVLobby } from '../CVLobby';
import { CTWebPayment } from './CTWebPayment';
import type { IPayChannel } from './IPayChannel';
import { tellNoStart } from './tellNoStart';

type TCode = CTDemand<new (view: CVLobby) => IPayChannel>;

/** A platform's channel is fetched on that platform only. */
const CHANNELS: readonly [isHere: () => boolean, code: TCode][] = [
  [CTBaseConst.isGooglePlay, new CTDemand(async () => (await import('./platforms/CTGooglePayment')).CTGooglePayment)],
  [CTBaseConst.isAppYandex, new CTDemand(async () => (await import('./platforms/CTYandexPayment')).CTYandexPayment)],
  [CTBaseConst.isSocialsVK, new CTDemand(async () => (await import('./platforms/CTVKPayment')).CTVKPayment)],
  [CTBaseConst.isSocialsML, new CTDemand(async () => (await import('./platforms/CTMailPayment')).CTMailPayment)],
  [CTBaseConst.isSocialsOK, new CTDemand(async () => (await import('./platforms/CTOKPayment')).CTOKPayment)],
];

/** Facebook sells nothing. */
function refusePayment(view: CVLobby): void {
  CElementsConst.setWindowScrin(false);
  tellNoStart(view);
}

/** The club's own site, not an application or the frame of a social network. */
export function isWebPayment(): boolean {
  return !CTBaseConst.isSocials() && !CTBaseConst.isGooglePlay() && !CTBaseConst.isAppYandex();
}

/** Makes a channel of the platform that the client runs on; null when its code does not come. */
export function openPayChannel(view: CVLobby, onOpen: (channel: IPayChannel | null) => void): void {
  const [, code] = CHANNELS.find(([isHere]) => isHere()) ?? [];
  if (code) void code.load().then((Channel) => onOpen(Channel && new Channel(view)));
  else onOpen(isWebPayment() ? new CTWebPayment(view) : { pay: () => refusePayment(view) });
}
