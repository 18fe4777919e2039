import { sayOverWindows } from '../../overall/elements/windows/sayOverWindows';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import { MARKER_NOTICES, type TPrivateLine } from './privateLines';

/**
 * Tells those who listen who has written, once each. `isFollowed`: the player reads that partner's lines as they come, or
 * has heard of others that are still unread.
 */
export function sayWriters(lines: readonly TPrivateLine[], isFollowed: (uid: string) => boolean): void {
  const news = lines.filter(
    ({ m_black, m_param, m_uid }) => !m_black && !MARKER_NOTICES.has(m_param) && !isFollowed(m_uid),
  );
  const text = CELanguageConst.getLanguageStr('PRIVATE_FROM');
  for (const nick of new Set(news.map(({ m_nick }) => m_nick)))
    sayOverWindows(
      text.replace('{nick}', () => nick),
      true,
    );
}
