import { CTBaseConst } from '../../base/CTBaseConst';
import { CTEvent } from '../../overall/events/CTEvent';
import { CNHttpFileLoader } from '../../overall/network/CNHttpFileLoader';
import { CTNode } from '../../overall/object/CTNode';
import { UPLOAD_CONNECT, UPLOAD_FORMAT, UPLOAD_SIZE } from './cabinetErrors';

const MAX_BYTES = 512_000;
/** Milliseconds. */
const TIME_UPLOAD = 10_000;

/** Sends a picture to the club's script, one at a time. */
export class CTAvatarUpload {
  static readonly URL_SCRIPT_AVATAR = 'URL_SCRIPT_AVATAR';

  private m_file_load: CNHttpFileLoader | null = null;

  /** `onEnd` gets 0 or an error code, once; for what cannot be sent, before this returns. */
  send(file: File, key: string, onEnd: (error: number) => void): void {
    const url = CTBaseConst.getParametrStr(CTAvatarUpload.URL_SCRIPT_AVATAR);
    if (file.size > MAX_BYTES || !url) {
      onEnd(file.size > MAX_BYTES ? UPLOAD_SIZE : UPLOAD_CONNECT);
      return;
    }
    this.abandon();
    const loader = new CNHttpFileLoader();
    this.m_file_load = loader;
    const onData = ({ error }: CTEvent): void => onEnd(error || readAnswer(loader.read()));
    loader.addEventListener(CNHttpFileLoader.EVENT_DATA, CTEvent.CBind(this, onData));
    const form = new FormData();
    for (const [name, value] of Object.entries({ Filedata: file, key, type: '0' })) form.append(name, value);
    CTBaseConst.logDEB(`SetAvatar >>> ${url}`)();
    loader.load(url, form, null, TIME_UPLOAD, -1);
  }

  /** An upload under way ends without an outcome. */
  abandon(): void {
    this.m_file_load?.dispose();
    this.m_file_load = null;
  }
}

function readAnswer(text: string | null): number {
  CTBaseConst.logDEB('Answer SetAvatar <<<')();
  return new CTNode(text ?? '').getName() === 'ok' ? 0 : UPLOAD_FORMAT;
}
