import { type Card, rankOf, suitOf } from '../cards';
import { type Choice, choiceOf, type Durak, type Move } from './rules';

/** The move of a robot, which looks at its own hand, the table and the trump only. Null when it is not asked. */
export function chooseMove(game: Durak, seat: number): Move | null {
  const choice = choiceOf(game, seat);
  if (!choice) return null;
  const hand = game.hands[seat] ?? [];
  if (choice.lead) return { kind: 'lead', card: cheapest(game, choice.lead, hand) };
  return choice.beat ? defend(game, choice, hand) : add(game, choice, hand);
}

/** What a card is worth to its holder: trumps most, and a little less when it has a twin to go with it. */
function worth({ trump }: Durak, card: Card, hand: readonly Card[]): number {
  const twins = hand.filter((other) => rankOf(other) === rankOf(card)).length - 1;
  return suitOf(card) === suitOf(trump) ? rankOf(card) + 13 : rankOf(card) - twins * 1.5;
}

function cheapest(game: Durak, cards: readonly Card[], hand: readonly Card[]): Card {
  return cards.reduce((best, card) => (worth(game, card, hand) < worth(game, best, hand) ? card : best));
}

function defend(game: Durak, { beat = [], transfer }: Choice, hand: readonly Card[]): Move {
  if (transfer) {
    const card = cheapest(game, transfer, hand);
    if (suitOf(card) !== suitOf(game.trump) || game.deck.length === 0) return { kind: 'transfer', card };
  }
  const plan = planDefence(game, beat, hand);
  const [first] = plan ?? [];
  return !first || isTooDear(game, plan ?? []) ? { kind: 'take' } : first;
}

type Beat = Extract<Move, { kind: 'beat' }>;

/** A card for every open attack card, the hardest first; null when one cannot be beaten. */
function planDefence(game: Durak, beat: NonNullable<Choice['beat']>, hand: readonly Card[]): Beat[] | null {
  const plan: Beat[] = [];
  for (const { attack, by } of [...beat].sort((one, other) => one.by.length - other.by.length)) {
    const free = by.filter((card) => plan.every((step) => step.card !== card));
    if (free.length === 0) return null;
    plan.push({ kind: 'beat', card: cheapest(game, free, hand), attack });
  }
  return plan;
}

/** While there is a deck to draw from, a good trump is worth more than a small trick. */
function isTooDear(game: Durak, plan: readonly Beat[]): boolean {
  if (game.deck.length < 6) return false;
  const trumps = plan.filter(
    ({ card, attack }) => suitOf(card) === suitOf(game.trump) && rankOf(card) - rankOf(attack) > 2,
  );
  return trumps.some(({ card }) => rankOf(card) >= 11) && game.pairs.length < 3;
}

function add(game: Durak, { add: cards = [] }: Choice, hand: readonly Card[]): Move {
  if (cards.length === 0) return { kind: 'end' };
  const card = cheapest(game, cards, hand);
  const isTrump = suitOf(card) === suitOf(game.trump);
  const isWelcome = game.deck.length === 0 ? !isTrump || hand.length <= 2 : !isTrump && rankOf(card) < 11;
  return isWelcome ? { kind: 'add', card } : { kind: 'end' };
}
