import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';

/** How a button of the table is to be: shown when it is listed. */
export interface TButtonPlan {
  readonly enabled: boolean;
  /** Seconds until it presses itself; 0: it waits. */
  readonly seconds?: number;
  /** The countdown begins anew each time; any other runs through. */
  readonly restart?: boolean;
}
export type TButtonPlans = Partial<Record<string, TButtonPlan>>;

/** Seconds until a player who does nothing goes on. */
const LEAVE_MATCH = 30;
const NEXT_MATCH_GAME = 60;
const FIRST_ROUND = 5;
const NEXT_ROUND = { turnir: 15, table: 60 };

/** Which of the system buttons a table shows, by what is known of it. */
export function planButtons(table: CTTableGame, turnir: boolean): TButtonPlans {
  const plans: TButtonPlans = { exit: { enabled: true }, score_game: { enabled: true } };
  if (table.isWatcher()) return plans;
  if (table.isGameRun()) return Object.assign(plans, planTurn(table), planRound(table, turnir));
  if (turnir && table.isEndSparing() && !table.isGameExit()) plans.exit = { enabled: true, seconds: LEAVE_MATCH };
  else if (table.isState(CTTableConst.STATE_GAME_END | CTTableConst.STATE_OFFER))
    plans.new_game = turnir ? { enabled: true, seconds: NEXT_MATCH_GAME } : { enabled: true };
  return plans;
}

/** Only who is to move may ask for a draw or give up. */
function planTurn(table: CTTableGame): TButtonPlans {
  const isTurn = table.isState(CTTableConst.STATE_TURN_OFFER);
  return {
    draw: { enabled: isTurn && table.isSendDrawRequest() },
    surrender: { enabled: isTurn && table.isSendSurrenderRequest() },
  };
}

function planRound(table: CTTableGame, turnir: boolean): TButtonPlans {
  const isFirst = table.isState(CTTableConst.STATE_ROUND_BEGIN);
  const isPause = (isFirst || table.isState(CTTableConst.STATE_ROUND_END)) && table.isState(CTTableConst.STATE_OFFER);
  if (!isPause || table.isState(CTTableConst.STATE_TURN_OFFER)) return {};
  const patience = isFirst ? FIRST_ROUND : NEXT_ROUND[turnir ? 'turnir' : 'table'];
  const seconds = table.m_votes.isOpen ? 0 : patience;
  const next: TButtonPlans = { new_round: { enabled: true, seconds, restart: true } };
  return turnir ? next : { ...next, finish_game: { enabled: table.isSendFinishRequest() } };
}
