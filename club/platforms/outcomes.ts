import type { Club } from '../Club';

/** How a step on a platform ends. `silence`: no answer ever comes. */
export const OUTCOMES = ['success', 'cancel', 'refusal', 'silence'] as const;
export type Outcome = (typeof OUTCOMES)[number];

/**
 * The steps whose outcome can be chosen, on any platform: the start of its page object, the sign-in, VK's question for
 * access to friends, the lists of friends, an invitation, a payment, a store's word that it is paid, the opening of
 * the store of Yandex Games.
 */
export const STEPS = ['start', 'login', 'rights', 'friends', 'invite', 'pay', 'receipt', 'store'];

/** Any other word takes the choice back: then a box asks the player, and a step without a box succeeds. */
export function chooseOutcome({ faults }: Club, step: string, word: string): void {
  const outcome = OUTCOMES.find((one) => one === word);
  if (outcome) faults.outcomes.set(step, outcome);
  else faults.outcomes.delete(step);
}

/** An address such as `/on/vk?pay=cancel` chooses, too. */
export function chooseOutcomes(club: Club, fields: URLSearchParams): void {
  for (const [step, word] of fields) if (STEPS.includes(step)) chooseOutcome(club, step, word);
}

export function outcomeOf({ faults }: Club, step: string): Outcome {
  return faults.outcomes.get(step) ?? 'success';
}
