import type { CNCommandPack } from '../../network/CNCommandPack';
import type { CTNode } from '../../object/CTNode';
import type { CTUser } from './CTUser';

/** Takes an answer or a command of the server; `content` holds its elements, and the error of a command is 0. */
export type TRoute = (content: CTNode, error: number, pack: CNCommandPack) => void;

/** One area of the signed-in user's account. */
export abstract class CTUserArea {
  /** The answers that it takes by method, or by path and method where only one service may answer. */
  readonly answers: ReadonlyMap<string, TRoute> = new Map();
  /** The same for the server's commands. */
  readonly commands: ReadonlyMap<string, TRoute> = new Map();

  constructor(protected readonly m_user: CTUser) {}
}
