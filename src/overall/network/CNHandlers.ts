import type { CNHandler } from './CNHandler';

/** The handlers of one session, found by their id or by the path that they serve. */
export class CNHandlers {
  private readonly m_ids = new Map<number, CNHandler>();
  /** Under the empty path: handlers that hear every command. */
  private readonly m_paths = new Map<string, CNHandler[]>();

  add(handler: CNHandler): void {
    const path = handler.path ?? '';
    const list = this.m_paths.get(path);
    this.m_ids.set(handler.id, handler);
    if (list) list.push(handler);
    else this.m_paths.set(path, [handler]);
  }

  /** The last handler of the path takes the free place. */
  remove(handler: CNHandler): void {
    const path = handler.path ?? '';
    const list = this.m_paths.get(path) ?? [];
    const place = list.indexOf(handler);
    this.m_ids.delete(handler.id);
    if (place < 0) return;
    const last = list.pop();
    if (last && last !== handler) list[place] = last;
    if (!list.length) this.m_paths.delete(path);
  }

  get(id: number): CNHandler | null {
    return this.m_ids.get(id) ?? null;
  }

  /** Who hears a command for this path; a list of its own, as handlers come and go meanwhile. */
  listen(path: string): CNHandler[] {
    return [...(this.m_paths.get(path) ?? []), ...(this.m_paths.get('') ?? [])];
  }

  /** Forgets all handlers and gives them. */
  takeAll(): CNHandler[] {
    const all = [...this.m_ids.values()];
    this.m_ids.clear();
    this.m_paths.clear();
    return all;
  }
}
