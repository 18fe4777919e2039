import type { CETableGame } from './CETableGame';
import { planButtons } from './planButtons';

/** The nine buttons that every table has: name, class of the element, key of the label, the view's operation. */
export const SYS_BUTTONS = [
  ['exit', 'eo_game_exit', 'GAMES_BUTTON_EXIT', 'onExit'],
  ['draw', 'eo_game_draw', 'GAMES_BUTTON_DRAW', 'onDraw'],
  ['surrender', 'eo_game_surrender', 'GAMES_BUTTON_SURRENDER', 'onSurrender'],
  ['turn_end', 'eo_game_turn', 'GAMES_BUTTON_TURN_END', 'onTurnEnd'],
  ['pause', 'eo_game_pause', 'GAMES_BUTTON_PAUSE', 'onPause'],
  ['finish_game', 'eo_game_finish', 'GAMES_BUTTON_FINISH_GAME', 'onFinishGame'],
  ['new_round', 'eo_game_continue', 'GAMES_BUTTON_NEW_ROUND', 'onGameContinue'],
  ['new_game', 'eo_game_restart', 'GAMES_BUTTON_NEW_GAME', 'onNewGame'],
  ['score_game', 'eo_game_score', 'GAMES_TEXT_SCORE', 'onScoreGame'],
] as const;

/** Shows and enables the buttons, and starts their countdowns, as the state of the table has it. */
export function followTable(view: CETableGame): void {
  const plans = planButtons(view.m_table, view.getCore().isTurnir());
  for (const [name] of SYS_BUTTONS) {
    const plan = plans[name];
    view.showButton(name, !!plan);
    view.enabledButton(name, !!plan?.enabled);
    const seconds = plan?.seconds;
    if (seconds !== undefined && (plan?.restart || !view.isStartTimerButton(name)))
      view.startTimerButton(name, seconds);
  }
}
