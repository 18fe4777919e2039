import { CTBaseConst } from '../../../base/CTBaseConst';
import { CTSmailData } from './CTSmailData';

// The smileys that every chat knows. Offered by `CElementsConst`.

let smileys: CTSmailData[] = [];

/** Reads the smileys from the pictures of their panel. */
export function initSmails(cont_smails: Element | null): void {
  const pictures = [...(cont_smails?.children ?? [])].filter((el) => el.nodeName.toLowerCase() === 'img');
  smileys = pictures.map((el) => {
    const src = el.getAttribute('src') ?? '';
    return new CTSmailData(
      el.cloneNode(true) as Element,
      CTBaseConst.isPlatformYandexApp() ? src.replace(/^\//, '') : src,
      el.getAttribute('data-sm-code') ?? '',
      el.getAttribute('data-un-code') ?? '',
    );
  });
}

export function getSmails(): readonly CTSmailData[] {
  return smileys;
}

export function getSmile(code: string, uncode = true): CTSmailData | null {
  return smileys.find((smail) => (uncode ? smail.m_un_code : smail.m_sm_code) === code) ?? null;
}
