import { CTBaseConst } from '../base/CTBaseConst';
import { CEDialogs } from '../overall/elements/windows/CEDialogs';
import { CVLayer } from '../visuals/CVLayer';
import { CVNavigator } from '../visuals/CVNavigator';

/** A tab that shows one part of the lobby's page, with a layer of its own for windows, which lock the page. */
export class CVNavigatorPage extends CVNavigator {
  protected m_layerModal!: CEDialogs;

  /** `id` names the lobby's part. */
  protected createPage(win: Element, id: string): boolean {
    const page = CTBaseConst.getHtmlsIdLobby(id);
    if (!page) CTBaseConst.logDEB('createPage', `no part ${id}; pageParts.ts lists them`)();
    if (!page || !this.create(win)) return false;
    const common = new CVLayer(this.addLayer('vm_cl_layer_common'));
    this.m_layerModal = new CEDialogs(this.addLayer('vm_cl_layer_modal'));
    this.listenTo(this.m_layerModal, CEDialogs.EVENT_NOEPTY_DIALOG, () => common.setLock());
    this.listenTo(this.m_layerModal, CEDialogs.EVENT_EPTY_DIALOG, () => common.setUnLock());
    common.addChild(page);
    return true;
  }

  override onDestroy(): void {
    this.m_layerModal?.clearDialogs();
    super.onDestroy();
  }

  private addLayer(className: string): HTMLElement {
    const layer = Object.assign(this.document().createElement('div'), { className });
    this.m_display?.append(layer);
    return layer;
  }
}
