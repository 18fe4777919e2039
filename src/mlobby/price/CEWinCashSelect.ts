import { CEComboList } from '../../overall/elements/lists/CEComboList';
import { CEDialogWinOk } from '../../overall/elements/windows/CEDialogWinOk';
import { CTEvent } from '../../overall/events/CTEvent';
import { CEPaySystem } from './CEPaySystem';
import type { TPurchase } from './IPayChannel';

/** One entry of the choice. */
export interface TPaySystem {
  readonly m_type: string;
  readonly m_name: string;
  /** Shown while the pointer is over the row. */
  readonly m_comment: string;
  readonly m_icon: string;
}

/** Asks by which system a purchase is paid. A choice closes it; closing it without one pays nothing. */
export class CEWinCashSelect extends CEDialogWinOk {
  static readonly DEF_ID_WINDOW = 'vm_dialog_win_cash_pay_select';

  private readonly m_list = new CEComboList<CEPaySystem>(this.requirePart('eo_list_pay'));
  private m_systems: readonly TPaySystem[] = [];
  private m_comment = '';
  private m_choose: ((type: string) => void) | null = null;

  override onDestroy(): void {
    this.m_list.destroy();
    super.onDestroy();
  }

  /** `text` is markup with every value in it escaped. */
  initCash(
    name: string,
    text_ok: string,
    text: string,
    comment: string,
    systems: readonly TPaySystem[],
    purchase: TPurchase,
    onResult: (type: string, purchase: TPurchase) => void,
  ): void {
    this.initOK(name, text_ok, true);
    this.clearSystems();
    this.m_systems = systems;
    this.m_comment = comment;
    this.m_choose = (type) => onResult(type, purchase);
    this.requirePart('eo_comment').textContent = comment;
    this.requirePart('eo_name_pay').innerHTML = text;
    for (const system of systems) this.addSystem(system);
    this.m_list.addEventListener(CTEvent.EVENT_CLICK, CTEvent.CBind(this, this.onMouseSys));
  }

  clearSystems(): void {
    this.m_list.removeAll();
    this.m_systems = [];
  }

  private addSystem(system: TPaySystem): void {
    const element = this.m_list.getTemplateEl();
    if (!element) throw new Error('the list of payment systems has no sample row');
    const row = new CEPaySystem(element, system.m_type);
    row.setText(system.m_name);
    row.setIcon(system.m_icon);
    const listener = CTEvent.CBind(this, this.onMouseSys);
    row.addEventListeners(CEPaySystem.EVENT_ENTER, listener, CEPaySystem.EVENT_LEAVE, listener);
    this.m_list.addItemElAppend(row, system.m_type, system);
  }

  private onMouseSys({ type, context }: CTEvent<string>): void {
    const system = this.m_systems.find(({ m_type }) => m_type === context);
    if (!system) return;
    if (type !== CTEvent.EVENT_CLICK) {
      this.requirePart('eo_comment').textContent = type === CEPaySystem.EVENT_ENTER ? system.m_comment : this.m_comment;
      return;
    }
    this.m_choose?.(system.m_type);
    this.clearSystems();
    this.removeAfterAction();
  }
}
