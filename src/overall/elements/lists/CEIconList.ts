import { CHIconLabel } from '../controls/CHIconLabel';
import { CEComboList } from './CEComboList';

/** A list whose rows are made of an icon and a text. */
export class CEIconList extends CEComboList<CHIconLabel> {
  override getNewElement(): CHIconLabel | null {
    const old = super.getNewElement();
    const template = old ? null : this.getTemplateEl();
    return template ? new CHIconLabel(template) : old;
  }
}
