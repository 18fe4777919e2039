import { CTBaseConst } from '../../base/CTBaseConst';
import type { TSetting } from '../../base/clubSettings';

/** Settings of the club: the systems in their order, each followed by a comma; where their forms go; the shop's id. */
export const SYSTEMS_PAY_CASH = 'SYSTEMS_PAY_CASH';
export const URL_PAY_FOR_RBK = 'URL_PAY_FOR_RBK';
export const URL_PAY_FOR_YANDEX = 'URL_PAY_FOR_YANDEX';
export const RBK_ESHOP_ID = 'RBK_ESHOP_ID';

export const PAYSYSTEM_RBK_CARDS = 'pay_sys_rbk_cards';
export const PAYSYSTEM_RBK = 'pay_sys_rbk';
export const PAYSYSTEM_YANDEX_CARDS = 'pay_sys_yandex_cards';
export const PAYSYSTEM_YANDEX = 'pay_sys_yandex';

/** A payment system of the web site. */
export interface TWebSystem {
  readonly type: string;
  readonly icon: string;
  /** The setting that holds its address. */
  readonly target: TSetting;
  readonly isCard: boolean;
}

const ICONS = 'img/svg/pay_system/';

/** "pay_sys_webmoney" may stand in the setting too, but has no form and so is never offered. */
const m_paysystems_find: readonly TWebSystem[] = [
  { type: PAYSYSTEM_RBK_CARDS, icon: `${ICONS}cards.svg`, target: URL_PAY_FOR_RBK, isCard: true },
  { type: PAYSYSTEM_RBK, icon: `${ICONS}rbk.svg`, target: URL_PAY_FOR_RBK, isCard: false },
  { type: PAYSYSTEM_YANDEX_CARDS, icon: `${ICONS}cards.svg`, target: URL_PAY_FOR_YANDEX, isCard: true },
  { type: PAYSYSTEM_YANDEX, icon: `${ICONS}yandex.png`, target: URL_PAY_FOR_YANDEX, isCard: false },
];

/** The systems that the club has set up, in its order. */
export function getPaySystems(): TWebSystem[] {
  const setting = CTBaseConst.getParametrStr(SYSTEMS_PAY_CASH);
  const place = ({ type }: TWebSystem): number => setting.indexOf(`${type},`);
  return m_paysystems_find.filter((system) => place(system) >= 0).sort((a, b) => place(a) - place(b));
}
