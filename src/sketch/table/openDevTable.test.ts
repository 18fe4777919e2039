import { expect, test, vi } from 'vitest';
import { readLobbyPage } from '../../base/readLobbyPage';
import { CTAnimationCore } from '../../games/sdk/anim/CTAnimationCore';
import { CTTableConst as S } from '../../games/sdk/CTTableConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import type { DevPlaceView } from './DevPlaceView';
import type { DevTableView } from './DevTableView';
import { openDevTable } from './openDevTable';

/** What the player presses when the recording waits for a request. */
const ANSWERS: Record<string, [selector: string, event: string]> = {
  gaccept: ['.vm_cl_layer_modal .vm_eo_ok_view', 'click'],
  rd_accept: ['.eo_game_continue', 'click'],
  dw_: ['.vm_cl_layer_modal .vm_eo_cancel_view', 'click'],
};

test('a recorded game runs through the host to its result, and leaves nothing behind', async () => {
  CTEvent.initMOUSE_CLICK(false);
  readLobbyPage(await (await fetch('/sketch/lobby.html')).text());
  const stage = document.body.appendChild(document.createElement('div'));
  const { game, host, server } = openDevTable(stage, 100);
  const getView = (): DevTableView => game.m_table?.getTableV() as DevTableView;
  const getHands = (): number[][] => getView().m_places_v.map((seat: DevPlaceView) => seat.m_hand.getCards());
  let refused = 0;
  const answer = (method: string): void => {
    const [selector, event] = ANSWERS[method];
    const button = stage.querySelector(selector);
    // a question takes no press while it is new
    if (button?.closest('[aria-disabled]')) setTimeout(answer, 100, method);
    else button?.dispatchEvent(new MouseEvent(event, { bubbles: true }));
  };
  server.onWait = (method) => {
    // the table is at once where its animations would have led
    getView()?.stopAnimQueue();
    if (method === 'tn_make') {
      expect(getHands().map((cards) => cards.length)).toEqual([6, 6, 6, 5]);
      expect(game.m_table?.isState(S.STATE_TURN_OFFER)).toBe(true);
      refused++;
      const [own] = getView().m_places_v;
      const card = own.m_hand.getObjCard(own.m_hand.getPosCards([10])[0])?.m_obj;
      own.m_hand.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, { id: 10, card }));
    } else {
      answer(method);
    }
  };
  await vi.waitFor(() => expect(stage.querySelectorAll('.eo_result_table tr')).toHaveLength(5), 10_000);
  getView().stopAnimAtOnce();
  expect([refused, getHands()[0].length, getView().m_bank.getValue()]).toEqual([2, 5, 250]);
  host.destroy();
  expect([stage.children.length, CTAnimationCore.isEmpty()]).toEqual([0, true]);
  expect(CElementsConst.m_global_timer.isListType(CTTimerEvent.TIMER)).toBe(false);
});
