import { CTBaseConst } from '../../../base/CTBaseConst';
import { CElementsConst } from '../../../overall/elements/CElementsConst';
import { CAPIOdnoklassniki } from '../../../overall/social/CAPIOdnoklassniki';
import { callPlatform } from '../../../overall/social/outside';
import type { CVLobby } from '../../CVLobby';
import type { IPayChannel, TPurchase } from '../IPayChannel';
import { getPayStr } from '../priceTexts';
import { tellNoStart } from '../tellNoStart';

const ATTRIBUTES = JSON.stringify([{ param: '1' }]);

/** Paying inside OK, in its box. The client waits for nothing meanwhile. */
export class CTOKPayment implements IPayChannel {
  constructor(private readonly m_view: CVLobby) {}

  pay(purchase: TPurchase): void {
    const isReady = CAPIOdnoklassniki.isInitOK();
    CElementsConst.setWindowScrin(false);
    if (!isReady) CAPIOdnoklassniki.initOKAPI();
    if (!isReady || !showPayment(purchase)) tellNoStart(this.m_view);
  }
}

function showPayment({ offer, type }: TPurchase): boolean {
  const name = getPayStr(type, offer);
  const isShown = callPlatform('FAPI.UI.showPayment', () =>
    CAPIOdnoklassniki.m_FAPI?.UI.showPayment(
      name,
      name,
      String(offer.m_id),
      offer.m_price,
      null,
      ATTRIBUTES,
      null,
      'true',
    ),
  );
  if (!isShown) CTBaseConst.logDEB('JS FAPI.UI.showPayment ERROR !!')();
  return isShown;
}
