import { CVObject } from '../../../visuals/CVObject';
import { EBase } from '../../../visuals/EBase';
import { CELanguageConst } from '../../language/CELanguageConst';
import { CTNode } from '../../object/CTNode';

/** A cell: its text and its class. */
export type TCell = readonly [text: string, className: string];

/** A page of results, one row for each game in the server's order. Its element is the table. */
export abstract class CELKStatTable extends CVObject {
  /** The server's "games" element as text; empty: none. */
  protected m_data = '';

  constructor(table: Element) {
    super();
    this.create(table);
  }

  clearData(): void {
    this.m_data = '';
  }

  isStateGame(): boolean {
    return this.m_data !== '';
  }

  /** Builds the table anew. */
  updateLanguage(): void {
    const games = this.m_data ? (new CTNode(this.m_data).getNodes('game') ?? []) : [];
    const rows = games.map((game) => this.getRow(game, titleOf(game))).filter((cells) => cells !== null);
    this.m_display?.replaceChildren(newRow(this.getHeader(), true), ...rows.map((cells) => newRow(cells, false)));
    if (this.isStateGame() && rows.length === 0) this.m_display?.prepend(newCaption(this.getEmptyKey()));
  }

  /** Of what the page says when the club has told of no results. */
  protected abstract getEmptyKey(): string;

  protected abstract getHeader(): TCell[];

  /** Null leaves the game out. */
  protected abstract getRow(game: CTNode, title: string): TCell[] | null;
}

function titleOf(game: CTNode): string {
  return CELanguageConst.getLanguageStr(game.getAttr('name') + CELanguageConst.PREFIX_GAMES_NAME);
}

function newCaption(key: string): HTMLElement {
  return Object.assign(document.createElement('caption'), { textContent: CELanguageConst.getLanguageStr(key) });
}

function newRow(cells: readonly TCell[], isHeader: boolean): HTMLElement {
  const row = document.createElement('tr');
  for (const [text, className] of cells) EBase.addTdTable(row, text, className, isHeader);
  return row;
}
