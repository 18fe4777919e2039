import type { CTEvent } from '../overall/events/CTEvent';
import type { CTBaseDataLoad } from './CTBaseDataLoad';

export type TResourceListener = (event: CTEvent<CTBaseDataLoad>) => void;

/** A text file of the club's web server; the core's table owns it. */
export class TResource {
  /** Never asked for. */
  static readonly NONE = 0;
  /** Waits for its turn or is on its way. */
  static readonly LOADING = 1;
  static readonly READY = 2;
  static readonly FAILED = 3;

  state: number = TResource.NONE;
  data: string | null = null;
  /** Those who wait for the file. */
  listener: TResourceListener[] | null = null;

  constructor(
    readonly id: number,
    /** The full address. */
    readonly path: string,
    readonly type = 'text',
  ) {}
}
