import { CTObject } from '../../overall/object/CTObject';
import { CVObject } from '../../visuals/CVObject';
import type { TGetText } from '../cards/cardNames';
import { BIDS } from './elements/bids';
import { CEPrefOrder } from './elements/CEPrefOrder';
import { WORDS, writeSign } from './preferenceTexts';

/** The last word of a seat, which stays beside it: a sign for a numbered bid, else the word. The seat's view owns it. */
export class CEPrefSay extends CTObject {
  private readonly m_cont_order: CEPrefOrder;
  /** 0 = nothing said. */
  private m_cur_order = 0;

  constructor(
    sign: Element | null,
    private readonly m_text_order: Element | null,
    private readonly m_getText: TGetText,
  ) {
    super();
    this.m_cont_order = new CEPrefOrder(sign);
    this.show();
  }

  override onDestroy(): void {
    this.m_cont_order.destroy();
    super.onDestroy();
  }

  /** Without a code the same once more, as for another language. */
  show(order = this.m_cur_order): void {
    this.m_cur_order = order;
    const [bid, word] = [BIDS.get(order), WORDS[order]];
    this.m_cont_order.setText(bid ? writeSign(bid, this.m_getText) : '');
    this.m_cont_order.setMasti(bid?.icon);
    this.m_text_order?.replaceChildren(word ? this.m_getText(word) : '');
    CVObject.setVisibleD(this.m_cont_order.display(), order !== 0 && !word);
    CVObject.setVisibleD(this.m_text_order, !!word);
  }
}
