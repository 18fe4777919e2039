/** Which tab a click asks for. */
export class CTPanelEventData {
  constructor(
    /** Item of the tab's menu group; for games the name of the title. */
    public m_sid = '',
    /** Number of the item; for games the place of the title in the menu's order. */
    public m_id = 0,
    /** The tab. */
    public m_pid = '',
  ) {}
}
