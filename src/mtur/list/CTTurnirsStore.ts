import { CTTurnir } from '../CTTurnir';

/** All tournaments that the client has heard of. News are merged into the record that is held, which stays the same. */
export class CTTurnirsStore {
  private readonly m_a_turnirs = new Map<number, CTTurnir>();
  private readonly m_h_turnirs = new Map<number, CTTurnir>();
  /** The tournament that the player returns to; until the server describes it, there is nothing to list. */
  private m_expected: CTTurnir | null = null;

  /** From a list or a broadcast: a tournament that is over goes into the history. */
  mergeListed(update: CTTurnir): void {
    const held = this.mergeUpdate(update);
    if (!CTTurnir.isEnde(held.m_state)) return;
    this.m_h_turnirs.set(held.m_id, held);
    this.m_a_turnirs.delete(held.m_id);
  }

  /** Late news of a tournament that is over belong to its record in the history: it is not listed twice. */
  mergeUpdate(update: CTTurnir): CTTurnir {
    const { m_id, m_state } = update;
    const isPast = CTTurnir.isEnde(m_state) && !this.m_a_turnirs.has(m_id) && this.m_h_turnirs.has(m_id);
    return mergeInto(isPast ? this.m_h_turnirs : this.m_a_turnirs, update);
  }

  mergeHistory(update: CTTurnir): void {
    mergeInto(this.m_h_turnirs, update);
  }

  /** The history keeps what it has. */
  delete(id: number): boolean {
    return this.m_a_turnirs.delete(id);
  }

  /** The record of a tournament that is known by its id and handler alone. */
  expect(id: number, hand: string): CTTurnir {
    const tur = this.m_a_turnirs.get(id) ?? Object.assign(new CTTurnir(), { m_id: id });
    tur.setHand(hand);
    this.m_a_turnirs.set(id, tur);
    this.m_expected = tur;
    return tur;
  }

  /** In the order of the list. */
  list(): CTTurnir[] {
    const isBlank = (tur: CTTurnir): boolean => tur === this.m_expected && tur.m_state === CTTurnir.TURNIR_STATUS_NONE;
    const active = [...this.m_a_turnirs.values()].filter((tur) => !isBlank(tur));
    const over = new Set(active.filter((tur) => CTTurnir.isEnde(tur.m_state)).map((tur) => tur.m_id));
    const history = [...this.m_h_turnirs.values()].filter((tur) => !over.has(tur.m_id));
    return [...active, ...history].sort((a, b) => boolSortTur(b, a));
  }
}

function mergeInto(records: Map<number, CTTurnir>, update: CTTurnir): CTTurnir {
  const held = records.get(update.m_id);
  if (held) held.setCopyParse(update);
  else records.set(update.m_id, update);
  return held ?? update;
}

/** Above 0: a stands above b. Open ones come first, then announced ones, both the earliest first; then the latest. */
function boolSortTur(a: CTTurnir, b: CTTurnir): number {
  const later = CTTurnir.sortCompareTime(a, b);
  const dated = Number(a.m_dataS !== null) - Number(b.m_dataS !== null);
  return rank(a) - rank(b) || dated || (CTTurnir.isEnde(a.m_state) ? later : -later) || a.m_id - b.m_id;
}

function rank({ m_state }: CTTurnir): number {
  if (CTTurnir.isRunTur(m_state)) return 2;
  return CTTurnir.isSleep(m_state) ? 1 : 0;
}
