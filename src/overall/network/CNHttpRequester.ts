import { CTEvent } from '../events/CTEvent';
import { ByteArray } from '../object/ByteArray';
import { CTObject } from '../object/CTObject';

/** Body of a request; without one it is a GET. */
export type CNBody = string | ByteArray | URLSearchParams | FormData | null;

export interface CNHeader {
  key: string;
  value: string;
}

const TIMEOUT_MIN = 10000;
const TIMEOUT_MAX = 200000;
const STATUS_OK = [200, 201, 202];

/**
 * One HTTP request at a time; its end is told by `EVENT_DATA`. Common to the text file loader and the HTTP channel,
 * which differ in their log lines and in the content type.
 */
export abstract class CNHttpRequester extends CTObject {
  static readonly STATE_NONE = 0;
  /** Sent, nothing of the answer received yet. */
  static readonly STATE_OPENING = 1;
  static readonly STATE_LOADING = 2;
  static readonly STATE_DATA = 3;
  static readonly STATE_ERROR = 4;

  /** End of a request; context: the request's id. */
  static readonly EVENT_DATA = 'reqData';
  /** Context: the platform's progress record. */
  static readonly EVENT_PROGRESS = 'reqProgress';

  static readonly ERROR_DATA_URL = 1;
  static readonly ERROR_DATA_TIMEOUT = 2;
  static readonly ERROR_DATA_IOERROR = 3;
  static readonly ERROR_DATA_ABORTE = 4;
  /** Never reported: an unexpected status counts as `ERROR_DATA_IOERROR`. */
  static readonly ERROR_DATA_HTTPSTATUS = 5;

  static readonly HTTP_PROGRESS = 'progress';
  static readonly HTTP_LOAD = 'load';
  static readonly HTTP_ERROR = 'error';
  static readonly HTTP_ABORT = 'abort';
  static readonly HTTP_TIMEOUT = 'timeout';

  /** Milliseconds. */
  static readonly TIMEOUT_REQUEST = 20000;

  private readonly m_loader = new XMLHttpRequest();
  private readonly m_calls: ReadonlyMap<string, (event: ProgressEvent) => void>;
  private m_request_url = '';
  private m_state = CNHttpRequester.STATE_NONE;
  private m_id = -1;
  private m_callback: unknown = null;
  private m_data: string | null = null;

  constructor(
    private readonly m_print: boolean,
    /** How the answer is read, whatever the server says of it; empty: as it says. */
    private readonly m_type = '',
  ) {
    super();
    this.m_loader.responseType = 'text';
    this.m_calls = new Map([
      [CNHttpRequester.HTTP_PROGRESS, (event: ProgressEvent) => this.onProgress(event)],
      [CNHttpRequester.HTTP_LOAD, () => this.onLoad()],
      [CNHttpRequester.HTTP_ERROR, () => this.fail(CNHttpRequester.ERROR_DATA_IOERROR)],
      [CNHttpRequester.HTTP_ABORT, () => this.fail(CNHttpRequester.ERROR_DATA_ABORTE)],
      [CNHttpRequester.HTTP_TIMEOUT, () => this.fail(CNHttpRequester.ERROR_DATA_TIMEOUT)],
    ]);
    for (const [name, call] of this.m_calls) this.m_loader.addEventListener(name, call as EventListener);
  }

  get state(): number {
    return this.m_state;
  }

  /** False while a request is under way. */
  get available(): boolean {
    return this.m_state !== CNHttpRequester.STATE_OPENING && this.m_state !== CNHttpRequester.STATE_LOADING;
  }

  /** What the last `load` was given for its owner to find again; never called here. */
  getCallback(): unknown {
    return this.m_callback;
  }

  getUrl(): string {
    return this.m_request_url;
  }

  /** Raw response text of the last request, whatever became of it. */
  getRequest(): string {
    return this.m_loader.responseText;
  }

  setWithCredentials(on: boolean): void {
    this.m_loader.withCredentials = on;
  }

  /** Cancels without an event; listeners stay. */
  clear(): void {
    this.m_id = -1;
    this.m_callback = null;
    const running = !this.available;
    // The state changes first, so that the notice of the cancelled request is not taken for a failure.
    this.m_state = CNHttpRequester.STATE_NONE;
    if (running) this.m_loader.abort();
  }

  /** False when a request is under way or the address is empty or malformed. `delay` in milliseconds. */
  load(
    url: string,
    body: CNBody = null,
    headers: readonly CNHeader[] | null = null,
    delay: number | null = null,
    id = -1,
    callback: unknown = null,
  ): boolean {
    const data = body instanceof ByteArray ? body.data : body;
    this.logSend(url, data, headers ?? []);
    if (!this.available) return false;
    this.m_id = id;
    this.m_callback = callback;
    if (!url) {
      this.finish(CNHttpRequester.ERROR_DATA_URL);
      return false;
    }
    this.m_request_url = url;
    this.m_data = null;
    this.m_state = CNHttpRequester.STATE_OPENING;
    try {
      this.start(url, data, this.completeHeaders(data, headers ?? []), delay);
      return true;
    } catch {
      this.finish(CNHttpRequester.ERROR_DATA_IOERROR); // the browser refuses the address or a header
      return false;
    }
  }

  /** The response text, none unless the last request succeeded. */
  read(): string | null {
    if (this.m_state !== CNHttpRequester.STATE_DATA) return null;
    if (this.m_print && this.m_data !== null) this.logReceive(this.m_data);
    return this.m_data;
  }

  override onDestroy(): void {
    this.m_callback = null;
    for (const [name, call] of this.m_calls) this.m_loader.removeEventListener(name, call as EventListener);
    this.m_loader.abort();
    super.onDestroy();
  }

  protected get text(): string | null {
    return this.m_data;
  }

  protected abstract logSend(url: string, body: Exclude<CNBody, ByteArray>, headers: readonly CNHeader[]): void;
  protected abstract logReceive(text: string): void;
  protected abstract logError(error: number, id: number): void;

  /** Whether the text can come from whom the request was meant for. */
  protected isAnswer(_text: string): boolean {
    return true;
  }

  /** The headers that go out with a body. */
  protected completeHeaders(_body: Exclude<CNBody, ByteArray>, headers: readonly CNHeader[]): readonly CNHeader[] {
    return headers;
  }

  private start(
    url: string,
    body: Exclude<CNBody, ByteArray>,
    headers: readonly CNHeader[],
    delay: number | null,
  ): void {
    const allowed = delay !== null && delay >= TIMEOUT_MIN && delay <= TIMEOUT_MAX;
    this.m_loader.open(body === null ? 'GET' : 'POST', url, true);
    for (const { key, value } of headers) this.m_loader.setRequestHeader(key, value);
    if (this.m_type) this.m_loader.overrideMimeType(this.m_type);
    this.m_loader.timeout = allowed ? delay : CNHttpRequester.TIMEOUT_REQUEST;
    this.m_loader.send(body);
  }

  private onProgress(event: ProgressEvent): void {
    this.m_state = CNHttpRequester.STATE_LOADING;
    this.dispatchEvent(new CTEvent(CNHttpRequester.EVENT_PROGRESS, 0, event));
  }

  private onLoad(): void {
    const { status, responseText } = this.m_loader;
    if (!STATUS_OK.includes(status) || !this.isAnswer(responseText)) {
      this.fail(CNHttpRequester.ERROR_DATA_IOERROR);
      return;
    }
    this.m_data = responseText;
    this.m_state = CNHttpRequester.STATE_DATA;
    this.dispatchEvent(new CTEvent(CNHttpRequester.EVENT_DATA, 0, this.m_id));
  }

  /** A notice of a request that `clear` has cancelled says nothing. */
  private fail(error: number): void {
    if (!this.available) this.finish(error);
  }

  private finish(error: number): void {
    this.m_state = CNHttpRequester.STATE_ERROR;
    this.logError(error, this.m_id);
    this.dispatchEvent(new CTEvent(CNHttpRequester.EVENT_DATA, error, this.m_id));
  }
}
