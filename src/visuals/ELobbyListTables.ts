import { CVObject } from './CVObject';
import { EBase } from './EBase';

/** The bet and the seats of a row in the list of tables. */
export class ELobbyListTables {
  static readonly USE_HREF_ITEM_PLAY = '#vm_svg_g_item_play';
  static readonly USE_HREF_ITEM_PLAY_CONTUR = '#vm_svg_item_play_contur';
  static readonly USE_CL_ITEM_PLAY_BUSY = 'vm_icon_item_players_busy';
  /** The player's grade follows. */
  static readonly USE_CL_ITEM_PLAY_GRATE_PREF = 'vm_icon_item_players_grate';
  static readonly USE_CL_ITEM_PLAY_LEAVE = 'vm_icon_item_players_leave';
  static readonly USE_CL_ITEM_PLAY_FREE = 'vm_icon_item_players_free';

  static getBetStr(bet: number): string {
    if (bet >= 1_000_000) return `${bet / 1_000_000} M`;
    return bet >= 1000 ? `${bet / 1000} K` : String(bet);
  }

  static getPlaySVG(page: Document, reference: string, className: string): SVGSVGElement {
    const seat = page.createElementNS(EBase.SVG, 'svg');
    seat.setAttribute('class', `${className} vmcl_size_pl_nm`);
    const use = page.createElementNS(EBase.SVG, 'use');
    use.setAttributeNS(EBase.XLINK, 'xlink:href', reference);
    CVObject.appendChildLUL(seat, use);
    return seat;
  }
}
