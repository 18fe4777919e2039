/** Where a part stands in the window, in px. */
export type Edges = Record<'left' | 'right' | 'top' | 'bottom', number>;

/** What a visitor can do in every browser: journeys that ask for no more are played in all of them. */
export interface IVisitor {
  readonly isTouching: boolean;
  open(): Promise<void>;
  signIn(name: string): Promise<void>;
  /** Presses the first such part that can be seen, as soon as nothing covers it. */
  press(selector: string): Promise<void>;
  /** Presses a part that may be gone at any moment, at its upper left corner; false when it has gone. */
  tap(selector: string): Promise<boolean>;
  /** With real keys, into whatever has the focus. */
  type(text: string): Promise<void>;
  /** Writes a line into the chat in view. */
  say(text: string): Promise<void>;
  isSeen(selector: string): Promise<boolean>;
  sees(selector: string): Promise<void>;
  reads(selector: string, text: string): Promise<void>;
  /** The places of all such parts that can be seen. */
  findEdges(selector: string): Promise<Edges[]>;
}
