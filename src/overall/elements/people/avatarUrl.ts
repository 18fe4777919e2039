import { CTBaseConst } from '../../../base/CTBaseConst';

const UPLOADED_PHOTO = 0;
const SOCIAL_PHOTO = 9;
/** Numbers that players may choose begin with this many; 9 and 10 are no pictures to choose. */
const FIRST_AVATARS = 8;
const AFTER_SOCIAL_PHOTO = 11;

/**
 * Where the picture of that number lies for that player. `base`: the address of the photos, empty where the club has
 * none; `count`: how many built-in pictures there are.
 */
export function avatarUrl(image: number, uid: string | number, base: string, count: number): string {
  if (base && image === UPLOADED_PHOTO) return photoUrl(uid, base, 8, '.jpg');
  if (base && image === SOCIAL_PHOTO) return photoUrl(uid, base, 9, 'soc.jpg');
  const isDrawn = image >= 1 && image <= count && !isPhoto(image);
  return `img/svg/avatars/avatar_${isDrawn ? image : 1}.svg`;
}

export function isPhoto(image: number): boolean {
  return image === UPLOADED_PHOTO || image === SOCIAL_PHOTO;
}

function photoUrl(uid: string | number, base: string, digits: number, end: string): string {
  const name = String(uid).padStart(digits, '0').slice(-digits);
  return `${base}/${name.slice(-2)}/${name}${end}`;
}

/** The picture numbers that a player may choose from, in the chooser's order. */
export function avatarChoices(count: number): number[] {
  const first = numbers(1, Math.min(count, FIRST_AVATARS));
  if (!CTBaseConst.isSocials()) return first;
  const all = [...first, ...numbers(AFTER_SOCIAL_PHOTO, count), SOCIAL_PHOTO];
  return CTBaseConst.isSocialsOK() ? all : [UPLOADED_PHOTO, ...all];
}

function numbers(from: number, to: number): number[] {
  return Array.from({ length: Math.max(0, to - from + 1) }, (_, i) => from + i);
}
