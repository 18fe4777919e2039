import type { CTTitle } from '../../overall/struct/navigator/CTTitle';

/** The titles that the order names come first, in that order; the others follow as they stand in the file. */
export function sortTitles(titles: readonly CTTitle[], order: readonly string[] | null): CTTitle[] {
  const rest = [...titles];
  const named = (order ?? []).flatMap((name) => {
    const place = rest.findIndex((title) => title.m_name === name);
    return place < 0 ? [] : rest.splice(place, 1);
  });
  return [...named, ...rest];
}
