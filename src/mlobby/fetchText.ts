import type { CBase } from '../base/CBase';

/** Hands over a file's text, null when it did not come. A file that came once is answered from memory. */
export function fetchText(core: CBase, address: string, then: (text: string | null) => void): void {
  const id = core.resourceCreate(address);
  core.resourceLoad(id, (event) => {
    if (event.type === core.EVENT_RESOURCE_LOAD) then(event.error ? null : core.resourceGet(id));
  });
}
