import { Point } from '../../overall/object/Point';
import { CVObject } from '../../visuals/CVObject';
import { EBase } from '../../visuals/EBase';
import { writeText } from '../../visuals/writePart';
import { CECardsHand } from '../cards/CECardsHand';
import { CECoins } from '../coins/CECoins';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import { CEPokersAvatar } from './CEPokersAvatar';
import { chipTemplate } from './chipStacks';

/** Finds a part of a table's drawing by its class. */
export type TFindPart = (className: string) => Element | null;

const OUT_ALFA = '0.4';

/** The parts of one seat in the drawing of a poker table. The table itself and the history both draw with them. */
export class CEPokersSeat {
  readonly m_avatar: CEPokersAvatar;
  readonly m_hand: CECardsHand;
  readonly m_diller: Element | null;
  /** The chips before the player. */
  readonly m_coins: CECoins;
  private readonly m_combs_t: Element | null;
  /** Where these chips enter the bank, in the coordinates of what holds the bank. */
  readonly m_pos_bank: Point | null;

  constructor(find: TFindPart, pos: number, base: CTBaseGame) {
    const mark = find(`eo_coins_inbank_${pos}`);
    this.m_avatar = new CEPokersAvatar(find(`eo_place_${pos}`) as Element);
    this.m_hand = new CECardsHand(find(`eo_hand_${pos}`));
    this.m_diller = find(`eo_diller_${pos}`);
    this.m_coins = new CECoins(find(`eo_coins_${pos}`), chipTemplate(base));
    this.m_combs_t = find(`eo_text_combos_${pos}`);
    this.m_pos_bank = mark && new Point(EBase.getAttribute(mark, 'x', 0), EBase.getAttribute(mark, 'y', 0));
    mark?.remove();
    this.m_hand.setTypeSort(CECardsHand.SORT_UNSORT);
    this.m_avatar.showTime(false);
    this.showDiller(false);
    this.setCombs('');
  }

  destroy(): void {
    for (const part of [this.m_avatar, this.m_hand, this.m_coins]) part.destroy();
  }

  clear(): void {
    this.m_hand.clearCards();
    this.m_coins.clearCoins();
    this.setCombs('');
  }

  showDiller(show: boolean): void {
    CVObject.setVisibleD(this.m_diller, show);
  }

  setCombs(text: string): void {
    writeText(this.m_combs_t, text);
  }

  /** A player who sits out is pale. */
  showOut(isOut: boolean): void {
    this.m_avatar.displaySVG()?.style.setProperty('opacity', isOut ? OUT_ALFA : '');
  }

  setHandOpacity(opacity: string): void {
    this.m_hand.displaySVG()?.style.setProperty('opacity', opacity);
  }
}
