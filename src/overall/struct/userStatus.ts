/** Status names as the server writes them, by their numeric id. */
export const STATUS_SERVER_IDS: readonly string[] = [
  '',
  'ordinary',
  'preferred',
  'vip',
  'blocked',
  'club',
  'gold',
  'club_eu',
  'vip_gold',
  'vip_platinum',
];

/** Statuses from the lowest to the highest; a name that is not listed ranks lowest. */
export const STATUS_SORT_RANG: readonly string[] = ['blocked', 'ordinary', 'club', 'vip', 'gold'];

const WHITE = 0xffffff;
const MASKS: Readonly<Record<string, number>> = { ordinary: 1, club: 2, vip: 4 };

export function getStatusMask(status: string): number {
  return Object.hasOwn(MASKS, status) ? MASKS[status] : 0;
}

/** The mask of a name in a tournament's list of allowed statuses. */
export function getStatusByName(name: string): number {
  return name === 'any' ? 0xff : getStatusMask(name);
}

/** The tariff letter that buys the status. */
export function getPayTypeOfStatus(status: string): string {
  if (status === 'club') return 'w';
  return status === 'vip' ? 'g' : '';
}

/** The status that a tariff letter buys. */
export function getStatusPayType(letter: string): string {
  if (letter === 'w') return 'club';
  return letter === 'g' ? 'vip' : '';
}

export function getIdStatus(status: string): number {
  return Math.max(STATUS_SERVER_IDS.indexOf(status), 0);
}

export function getRangStatus(status: string): number {
  return Math.max(STATUS_SORT_RANG.indexOf(status), 0);
}

export function getColorNick(status: string, color: number): number {
  return status === 'club' || status === 'vip' ? color : WHITE;
}

export function getColorText(status: string, color: number): number {
  return status === 'vip' ? color : WHITE;
}

function byStatus(status: string, club: number, vip: number, other: number): number {
  if (status === 'club') return club;
  return status === 'vip' ? vip : other;
}

export function getMaxRowFriends(status: string): number {
  return byStatus(status, 20, 100, 10);
}

export function getMaxRowBlack(status: string): number {
  return byStatus(status, 20, 100, 5);
}

/** The style class of a nick. */
export function getClassNameStatus(status: string): string {
  return status === 'club' || status === 'vip' ? `vmcl_av_nick_${status}` : 'vmcl_av_nick_orinary';
}
