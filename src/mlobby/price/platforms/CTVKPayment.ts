import { CElementsConst } from '../../../overall/elements/CElementsConst';
import { CELanguageConst } from '../../../overall/language/CELanguageConst';
import { CTObject } from '../../../overall/object/CTObject';
import { VKAPIJScript } from '../../../overall/social/VKAPIJScript';
import type { CVLobby } from '../../CVLobby';
import type { IPayChannel, TPurchase } from '../IPayChannel';
import { tellNoStart } from '../tellNoStart';
import { CTPayWait } from './CTPayWait';

const RESULTS = [VKAPIJScript.EVENT_ONORDERSUCCESS, VKAPIJScript.EVENT_ONORDERCANCEL, VKAPIJScript.EVENT_ONORDERFAIL];

/** Paying inside VK, in its order box. However that ends, VK has told the player, and tells the club. */
export class CTVKPayment extends CTObject implements IPayChannel {
  private readonly m_wait: CTPayWait;

  constructor(private readonly m_view: CVLobby) {
    super();
    this.m_wait = new CTPayWait(m_view, () => undefined);
    for (const type of RESULTS) this.listenTo(VKAPIJScript.getObjVK(), type, this.onResultOrderBox);
  }

  override onDestroy(): void {
    this.m_wait.close();
    super.onDestroy();
  }

  pay({ offer }: TPurchase): void {
    CElementsConst.setWindowScrin(false);
    if (VKAPIJScript.isInitVK()) {
      this.m_wait.show(CELanguageConst.LOBBY_WINDOW_BUTTON_CANCEL);
      if (!VKAPIJScript.showOrderBox({ type: 'item', item: String(offer.m_id) })) tellNoStart(this.m_view);
    } else {
      VKAPIJScript.initVK(this.m_view.lobby().core.paramGet('access_token') ?? '');
      tellNoStart(this.m_view);
    }
  }

  private onResultOrderBox(): void {
    this.m_wait.close();
  }
}
