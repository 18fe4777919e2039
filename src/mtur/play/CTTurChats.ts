import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';
import type { CVNavigatorTurnir } from '../view/CVNavigatorTurnir';
import { CTTurChat } from './CTTurChat';

/** Keeps the player in the chat of whichever tournament the view shows, and follows the links in it. */
export class CTTurChats extends CTObject {
  private m_chat: CTTurChat | null = null;

  constructor(private readonly m_turnir: CVNavigatorTurnir) {
    super();
    this.listenTo(m_turnir.m_game_tools, CElementsConst.EVENT_CLICK_PLAGIN, this.onGoToUrlGame);
  }

  override onDestroy(): void {
    this.close();
    super.onDestroy();
  }

  open(): void {
    const tur = this.m_turnir.m_tur;
    this.close();
    this.m_chat = tur && CTTurChat.open(this.m_turnir, `${tur.m_hand}tur${tur.m_id}`, true);
  }

  close(): void {
    this.m_chat = CTObject.destroyCVObject(this.m_chat);
  }

  private onGoToUrlGame(event: CTEvent<string>): void {
    if (event.context) this.m_turnir.m_lobby.gotoLocationUrl(event.context);
  }
}
