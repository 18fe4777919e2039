import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CTTurnir } from '../CTTurnir';
import { turText } from '../turText';
import type { CVTurPage } from './CVTurPage';

const SEPARATOR = `\n${'_'.repeat(29)}\n`;

interface TCountdown {
  /** The record's seconds that are counted down. */
  readonly field: 'm_wait' | 'm_wtote';
  readonly title: string;
}

const COUNTDOWNS = new Map<number, TCountdown>([
  [CTTurnir.TURNIR_STATUS_START, { field: 'm_wait', title: CELanguageTurnir.TUR_TITLE_TIME_START }],
  [CTTurnir.TURNIR_STATUS_TOTE, { field: 'm_wtote', title: CELanguageTurnir.TUR_TOTE_TITLE_TIME_START }],
]);

/** What the page says of a tournament that is not being played: its state, the time to its start, what to know. */
export class CVTurState {
  private m_tur: CTTurnir | null = null;

  constructor(private readonly m_page: CVTurPage) {}

  setStateTurnir(tur: CTTurnir): void {
    const countdown = COUNTDOWNS.get(tur.m_state);
    const state = describeState(tur);
    this.write('eo_state_n', turText(CELanguageTurnir.TUR_STATE_TITLE));
    if (state) this.write('eo_state_v', state);
    this.write('eo_time_n', countdown ? turText(countdown.title) : '');
    this.m_page.center('eo_tur_info').innerHTML = describeRules(tur).replaceAll('\n', '<br>');
    this.m_tur = tur;
    CElementsConst.m_global_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerStart));
    this.onTimerStart();
  }

  stop(): void {
    this.m_tur = null;
    CElementsConst.m_global_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimerStart));
  }

  private write(name: string, text: string): void {
    this.m_page.center('eo_tur_wait_header', name).textContent = text;
  }

  /** Reads the clock, since ticks come late in hidden tabs. */
  private onTimerStart(): void {
    const tur = this.m_tur;
    const field = tur && COUNTDOWNS.get(tur.m_state)?.field;
    if (field) tur[field] = Math.max(0, Math.round((tur[`${field}_end`] - performance.now()) / 1000));
    this.write('eo_time_v', field ? CElementsConst.getTimeStr(tur[field]) : '');
    if (!field || tur[field] === 0) this.stop();
  }
}

/** Empty in the states that have no header. */
function describeState({ m_state, m_pl_count, m_pl_min }: CTTurnir): string {
  if (m_state === CTTurnir.TURNIR_STATUS_START) return turText(CELanguageTurnir.TUR_STATE_WAIT_TIME);
  if (m_state === CTTurnir.TURNIR_STATUS_TOTE) return turText(CELanguageTurnir.TUR_STATE_TOTE);
  if (m_state === CTTurnir.TURNIR_STATUS_CLOSE) return turText(CELanguageTurnir.TUR_STATE_CLOSE_TURNIR);
  if (m_state !== CTTurnir.TURNIR_STATUS_WAITPL) return '';
  if (m_pl_count >= m_pl_min) return turText(CELanguageTurnir.TUR_STATE_WAIT_BASE2);
  return turText(CELanguageTurnir.TUR_STATE_WAIT_PLAYERS, { count: m_pl_count, all: m_pl_min });
}

/** Markup of the client's own texts. */
function describeRules(tur: CTTurnir): string {
  const tote = turText(CELanguageTurnir.TUR_TOTE_TEXT_INFO);
  if (CTTurnir.isToteRun(tur.m_state)) return tote;
  if (!CTTurnir.isWaitPl(tur.m_state)) return '';
  const texts = [tur.m_blchat && turText(CELanguageTurnir.TUR_CHATBLOCK_TEXT_INFO), tur.m_type_tote !== 0 && tote];
  return texts.filter(Boolean).join(SEPARATOR);
}
