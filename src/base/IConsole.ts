/** What the process-wide state needs of the console view that shows the log. */
export interface IConsole {
  create(layer: Element | null): boolean;
  destroy(): void;
  log(...values: unknown[]): void;
  loginoutpack(text?: string): void;
  add(name: string, run: unknown, owner?: unknown, legend?: string | null): void;
}

/** Serves until a console view is installed. */
export const silentConsole: IConsole = {
  create: () => false,
  destroy: () => undefined,
  log: () => undefined,
  loginoutpack: () => undefined,
  add: () => undefined,
};
