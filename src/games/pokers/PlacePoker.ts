/*
 * Draws one seat of a finished hand from the nodes of the message that ended it. showUser fills in
 * who sat there, and parseGame how the hand ended for them.
 */
import type { CTNode } from '../../overall/object/CTNode';
import { childNode, readInt, readText } from '../../overall/struct/requestNode';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { CEPokersSeat } from './CEPokersSeat';
import { SEAT } from './CTPokersConst';
import { getViewCombs } from './getViewCombs';
import { optList } from './readAttrs';

/** A seat in the window of past hands. Its chips are what the player has won. */
export class PlacePoker extends CEPokersSeat {
  override clear(): void {
    super.clear();
    this.m_avatar.setCoins(0);
    this.m_avatar.visible_d = false;
  }

  showUser(user: CTNode, base: CTBaseGame): void {
    const uid = readInt(user, 'uid');
    this.m_avatar.visible_d = uid > 0;
    // A uid of 0 or less means that nobody sat here, and the avatar stays hidden.
    if (uid <= 0) return;
    const url = base.getUrlAvatar(user.getAttr('icon'), uid);
    this.m_avatar.sitPlay(url, readText(user, 'nick'), user.getAttr('status'), String(uid), user.getAttr('things'));
  }

  parseGame(place: CTNode, chip_price: number, base: CTBaseGame): void {
    const [game, cards] = [childNode(place, 'game'), childNode(place, 'cards')];
    // The inherited clear is called on purpose: the one of this class would also hide the avatar
    // that showUser may have filled.
    super.clear();
    if (!game) return;
    this.m_coins.setCoins(readInt(game, 'win'), chip_price);
    this.m_avatar.setCoins(readInt(game, 'balance'));
    this.showOut(game.getAttr('stat') === SEAT.OUTGAME);
    // Without cards the win and the balance still show, but hand and combination stay empty.
    if (!cards) return;
    this.m_hand.setCards(optList(cards, 'deal') ?? []);
    this.setCombs(getViewCombs(base, optList(cards, 'combs') ?? []));
  }
}
