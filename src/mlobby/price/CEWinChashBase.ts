import { CTBaseConst } from '../../base/CTBaseConst';
import { CEComboList } from '../../overall/elements/lists/CEComboList';
import { CEDialogWinOk } from '../../overall/elements/windows/CEDialogWinOk';
import { CTEvent } from '../../overall/events/CTEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { isolateNick } from '../../overall/object/isolateNick';
import type { CTSession } from '../../overall/struct/CTSession';
import { CTUser } from '../../overall/struct/user/CTUser';
import { CVObject } from '../../visuals/CVObject';
import type { CVLobby } from '../CVLobby';
import { showFailure } from '../lobbyWindows';
import { CEPayElement } from './CEPayElement';
import { CEPriceColumn } from './CEPriceColumn';
import type { IPayChannel } from './IPayChannel';
import { PriceData } from './PriceData';
import { isWebPayment, openPayChannel } from './payChannels';
import { boolSortPrice, getPricePath, readPrices, type TPrices } from './readPrices';

/** The columns: how their parts are called, what they sell, and its payment type. */
const COLUMNS = [
  { part: 'coin', code: PriceData.CODE_COINS, type: CTUser.TYPE_PAY_TARIF_COINS },
  { part: 'club', code: CTUser.STATUS_CLUB, type: CTUser.TYPE_PAY_TARIF_STAT_CL },
  { part: 'vip', code: CTUser.STATUS_VIP, type: CTUser.TYPE_PAY_TARIF_STAT_VIP },
];
const STATUS_TITLES = ['eo_name_club', 'eo_name_vip'];
const STATUS_PARTS = ['eo_status_name', 'eo_list_status_header', 'eo_list_status_btns'];
/** After these the player may afford other things, or be limited no more. */
const USER_EVENTS = [
  CTUser.EVENT_BALANCE_VIRT_GET,
  CTUser.EVENT_PROFILE_LOAD,
  CTUser.EVENT_PROFILE_SAVE,
  CTUser.EVENT_DEPOSIT_CHECK,
];

/**
 * The cash window: coins and statuses for money, for the player or for somebody else, and statuses for coins. The cash
 * tab holds one, and the lobby opens others. "change" tells that a status for coins was chosen; context: its
 * `CTStatusPrice`.
 */
export class CEWinChashBase extends CEDialogWinOk {
  static readonly DEF_ID_WINDOW = 'vm_dialog_win_cash_base';

  private readonly m_columns = COLUMNS.map(({ part, type }) => {
    const root = this.requirePart(`eo_column_${part}`);
    return new CEPriceColumn(root, `eo_template_${part}`, (offer) => this.onClickPay(offer, type));
  });
  private readonly m_statuses = new CEComboList<CEPayElement>(this.requirePart('eo_list_status_btns'));
  private m_view: CVLobby | null = null;
  private m_user: CTUser | null = null;
  private m_channel: IPayChannel | null = null;
  /** The other player for whom things are bought; 0: nobody. */
  private m_uid_to = 0;
  private m_nick_to = '';
  private m_prices: TPrices | null = null;
  private m_loading = false;

  initCash(view: CVLobby, session: CTSession, nick_to = '', uid_to = 0, auto_remov = false): boolean {
    this.initOK('', '', auto_remov);
    this.m_view = view;
    this.m_user = session.user;
    const isForOther = uid_to > 0 && uid_to !== this.m_user?.id;
    [this.m_uid_to, this.m_nick_to] = isForOther ? [uid_to, nick_to] : [0, ''];
    if (isForOther) this.hide(STATUS_PARTS);
    if (CTBaseConst.isPlatformVKNativeIOS()) this.hide(['eo_columns_coins_pay', 'eo_coins_name']);
    if (!isWebPayment()) this.hide(['vm_eo_pay_imgs']);
    for (const title of STATUS_TITLES) this.listenElement(this.requirePart(title), 'click', this.onClickStatusInfo);
    for (const type of USER_EVENTS) this.m_user?.addEventListener(type, CTEvent.CBind(this, this.updateUserData));
    this.m_statuses.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onClickStatusPay));
    this.updateLanguage();
    this.updateUserData();
    if (CTBaseConst.isReSizeRem()) this.setFullScreenWin();
    return true;
  }

  override onDestroy(): void {
    for (const title of STATUS_TITLES) this.unlistenElement(this.requirePart(title), 'click', this.onClickStatusInfo);
    for (const type of USER_EVENTS) this.m_user?.removeEventListener(type, CTEvent.CBind(this, this.updateUserData));
    for (const part of [this.m_channel, this.m_statuses, ...this.m_columns]) part?.destroy?.();
    this.m_view = null;
    super.onDestroy();
  }

  /** Fetches the prices, unless they are there or on their way. */
  initPrice(): void {
    if (this.m_prices || this.m_loading || !this.m_view) return;
    this.m_loading = true;
    if (this.m_channel) this.prepare(this.m_channel);
    else openPayChannel(this.m_view, (channel) => this.prepare(channel));
  }

  /** The texts that never change stand in the template. */
  override updateLanguage(): void {
    const { getLanguageStr, LOBBY_CASH_WIN_NAME_TEXT, PROVODNIK_B_CLOSE } = CELanguageConst;
    super.updateLanguage(getLanguageStr(LOBBY_CASH_WIN_NAME_TEXT), getLanguageStr(PROVODNIK_B_CLOSE));
    const heading = this.m_uid_to ? nameRecipient(this.m_nick_to) : getLanguageStr(LOBBY_CASH_WIN_NAME_TEXT);
    this.getHtmlObject('eo_coins_name')?.replaceChildren(heading);
    for (const part of [this.m_statuses, ...this.m_columns]) part.updateLanguage();
  }

  updateUserData(): void {
    const user = this.m_user;
    if (!user || !this.m_view) return;
    const offers = this.getOffers();
    for (const [place, { code }] of COLUMNS.entries()) {
      this.m_columns[place].setOffers(offers.filter(({ m_code }) => m_code === code));
    }
    for (const row of this.m_statuses.getListElements()) row.updateData(user);
    this.m_display?.classList.toggle('vmcl_cash_limited', !this.m_view.lobby().getLimit());
  }

  private getOffers(): PriceData[] {
    const isLimited = !this.m_view?.lobby().getLimit();
    return this.m_prices?.offers.filter(({ m_limit }) => isLimited || !m_limit) ?? [];
  }

  private prepare(channel: IPayChannel | null): void {
    const onEnd = (isReady: boolean): void => (isReady ? this.initPriceEx() : this.showNoPrices());
    this.m_channel = channel;
    if (this.isDestroy()) channel?.destroy?.();
    else if (channel?.prepare) channel.prepare(onEnd);
    else onEnd(!!channel);
  }

  private initPriceEx(): void {
    const core = this.m_view?.lobby().core;
    if (!core) return;
    const path = CTBaseConst.pathGetNet(getPricePath());
    const id = core.resourceCreate(path);
    const read = (): void => this.onLoadPrices(path, core.resourceGet(id));
    this.m_loading = true;
    if (core.resourceGet(id) !== null) read();
    else core.resourceLoad(id, (event) => event.type === core.EVENT_RESOURCE_LOAD && read());
  }

  private onLoadPrices(path: string, text: string | null): void {
    if (!this.m_view || this.m_prices) return;
    this.m_prices = text ? readPrices(text) : null;
    if (this.m_prices) {
      this.showPrices(this.m_prices);
      return;
    }
    CTBaseConst.logDEB('onLoadPrices', `No prices in ${path}`)();
    this.m_view.lobby().core.resourceRemov(path); // or a garbled text would be kept
    this.showNoPrices();
  }

  private showNoPrices(): void {
    this.m_loading = false;
    if (this.m_view && this.m_display?.isConnected)
      showFailure(this.m_view, 'CASH_ERROR_PRICES', () => this.initPrice());
  }

  private showPrices({ offers, statuses }: TPrices): void {
    this.m_channel?.adjust?.(offers);
    this.m_channel?.announce?.(this.getOffers());
    for (const price of [...statuses].sort(boolSortPrice)) {
      const element = this.m_statuses.getTemplateEl();
      if (!element || !this.m_user) break;
      const row = new CEPayElement(element);
      row.initDataPay(String(price.m_id), price, this.m_user);
      this.m_statuses.addItemElAppend(row, String(price.m_id), price);
    }
    this.updateUserData();
  }

  private hide(parts: readonly string[]): void {
    for (const part of parts) CVObject.setDisplayNone(this.getHtmlObject(part));
  }

  private onClickPay(offer: PriceData, type: string): void {
    if (!this.m_user?.isLogin) return;
    const payer = String(this.m_user.m_id);
    this.m_channel?.pay({ offer, type, payer, payee: String(this.m_uid_to || payer), nick: this.m_nick_to });
  }

  private onClickStatusPay({ target }: CTEvent): void {
    const price = target instanceof CEPayElement ? target.price : null;
    if (!this.m_user || !price?.isAvailable(this.m_user)) return;
    this.dispatchEvent(new CTEvent(CTEvent.EVENT_CHANGE, 0, price, null, target));
  }

  private onClickStatusInfo(): void {
    this.m_view?.viewStatusInfo();
  }
}

function nameRecipient(nick: string): HTMLElement {
  const name = Object.assign(document.createElement('span'), {
    className: 'vmcl_cash_nick',
    textContent: isolateNick(nick),
  });
  const heading = document.createElement('b');
  heading.append(`${CELanguageConst.getLanguageStr(CELanguageConst.CASH_FOR_PLAYER_PAYMENT)} '`, name, "'");
  return heading;
}
