import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import { CEUserRow } from '../../overall/elements/people/CEUserRow';
import { getStepName } from '../../overall/elements/tables/getStepName';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import { CTTurnirPlayer } from './CTTurnirPlayer';

/** What the picture and the nick are made of, which are dear to draw. */
const FACE = ['m_id', 'm_nick', 'm_status', 'm_avatar', 'm_things'] as const;

/** A player of a tournament in its list: step and table, or the bets. */
export class CEUserTurElement extends CEUserRow {
  /** The context of "click" for the button that bets on the player. */
  static readonly EID_TOTE_ACT = 'tote_act';

  private readonly m_act = new CHIconLabel(this.requirePart('eo_act'), CEUserTurElement.EID_TOTE_ACT);
  private readonly m_step = this.requirePart('eo_step');
  private readonly m_num = this.requirePart('eo_num');
  private readonly m_bet = this.requirePart('eo_bet');
  private readonly m_bet_all = this.requirePart('eo_bet_all');
  /** The press on the button is on its way up to the row. */
  private m_is_act = false;

  constructor(display: Element, uid = '') {
    super(display, uid);
    this.listenTo(this.m_act, CTEvent.EVENT_CLICK, this.onClickAct);
    this.updateLanguageEl();
  }

  override onDestroy(): void {
    this.m_act.destroy();
    super.onDestroy();
  }

  override clearAll(): void {
    this.setRamka();
    super.clearAll();
  }

  override updateLanguageEl(): void {
    super.updateLanguageEl();
    const player = this.getData();
    if (player instanceof CTTurnirPlayer) this.m_step.textContent = getStepName(player.m_step);
  }

  override setObj(player: CTTurnirPlayer, selfid = ''): void {
    const old = this.getData();
    if (old instanceof CTTurnirPlayer && FACE.every((field) => old[field] === player[field])) this.setData(player);
    else super.setObj(player, selfid);
    this.m_step.textContent = getStepName(player.m_step);
    this.m_num.textContent = player.m_ntable > 0 ? String(player.m_ntable) : '';
    this.m_display?.classList.toggle('cl_pl_finish', !player.isActive());
    this.m_display?.classList.toggle('cl_pl_winner', player.m_finish === 1);
    this.m_bet.textContent = String(player.m_self_bet);
    this.m_bet.classList.toggle('cl_bet_no_null', player.m_self_bet > 0);
    this.m_bet_all.textContent = String(player.m_tote_bet);
  }

  /** Marks an opponent whom the own player waits for. */
  setRamka(shown = false): void {
    CVObject.setVisibleD(this.m_left_wait, shown);
  }

  override onItemClick(): void {
    if (this.m_is_act) this.m_is_act = false;
    else super.onItemClick();
  }

  private onClickAct(): void {
    this.m_is_act = true;
    this.castClick(CEUserTurElement.EID_TOTE_ACT);
  }
}
