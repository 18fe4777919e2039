import { CElementsConst } from '../../../overall/elements/CElementsConst';
import { CAPIMailConnection } from '../../../overall/social/CAPIMailConnection';
import type { CVLobby } from '../../CVLobby';
import type { IPayChannel, TPurchase } from '../IPayChannel';
import { getPayStr } from '../priceTexts';
import { tellNoStart } from '../tellNoStart';

/** Paying inside Mail.ru, in its dialog. The client waits for nothing meanwhile. */
export class CTMailPayment implements IPayChannel {
  constructor(private readonly m_view: CVLobby) {}

  pay({ offer, type }: TPurchase): void {
    const order = { service_id: offer.m_id, service_name: getPayStr(type, offer), mailiki_price: offer.m_price };
    CElementsConst.setWindowScrin(false);
    if (!CAPIMailConnection.showDialog(null, order)) tellNoStart(this.m_view);
  }
}
