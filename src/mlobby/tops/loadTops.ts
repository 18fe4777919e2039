import type { CBase } from '../../base/CBase';
import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CTNode } from '../../overall/object/CTNode';
import { CTTopData } from '../../overall/struct/CTTopData';
import { fetchText } from '../fetchText';

const PATH_TITLES = 'config/tops_title.xml';

/** Reads which tops there are, then their players. Gives the tops to show, null when there is no such file to read. */
export function loadTops(core: CBase, then: (tops: CTTopData[] | null) => void): void {
  const titlesOf = (root: CTNode) => root.getNodes('tops')?.[0]?.getNodes('top');
  const listsOf = (root: CTNode) => root.getNodes('top');
  fetchTops(core, CTBaseConst.pathGet(PATH_TITLES), titlesOf, (titles) => {
    const address = CTBaseConst.getParametrStr('URL_TOP_USERS');
    const read = (lists: CTNode[] | null) => then(lists && readTops(titles ?? [], lists));
    if (titles && address) fetchTops(core, `${address}?${CElementsConst.getNoChahe()}`, listsOf, read);
    else then(null);
  });
}

/** The core forgets the file: a spoilt one must not be the answer to the next attempt. */
function fetchTops(
  core: CBase,
  address: string,
  find: (root: CTNode) => CTNode[] | null | undefined,
  then: (tops: CTNode[] | null) => void,
): void {
  fetchText(core, address, (text) => {
    core.resourceRemov(address);
    const tops = text ? find(new CTNode(text)) : null;
    if (!tops?.length) CTBaseConst.logDEB('loadTops', `No LOAD ${address}`)();
    then(tops?.length ? tops : null);
  });
}

function readTops(titles: readonly CTNode[], lists: readonly CTNode[]): CTTopData[] {
  const tops = titles.map((title) => {
    const top = new CTTopData();
    top.parseTop(title);
    return top;
  });
  for (const list of lists) {
    const top = tops.find(({ m_id }) => m_id === list.getAttr('code'));
    for (const user of list.getNodes('usr') ?? []) top?.addUser(user);
  }
  return tops.filter((top) => top.m_enable && top.m_users.length > 0);
}
