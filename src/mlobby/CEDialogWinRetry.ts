import { CEDialogWinBase } from '../overall/elements/windows/CEDialogWinBase';

/** A box whose OK leads back to the server. It need not sit out its countdown: it acts when the network is back. */
export class CEDialogWinRetry extends CEDialogWinBase {
  constructor(display: HTMLElement | null) {
    super(display);
    this.listenElement(window, 'online', this.onNetworkBack);
  }

  override onDestroy(): void {
    this.unlistenElement(window, 'online', this.onNetworkBack);
    super.onDestroy();
  }

  private onNetworkBack(): void {
    if (this.parent) this.runOk();
  }
}
