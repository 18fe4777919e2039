import type { TestClub } from '../club/testClient';
import type { IVisitor } from './IVisitor';
import type { Visitor } from './Visitor';

/** The hand has taken up an offer: its cards are lit or dark. */
const OFFER = '.eo_hand_0 [href="#vm_lib_card_black"]';
export const CARD = '.eo_hand_0 [role=button]';
export const RESULT = '.eo_result_table';
/** What can be pressed in a turn, the likeliest first: a light on the table, a card, a word. */
const MOVES = ['.eo_beats [role=button]', CARD, '.eo_endadd', '.eo_take'];

/** Plays the first card that is lit. On a phone the first tap only raises it. */
export async function playCard(visitor: IVisitor): Promise<void> {
  if (visitor.isTouching) await visitor.press(CARD);
  await visitor.press(CARD);
}

/** Presses whatever is lit, until the game has ended or so many cards were played. */
export async function playDurak(club: TestClub, visitor: Visitor, cards = Number.POSITIVE_INFINITY): Promise<void> {
  while (!(await visitor.isSeen(RESULT)) && (await countPlayed(club)) < cards) {
    await visitor.sees(`:is(${OFFER}, .eo_endadd, ${RESULT})`);
    for (const move of MOVES) if (await visitor.tap(move)) break;
  }
}

/** The cards that the club's players have sent to their tables. */
export async function countPlayed(club: TestClub): Promise<number> {
  const arrived = await club.run<{ path: string; request: string }[]>('arrived');
  return arrived.filter(({ path, request }) => path.endsWith('/tn_make') && / (set|add|beat)="/.test(request)).length;
}
