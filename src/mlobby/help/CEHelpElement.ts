import { CHIconLabel } from '../../overall/elements/controls/CHIconLabel';
import type { TEid } from '../../overall/elements/lists/CEListElement';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { CTHelp } from './CTHelp';

/** A row of the list of help topics. */
export class CEHelpElement extends CHIconLabel {
  override initData(eid: TEid, data: unknown = null): boolean {
    super.initData(eid, data);
    this.updateLanguageEl();
    return true;
  }

  getHelp(): CTHelp | null {
    const data = this.getData();
    return data instanceof CTHelp ? data : null;
  }

  override updateLanguageEl(): void {
    this.setText(this.getHelp()?.getTitle(CELanguageConst.getCurLanguage()));
  }
}
