import { setDrawnButton } from '../../../visuals/drawnButton';
import { CElementsConst } from '../CElementsConst';
import type { CTSmailData } from './CTSmailData';

interface TCodes {
  readonly m_smails: readonly CTSmailData[];
  /** Code → its smiley. Where several codes fit a place, the first one counts. */
  readonly m_by_code: Map<string, CTSmailData>;
  readonly m_pattern: RegExp;
}

let codes: TCodes | null = null;

/** The smileys' codes, prepared once for the list that the client has. */
function getCodes(): TCodes {
  const smails = CElementsConst.getSmails();
  if (codes?.m_smails === smails) return codes;
  const byCode = new Map<string, CTSmailData>();
  for (const smail of smails) {
    for (const code of [smail.m_un_code, smail.m_sm_code]) if (code && !byCode.has(code)) byCode.set(code, smail);
  }
  const marks = [CElementsConst.CHAT_URL_CONST, ...byCode.keys()].map((code) => code.replace(/[^\w\s]/gu, '\\$&'));
  codes = { m_smails: smails, m_by_code: byCode, m_pattern: new RegExp(marks.join('|'), 'g') };
  return codes;
}

/** A picture that counts as its code wherever text is read back from it. */
export function createSmile(smail: CTSmailData, code: string): Element {
  const picture = smail.getTemplate();
  picture.setAttribute('alt', code);
  picture.setAttribute('title', code);
  return picture;
}

function createLink(block: string, text: string): HTMLElement {
  const link = document.createElement('span');
  link.className = 'vmcl_chat_event_curl';
  link.dataset.event = block;
  link.textContent = text;
  setDrawnButton(link, text);
  return link;
}

/** Parts of a chat line: text as text, smileys as pictures, and with a location `block` its mark as a link. */
export function drawChatText(text: string, block: string, linkText: string): (string | Element)[] {
  const { m_by_code, m_pattern } = getCodes();
  const parts: (string | Element)[] = [];
  let rest = 0;
  for (const { 0: code, index } of text.matchAll(m_pattern)) {
    const smail = m_by_code.get(code);
    if (!smail && !block) continue;
    parts.push(text.slice(rest, index), smail ? createSmile(smail, code) : createLink(block, linkText));
    rest = index + code.length;
  }
  parts.push(text.slice(rest));
  return parts.filter((part) => part !== '');
}
