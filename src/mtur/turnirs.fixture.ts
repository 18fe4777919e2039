import { TestLobby } from '../base/TestLobby';
import { CTEvent } from '../overall/events/CTEvent';
import { CTNode } from '../overall/object/CTNode';
import { requestNode } from '../overall/struct/requestNode';
import { CTTurnir } from './CTTurnir';

export const HAND = 'durak_podkidnoyturs';

type TAttributes = Readonly<Record<string, string | number>>;

/** An open tournament of durak as the server writes it, unless the attributes say otherwise. */
export function turXml(id: number, attributes: TAttributes = {}, children = ''): string {
  const terms = { name: HAND, dstr: '2026-03-14 21:00', stid: 2, min: 4, max: 4, gmin: 1, bet: 'any:100' };
  const node = requestNode('tur', { id, ...terms, ...attributes });
  for (const child of new CTNode(
    `<a><namelang><ru>T${id}</ru><en>E${id}</en></namelang>${children}</a>`,
  ).getChildren() ?? []) {
    node.addNode(child);
  }
  return String(node);
}

export function parseTur(attributes: TAttributes, children = ''): CTTurnir {
  return CTTurnir.parseTurnir(new CTNode(turXml(1, attributes, children)));
}

/** The real lobby; with `signIn` the member 5 is signed in. */
export function openLobby(signIn = true): TestLobby {
  CTEvent.initMOUSE_CLICK(false);
  const club = TestLobby.opened();
  if (signIn) {
    club.account.user.doLogin('anna', 'secret', '1');
    club.account.answer('author', '<ok><user id="5" limit="1"/></ok>');
  }
  club.account.sent.length = 0;
  return club;
}

/** Opens a tab and waits for its code. */
export async function openTab(club: TestLobby, pid: string): Promise<void> {
  club.view.setActiveTab(pid);
  await new Promise((resolve) => club.view.needTab(pid, resolve));
}

export function texts(selector: string): string[] {
  return [...document.querySelectorAll(selector)].map((part) => part.textContent);
}
