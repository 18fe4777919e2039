import { CTFunStat } from '../../overall/object/CTFunStat';
import { EBase } from '../../visuals/EBase';
import type { ResultUserGame } from './ResultUserGame';
import { writeCount } from './tableLines';

/** Stands in a cell that has nothing to tell. */
const BLANK = ' ';

/** What the rows of a result don't know themselves. */
export interface TResultTable {
  readonly turnir: boolean;
  /** Of a tournament: 0 a game is over, 1 the match, 2 the match with ratings of its own. */
  readonly kind: number;
  /** The client has only this game, so the overall rating says nothing. */
  readonly single: boolean;
  /** All bets together; 0 at a table without a bet. */
  readonly bank: number;
  readonly getText: (key: string) => string;
}

interface TColumn {
  readonly title: string;
  readonly className: string;
  readonly cell: (row: ResultUserGame) => string;
}

/** The rows of the result window, the header first. */
export function resultTable(page: Document, rows: readonly ResultUserGame[], table: TResultTable): Element[] {
  const columns = table.turnir ? matchColumns(table) : gameColumns(table, rows);
  const head = page.createElement('tr');
  for (const { title, className } of columns) EBase.addTdTable(head, title, className, true);
  const body = rows.map((row) => {
    const line = page.createElement('tr');
    for (const { cell } of columns) EBase.addTdTable(line, cell(row));
    return line;
  });
  return [head, ...body];
}

/** "Anna: Win, 100 coins. Boris: Out of time": the table in a breath, for those who listen. */
export function tellResult(rows: readonly ResultUserGame[], { turnir, getText }: TResultTable): string {
  const lines = rows.map((row) => {
    const end = (turnir ? nameResult : nameReason)(row, getText).trim();
    const sum = CTFunStat.parseIntDef(turnir ? row.m_gscore : row.m_cash);
    const things = [end, sum > 0 ? writeCount(`GAMES_WORDS_${turnir ? 'SCORE' : 'COINS'}`, sum) : ''].filter(Boolean);
    return things.length > 0 ? `${row.m_name}: ${things.join(', ')}` : '';
  });
  return lines.filter(Boolean).join('. ');
}

function nameReason({ m_reason }: ResultUserGame, getText: TResultTable['getText']): string {
  return getText(`${m_reason}_prefix_reason_name`);
}

function nameResult({ m_result }: ResultUserGame, getText: TResultTable['getText']): string {
  return getText(`${m_result}_prefix_results_name`);
}

function gameColumns(table: TResultTable, rows: readonly ResultUserGame[]): TColumn[] {
  const { getText, bank } = table;
  const getReason = (row: ResultUserGame): string => nameReason(row, getText);
  const columns: TColumn[] = [
    nameColumn(table),
    { title: '%', className: 'vmcl_winres_th_proc', cell: (row) => share(row.m_cash, bank) },
    { title: getText('TUR_SPARING_END_COLUM_RESULT'), className: 'vmcl_winres_th_win', cell: (row) => row.m_cash },
    ...ratingColumns(table),
  ];
  if (rows.some((row) => getReason(row).length > 1)) columns.push({ title: '', className: '', cell: getReason });
  return columns;
}

function matchColumns(table: TResultTable): TColumn[] {
  const { getText, kind } = table;
  const score = getText('TUR_SPARING_END_COLUM_SCORE');
  const rating = getText('TUR_SPARING_END_COLUM_RATING');
  const result = getText(kind > 0 ? 'TUR_SPARING_END_COLUM_RESULT' : 'TUR_SPARING_END_COLUM_LAST');
  const getResult = (row: ResultUserGame): string => nameResult(row, getText);
  const ofMatch = { title: rating, className: 'vmcl_winres_th_win', cell: (row: ResultUserGame) => row.m_rategam };
  return [
    nameColumn(table),
    { title: score, className: 'vmcl_winres_th_proc', cell: (row) => row.m_gscore },
    ...(kind === 2 ? [ofMatch] : []),
    ...ratingColumns(table),
    { title: result, className: 'vmcl_winres_th_reason', cell: getResult },
  ];
}

function nameColumn({ getText }: TResultTable): TColumn {
  const title = getText('TUR_SPARING_END_COLUM_NAME');
  return { title, className: 'vmcl_winres_th_name', cell: (row) => row.m_name };
}

function ratingColumns({ getText, single }: TResultTable): TColumn[] {
  const game = getText('GAMES_RESULT_COLUM_GAME_RATING');
  const all = getText('GAMES_RESULT_COLUM_ALL_RATING');
  const columns: TColumn[] = [
    { title: game, className: 'vmcl_winres_th_gr', cell: ({ m_rate }) => rating(m_rate.m_grch, m_rate.m_grv) },
    { title: all, className: 'vmcl_winres_th_ur', cell: ({ m_rate }) => rating(m_rate.m_urch, m_rate.m_urv) },
  ];
  return single ? columns.slice(0, 1) : columns;
}

/** "+12 (1512)": the change and what it led to. */
function rating(change: number, before: number): string {
  if (Number.isNaN(change)) return BLANK;
  return `${change >= 0 ? '+' : ''}${change} (${Math.max(0, before + change)})`;
}

function share(cash: string, bank: number): string {
  if (!bank) return BLANK;
  return `${(((Number.parseInt(cash, 10) || 0) / bank) * 100).toFixed(2)} %`;
}
