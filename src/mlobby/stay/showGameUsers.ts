import type { CEGameTools } from '../../overall/elements/tables/CEGameTools';
import { CTEvent } from '../../overall/events/CTEvent';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CTControlGame, type TGameUserAdd, type TGameUsers } from '../../overall/struct/games/CTControlGame';

/** Keeps the panel's lists of players and watchers as the table has them, until the game's host ends. */
export function showGameUsers(control: CTControlGame, tools: CEGameTools, getSelfId: () => string): void {
  control.addEventListeners(
    CTControlGame.EVENT_UPDATE_LIST_USERS,
    CTEvent.CBind(tools, ({ context }: CTEvent<TGameUsers>) => tools.setEls(context.m_pl, context.m_vi, getSelfId())),
    CTControlGame.EVENT_UPDATE_LIST_ADD,
    CTEvent.CBind(tools, ({ context }: CTEvent<TGameUserAdd>) => tools.addEl(context.m_obj, context.m_pl, getSelfId())),
    CTControlGame.EVENT_UPDATE_LIST_DEL,
    CTEvent.CBind(tools, ({ context }: CTEvent<CTUserInfo>) => tools.delEl(context.m_id, getSelfId())),
  );
}
