import { md5 } from 'js-md5';

/** The parameters of a call to a social network, in the order in which they are sent. */
export type TQueryParams = Readonly<Record<string, string | number>>;

/** Every pair as `name=value`, sorted as whole texts and joined. */
export function joinSorted(pairs: Iterable<readonly [string, string | number]>): string {
  return [...pairs]
    .map(([name, value]) => `${name}=${value}`)
    .sort()
    .join('');
}

export function signQuery(prefix: string, params: TQueryParams, secret: string): string {
  return md5(prefix + joinSorted(Object.entries(params)) + secret);
}

export function toForm(params: TQueryParams): URLSearchParams {
  return new URLSearchParams(Object.entries(params).map(([name, value]) => [name, String(value)]));
}
