import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTUser } from '../../overall/struct/user/CTUser';

const GUEST = 'anonimus';
const BREAK = '\r\n';

/** Who writes to support: a name, and the lines that stand above the letter. `email` is the address typed for the answer. */
export function describeSender(user: CTUser | null, email: string): { name: string; description: string } {
  if (!user?.isLogin) {
    const lines = writeLines({ set_last_login: user?.m_login_last_auth ?? '', set_email: email });
    return { name: GUEST, description: GUEST + BREAK + lines };
  }
  const lines = writeLines({
    nick: user.m_nick,
    set_email: email,
    email: user.m_email,
    login: user.m_login,
    realname: user.m_name,
    uid: user.id,
    vuid: user.m_vuid,
    ids: user.m_ids,
    project: user.project,
    regdata: user.m_regdate,
    status: user.status,
    lurl: user.m_lurl,
  });
  return { name: user.m_name || user.m_nick, description: describeBuild() + lines };
}

function describeBuild(): string {
  if (!CTBaseConst.isSingleGame()) return '';
  const [game, client] = (['ID_TYPE_GAME', 'ID_TYPE_CLIENT'] as const).map(CTBaseConst.getParametrStr);
  return `One_game = ${game}(${client}) ${BREAK} `;
}

function writeLines(values: Record<string, string | number>): string {
  const all = Object.entries({ ...values, mobil: CTBaseConst.isMobilDevice() });
  return [...all.map(([name, value]) => `${name} = ${value}`), '-'.repeat(16), ''].join(BREAK);
}
