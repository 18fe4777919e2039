import { vi } from 'vitest';
import { CTEvent } from '../overall/events/CTEvent';
import { CBase } from './CBase';
import { CTBaseConst } from './CTBaseConst';
import { CTBaseDataLoad } from './CTBaseDataLoad';

/** Plays the web server behind a core: a file that `files` lacks fails. Gives the paths that are asked for. */
export function serveFiles(core: CBase, files: Record<string, string>): string[] {
  const asked: string[] = [];
  const textOf = (id: number): string | null => files[asked[id]] ?? null;
  vi.spyOn(core, 'resourceCreate').mockImplementation((address) => asked.push(address.replace(/^\/|\?.*/g, '')) - 1);
  vi.spyOn(core, 'resourceGet').mockImplementation(textOf);
  vi.spyOn(core, 'resourceLoad').mockImplementation((id, listener) => {
    const error = textOf(id) === null ? CBase.ERROR_RESOURCE_FAIL : CBase.ERROR_NONE;
    queueMicrotask(() => listener?.(new CTEvent(CBase.EVENT_RESOURCE_LOAD, error, new CTBaseDataLoad(id, 0, 0))));
    return true;
  });
  return asked;
}

/** What the server has configured; the record may change later. */
export function configure(values: Record<string, string>): void {
  vi.spyOn(CTBaseConst, 'getParametrStr').mockImplementation((id) => values[id] ?? '');
  vi.spyOn(CTBaseConst, 'isHelpFrame').mockImplementation(() => !!values.HELP_FRAME_LIST);
}
