/** The context of the events about a file. */
export class CTBaseDataLoad {
  constructor(
    /** The resource's id. */
    readonly id: number,
    readonly bytesLoaded = 0,
    readonly bytesTotal = 0,
    /** The text of the file when it has arrived. */
    readonly data: string | null = null,
  ) {}
}
