import type { TListener } from '../../overall/events/CTEvent';

/** A message box of a table by text keys. Without `no` it has only OK. Countdowns are seconds. */
export interface TBox {
  readonly name: string;
  readonly text: string;
  /** Follows the text where coins are played for, and names them: who came by "Quick game" has not seen the stake yet. */
  readonly stake?: string;
  readonly yes: string;
  readonly no?: string;
  readonly timeYes?: number;
  readonly timeNo?: number;
  readonly onYes?: TListener | null;
  readonly onNo?: TListener | null;
  /** It finds the player busy with something else: it leaves the focus there, and a press under way answers nothing. */
  readonly isUnasked?: boolean;
  /** On phones it takes the room of the button that has opened it, and leaves board and cards in view. */
  readonly isAside?: boolean;
}

/** What is only told. */
export type TNotice = Pick<TBox, 'name' | 'text'>;

/** What the buttons of a question do. `watch`: the player only watches and is asked nothing. */
export type TAnswers = [onYes: TListener | null, onNo: TListener | null, watch?: boolean];

/** What players ask each other. `text` is for the other players, `watch` for watchers. */
export type TAsk = Pick<TBox, 'name' | 'text' | 'stake' | 'timeNo'> & { readonly watch: string };

const OK = 'LOBBY_WINDOW_BUTTON_OK';

/** Its text is no key, and comes with the call. */
export const ERROR: TBox = { name: 'LOBBY_NAME_WINDOW_ERROR', text: '', yes: OK };

/** Two players of the table have the same address. */
export const SAME_IP: TNotice = { name: 'LOBBY_NAME_WINDOW_WARNING', text: 'GAMES_TEXT_WARNING_IP' };
export const BLOCKED_IP: TNotice = { name: 'LOBBY_NAME_WINDOW_ERROR', text: 'GAMES_TEXT_BLOCK_IP' };

/** It goes by itself: the own clock may run. */
export const DECLINED: TBox = {
  name: 'LOBBY_NAME_WINDOW_MESSAGE',
  text: 'GAMES_WIN_DECLINE_TEXT_OFFER',
  yes: OK,
  timeYes: 3,
};

/** At a table silence means no. */
export const OFFER: TBox = {
  name: 'GAMES_WIN_OFFER_NAME',
  text: 'GAMES_WIN_OFFER_TEXT',
  yes: 'GAMES_WIN_OFFER_OK',
  no: 'GAMES_WIN_OFFER_CANCEL',
  timeNo: 20,
  stake: 'GAMES_WIN_OFFER_STAKE',
};

/** A tournament game begins by itself when nobody answers. */
export const TURNIR_OFFER: TBox = {
  name: OFFER.name,
  text: 'TURNIR_GAMES_WIN_OFFER_TEXT',
  yes: OFFER.yes,
  timeYes: 40,
};

/** Another player wants one more game, while this one may still be reading the result. */
export const ACCEPTED: TBox = {
  ...OFFER,
  text: 'GAMES_WIN_ACCEPT_TEXT',
  yes: 'GAMES_WIN_ACCEPT_OK',
  isUnasked: true,
};

export const SURRENDER: TAsk = {
  name: 'GAMES_WIN_SURRENDER_NAME',
  text: 'GAMES_WIN_SURRENDER_TEXT',
  watch: 'GAMES_WIN_SURRENDER_TEXT_WATCH',
  timeNo: 15,
};

export const DRAW: TAsk = {
  name: 'GAMES_WIN_DRAW_NAME',
  text: 'GAMES_WIN_DRAW_TEXT',
  watch: 'GAMES_WIN_DRAW_TEXT_WATCH',
  timeNo: 15,
};

/** A draw, which costs nothing; a game in which it does has texts of its own. */
export const FINISH: TAsk = {
  name: 'GAMES_WIN_FINISH_NAME',
  text: 'GAMES_WIN_FINISH_TEXT',
  stake: 'GAMES_WIN_FINISH_COST',
  watch: 'GAMES_WIN_FINISH_TEXT_WATCH',
  timeNo: 30,
};

/** The own player confirms a request before the others are asked. */
export const CONFIRM_DRAW: TBox = {
  name: DRAW.name,
  text: 'GAMES_WIN_DRAW_TEXT_SET',
  yes: 'GAMES_WIN_DRAW_OK_SET',
  no: 'LOBBY_WINDOW_BUTTON_CANCEL',
  timeNo: 20,
  isAside: true,
};

/** In a pause between deals its button lies beside "Continue", and who is ahead or behind has something to lose. */
export const CONFIRM_FINISH: TBox = {
  ...CONFIRM_DRAW,
  name: FINISH.name,
  text: 'GAMES_WIN_FINISH_TEXT_SET',
  stake: FINISH.stake,
};

/** It takes the whole stake, also where a lost game costs less. */
export const CONFIRM_SURRENDER: TBox = {
  ...CONFIRM_DRAW,
  name: SURRENDER.name,
  text: 'GAMES_WIN_SURRENDER_TEXT_SET',
  stake: 'GAMES_WIN_SURRENDER_COST',
  yes: 'GAMES_WIN_SURRENDER_OK_SET',
};

/** Another player's request: a player answers it, a watcher is only told. */
export function ask(request: TAsk, ...[onYes, onNo, watch]: TAnswers): TBox {
  const { name, text, stake, timeNo } = request;
  if (watch) return { name, text: request.watch, yes: OK };
  const [yes, no] = ['GAMES_WIN_ALL_ACCEPT', 'GAMES_WIN_ALL_DICLAIN'];
  return { name, text, stake, yes, no, timeNo, onYes, onNo, isUnasked: true };
}
