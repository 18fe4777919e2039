import { CTEventor } from '../../events/CTEventor';

/** Follows a list that the server keeps current. */
export class CTUpdater extends CTEventor {
  /** The list has been read for the first time. */
  static readonly EVENT_CHANGE_IN = 'event_change_in';
  /** ... and for another time. */
  static readonly EVENT_CHANGE_UPDATE = 'event_change_update';

  private m_in = false;

  /** The list has come. */
  isIn(): boolean {
    return this.m_in;
  }

  protected castChange(): void {
    const type = this.m_in ? CTUpdater.EVENT_CHANGE_UPDATE : CTUpdater.EVENT_CHANGE_IN;
    this.m_in = true;
    this.eventCast(type);
  }
}
