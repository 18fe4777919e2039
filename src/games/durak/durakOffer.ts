import { CTFunStat } from '../../overall/object/CTFunStat';

/* The lists of cards in the offer of a turn, as the server writes them. */

/** "5:20,21;6:20" says what beats 5 and what beats 6. `cards` are the own ones, `beats` what each of them beats. */
export function readBeats(text: string): { beats: Map<number, number[]>; cards: number[] } {
  const beats = new Map<number, number[]>();
  const cards: number[] = [];
  for (const entry of text.split(';')) {
    const [attack, own, ...rest] = entry.split(':');
    if (own === undefined || rest.length > 0) continue;
    for (const card of CTFunStat.setMas(own)) {
      cards.push(card);
      beats.set(card, [...(beats.get(card) ?? []), CTFunStat.parseIntDef(attack)]);
    }
  }
  return { beats, cards };
}

/** "0" alone: there is nothing to add, but adding can be ended. */
export function readAdds(text: string): number[] {
  return text === '0' ? [] : CTFunStat.setMas(text);
}
