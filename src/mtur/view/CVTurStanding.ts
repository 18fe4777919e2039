import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CTObject } from '../../overall/object/CTObject';
import { isolateNick } from '../../overall/object/isolateNick';
import { CVObject } from '../../visuals/CVObject';
import { writeText } from '../../visuals/writePart';
import { CTTurnir } from '../CTTurnir';
import { turText } from '../turText';
import type { CTTurnirPlayer } from './CTTurnirPlayer';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';
import { getNameStep } from './getNameStep';

/** Sums up what long lists hide: how many are still in, and the own next match with its opponents. */
export class CVTurStanding extends CTObject {
  private m_frame = 0;

  constructor(private readonly m_view: CVNavigatorTurnir) {
    super();
  }

  override onDestroy(): void {
    cancelAnimationFrame(this.m_frame);
    super.onDestroy();
  }

  /** With the next frame, however many changes come until then. */
  redraw(): void {
    if (!this.isDestroy()) this.m_frame ||= requestAnimationFrame(() => this.render());
  }

  /** Against whom the own player plays next; empty while nobody is known. */
  describeOpponents(own: CTTurnirPlayer): string {
    const nicks = this.getNicks(this.m_view.m_tables.getSeats().get(own.m_id)?.m_players ?? []);
    return nicks.length > 0 ? `${turText('TUR_OWN_AGAINST')} ${nicks.join(', ')}` : '';
  }

  private render(): void {
    this.m_frame = 0;
    const { m_tur: tur, m_players, m_page } = this.m_view;
    if (!tur) return;
    const isRun = tur.m_state === CTTurnir.TURNIR_STATUS_RUN;
    const own = isRun ? m_players.getSelfPlayer() : null;
    const all = m_players.m_player_list.size;
    const count = m_players.getActive().length;
    writeText(m_page.left('eo_count'), isRun ? turText('TUR_COUNT_STILL_IN', { count, all }) : String(all));
    CVObject.setVisibleD(m_page.center('eo_tur_own'), !!own);
    const [match, opponents] = own ? this.describe(own) : ['', ''];
    writeText(m_page.center('eo_own_match'), match);
    writeText(m_page.center('eo_own_opponents'), opponents);
  }

  private describe(own: CTTurnirPlayer): [match: string, opponents: string] {
    if (own.m_dop_tur) return ['', turText(CELanguageTurnir.TUR_TEXT_WAIT_DOP_TUR)];
    const table = this.m_view.m_tables.getSeats().get(own.m_id);
    const seated = this.getNicks(table?.m_players ?? []);
    const isFull = !!table && seated.length + 1 >= table.m_placeCount;
    const nicks = isFull ? seated : this.getNicks([...(table?.m_players ?? []), ...(own.m_wait_users ?? [])]);
    const match = table ? turText('TUR_OWN_MATCH', { step: getNameStep(table.m_step), num: table.m_num }) : '';
    // without opponents, a table of the present step is the one at which the player has won
    const isAhead = table?.m_step === this.m_view.m_tables.m_next_step;
    if (!nicks.length) return [isAhead ? match : '', turText(CELanguageTurnir.TUR_TEXT_WAIT_OPPONENT)];
    const opponents = turText(isFull ? 'TUR_OWN_AGAINST' : 'TUR_OWN_AWAITED');
    return [match, `${opponents} ${nicks.join(', ')}`];
  }

  /** Of the others who are still in. */
  private getNicks(uids: readonly string[]): string[] {
    const players = [...new Set(uids)].flatMap((uid) => this.m_view.m_players.get(uid) ?? []);
    return players.filter((player) => player.isActive() && !player.m_self).map((player) => isolateNick(player.m_nick));
  }
}
