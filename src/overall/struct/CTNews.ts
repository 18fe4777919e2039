import { CTBaseConst } from '../../base/CTBaseConst';
import { CTFunStat } from '../object/CTFunStat';
import type { CTNode } from '../object/CTNode';
import { readInt } from './requestNode';

/** One item of the club's news. */
export class CTNews {
  private m_id = 0;
  private m_date: Date | null = null;
  private m_active = true;
  /** Platforms that show the item, each followed by a comma; empty: all. */
  private m_filtrs = '';
  /** Platforms that don't. */
  private m_filtrs_no = '';
  /** Language code → text. */
  private m_title = new Map<string, string>();
  private m_text = new Map<string, string>();

  /** Reads a `vest`; false when it lacks a title, a text or a readable date. */
  parsingVest(vest: CTNode): boolean {
    this.m_id = readInt(vest, 'id');
    this.m_date = CTFunStat.parsingDate(vest.getAttr('date'));
    this.m_active = !vest.isAttr('active') || readInt(vest, 'active') > 0;
    this.m_filtrs = vest.getAttr('filtrs');
    this.m_filtrs_no = vest.getAttr('filtrs_no');
    this.m_title = readTexts(vest, 'title', (node) => node.getData());
    this.m_text = readTexts(vest, 'text', (node) => node.getTextContent());
    return this.m_date !== null && this.m_title.size > 0 && this.m_text.size > 0;
  }

  getID(): number {
    return this.m_id;
  }

  /** Local midnight. */
  getDate(): Date | null {
    return this.m_date;
  }

  getTitle(language: string): string {
    return this.m_title.get(language) ?? '';
  }

  getText(language: string): string {
    return this.m_text.get(language) ?? '';
  }

  isActive(): boolean {
    return this.m_active;
  }

  /** Whether the item is meant for the platform on which the client runs. */
  isActiveMaska(): boolean {
    return isAdmitted(this.m_filtrs) && !isExcluded(this.m_filtrs_no);
  }
}

function readTexts(vest: CTNode, name: string, read: (node: CTNode) => string): Map<string, string> {
  const languages = vest.getNodes(name)?.[0]?.getChildren() ?? [];
  return new Map(languages.map((node) => [node.getName() ?? '', read(node)]));
}

function isAdmitted(filter: string): boolean {
  if (filter.length <= 1) return true;
  const platforms: [string, boolean][] = [
    ['velmora,', CTBaseConst.isVelmoraWeb()],
    ['socials,', CTBaseConst.isSocials()],
    ['ok,', CTBaseConst.isSocialsOK()],
    ['vk,', CTBaseConst.isSocialsVK()],
    ['fb,', CTBaseConst.isSocialsFB()],
    ['mail,', CTBaseConst.isSocialsML()],
    ['mobile,', CTBaseConst.isMobilDevice()],
    ['google,', CTBaseConst.isGooglePlay()],
    ['appstore,', CTBaseConst.isAppStore()],
    ['app_yandex,', CTBaseConst.isAppYandex()],
  ];
  return platforms.some(([token, here]) => here && filter.includes(token));
}

function isExcluded(filter: string): boolean {
  if (filter.includes('socials_no,') && CTBaseConst.isSocials()) return true;
  return filter.includes('app_yandex_no,') && CTBaseConst.isAppYandex();
}
