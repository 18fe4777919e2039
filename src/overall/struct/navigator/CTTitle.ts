import type { CTHandlerData } from '../games/CTHandlerData';

/** An entry of the games menu: one game, or several under a common name. */
export class CTTitle {
  static readonly TYPE_HANDLER = 0;
  static readonly TYPE_GROUP = 1;

  /** At least one of its games has a room. */
  m_active = false;
  readonly m_handlers: CTHandlerData[] = [];
  /** Players in the rooms, spectators and seated players. */
  m_usersc = 0;
  m_see = 0;
  m_play = 0;
  m_cur_room_id = 1;

  constructor(
    readonly m_name: string,
    readonly m_type: number = CTTitle.TYPE_HANDLER,
    public m_handler: CTHandlerData | null = null,
    /** Words that filters look for. */
    readonly m_filtrs = '',
  ) {}

  addHandler(handler: CTHandlerData): void {
    if (this.m_type === CTTitle.TYPE_GROUP) this.m_handlers.push(handler);
    else this.m_handler = handler;
  }

  /** The games of the entry, whatever its kind. */
  getHandlers(): readonly CTHandlerData[] {
    if (this.m_type === CTTitle.TYPE_GROUP) return this.m_handlers;
    return this.m_handler ? [this.m_handler] : [];
  }
}
