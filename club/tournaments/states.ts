/** The states of a tournament, by the numbers that clients know. */
export const states = { announced: 1, open: 2, fewPlayers: 3, tote: 4, underWay: 5, over: 6, cancelled: 7 } as const;

export type State = (typeof states)[keyof typeof states];
