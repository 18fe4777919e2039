import { CVObject } from '../../../visuals/CVObject';
import { EBase } from '../../../visuals/EBase';
import { CEDialogWinBase } from '../windows/CEDialogWinBase';

/** A column: where a row keeps its value, and its heading. */
export interface TScoreColumn {
  code: string;
  name: string;
}

/** The score of the running game, a row for each player. */
export class CEWinGameScore extends CEDialogWinBase {
  private readonly m_table: HTMLElement | null;

  constructor(display: Element) {
    super(display);
    CVObject.removeChildScene(this.getHtmlObject('eo_publish_post'));
    this.m_table = this.getHtmlObject('eo_result_table');
    this.m_table?.replaceChildren();
  }

  /** A row maps column codes to texts. */
  initScore(
    name: string,
    text_ok: string,
    header: readonly TScoreColumn[],
    table_rows: readonly Readonly<Record<string, string | undefined>>[],
  ): void {
    this.initBase(name, '', true, text_ok, '', 0, 0, true);
    const head = document.createElement('tr');
    for (const column of header) {
      const className = column.code === 'name' ? 'vmcl_winscore_th_name' : 'vmcl_winscore_th_score';
      EBase.addTdTable(head, column.name, className, true);
    }
    const rows = table_rows.map((values) => {
      const row = document.createElement('tr');
      for (const column of header) EBase.addTdTable(row, values[column.code] ?? '');
      return row;
    });
    this.m_table?.replaceChildren(head, ...rows);
  }
}
