import { CTBaseConst } from '../../base/CTBaseConst';

const FRAME_WIDTH = 750;

/** The size of the root font on a small screen, which the whole layout follows. */
export function setFontSize(size: number): void {
  CTBaseConst.setSizeRemCur(size);
  document.documentElement.style.fontSize = `${size}px`;
}

/** The height of the client's frame inside OK. */
export function setFrameHeight(height: number): void {
  CTBaseConst.setOKSizeCur(height);
  import('../../overall/social/CAPIOdnoklassniki').then(({ CAPIOdnoklassniki }) => {
    if (!CAPIOdnoklassniki.isInitOK()) return;
    CTBaseConst.logDEB('setFrameHeight', `height = ${height}`)();
    CAPIOdnoklassniki.setWindowSize(FRAME_WIDTH, height);
  });
}
