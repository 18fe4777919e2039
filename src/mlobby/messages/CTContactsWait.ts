import { CTEvent } from '../../overall/events/CTEvent';
import type { CTUser } from '../../overall/struct/user/CTUser';
import { CTUserConst } from '../../overall/struct/user/CTUserConst';

/**
 * The club delivers from the moment of the sign-in, but friends and black list come two answers later. The inbox puts
 * off here, in their order, the steps that need them.
 */
export class CTContactsWait {
  /** Milliseconds after which the steps run without the lists. */
  static readonly PATIENCE = 10_000;

  private m_steps: (() => void)[] = [];
  /** The player whose lists have not come yet. */
  private m_user: CTUser | null = null;
  private m_timer = 0;
  private m_is_over = false;

  /** A player has signed in. */
  start(user: CTUser): void {
    this.stop();
    this.m_user = user;
    user.addEventListener(CTUserConst.EVENT_FB_LIST_UPDATE, CTEvent.CBind(this, this.release));
    this.m_timer = window.setTimeout(() => this.release(), CTContactsWait.PATIENCE);
    if (user.m_contacts) this.release();
  }

  /** The steps stay for the next sign-in. */
  stop(): void {
    this.m_user?.removeEventListener(CTUserConst.EVENT_FB_LIST_UPDATE, CTEvent.CBind(this, this.release));
    this.m_user = null;
    this.m_is_over = false;
    window.clearTimeout(this.m_timer);
  }

  clear(): void {
    this.stop();
    this.m_steps = [];
  }

  run(step: () => void): void {
    if (this.m_is_over) step();
    else this.m_steps.push(step);
  }

  private release(): void {
    this.stop();
    this.m_is_over = true;
    for (const step of this.m_steps.splice(0)) step();
  }
}
