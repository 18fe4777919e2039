import { CELanguageTurnir as Keys } from '../overall/language/CELanguageTurnir';
import { CTFunStat } from '../overall/object/CTFunStat';
import type { CTNode } from '../overall/object/CTNode';
import { readInt, readText, readTime } from '../overall/struct/requestNode';
import { CTTurnir } from './CTTurnir';
import type { TWins } from './CTWinData';
import { readPrizeText } from './readTurnir';
import { joinSheet, prizeLines, sheetLine } from './turnirTexts';
import { gameName, htmlBlod } from './turText';

/** Minutes by which the club's clock is ahead of UTC. */
const MOSCOW_OFFSET = 180;

export interface TLeader {
  /** 0: the place is empty. */
  readonly uid: number;
  readonly nick: string;
  readonly avatar: number;
}

/** A series of tournaments of one game with a final. Never updated: each answer brings new records. */
export class CTChempion {
  static readonly htmlBlod = htmlBlod;

  m_hand = '';
  m_hand_game = '';
  m_cur = '';
  m_dbegin = '';
  m_dataB: Date | null = null;
  m_dend = '';
  m_dataE: Date | null = null;
  /** Games in a match. */
  m_min_countg = 0;
  m_type_system = 0;
  m_wins: TWins = new Map();
  m_uid1 = 0;
  m_uid2 = 0;
  m_uid3 = 0;
  m_nick1 = '';
  m_nick2 = '';
  m_nick3 = '';
  m_avatar1 = 0;
  m_avatar2 = 0;
  m_avatar3 = 0;
  /** Players in the final. */
  m_pl_count = 0;
  m_pl_all = 0;
  /** Who has taken part so far. */
  m_user_count = 0;
  /** Without the final. */
  m_tur_count = 0;

  static parseChempion(node: CTNode): CTChempion;
  static parseChempion(node: CTNode | null): CTChempion | null;
  static parseChempion(node: CTNode | null): CTChempion | null {
    if (!node) return null;
    const chemp = new CTChempion();
    chemp.m_hand = node.getAttr('name');
    chemp.m_hand_game = CTTurnir.getHandGame(chemp.m_hand);
    chemp.m_cur = node.getAttr('cur');
    chemp.m_dbegin = node.getAttr('dbegin');
    chemp.m_dataB = readTime(node, 'dbegin');
    chemp.m_dend = node.getAttr('dend');
    chemp.m_dataE = readTime(node, 'dend');
    chemp.m_min_countg = readInt(node, 'cgame');
    chemp.m_type_system = readInt(node, 'tsys');
    chemp.m_wins = readPrizeText(node.getAttr('wins'));
    chemp.m_pl_count = readInt(node, 'cpls');
    chemp.m_pl_all = readInt(node, 'apls');
    chemp.m_user_count = readInt(node, 'cusr');
    chemp.m_tur_count = readInt(node, 'ctur');
    for (const place of [1, 2, 3] as const) {
      chemp[`m_uid${place}`] = readInt(node, `uid${place}`);
      chemp[`m_nick${place}`] = readText(node, `nick${place}`);
      chemp[`m_avatar${place}`] = readInt(node, `avatar${place}`);
    }
    return chemp;
  }

  static getHtmlParams(chemp: CTChempion | null): string {
    if (!chemp) return '';
    return joinSheet([
      sheetLine(Keys.TUR_CHEMPIONS_TYPE_GAME, gameName(chemp.m_hand_game)),
      sheetLine(Keys.TUR_CHEMPIONS_DATA_START, chemp.getStartStr()),
      sheetLine(Keys.TUR_CHEMPIONS_COUNT_TURS, chemp.m_tur_count + 1),
      sheetLine(Keys.TUR_CHEMPIONS_COUNT_USERS, chemp.m_user_count),
      sheetLine(Keys.TUR_CHEMPIONS_COUNT_FINAL, chemp.m_pl_count),
      prizeLines(chemp.m_wins),
      sheetLine(Keys.TUR_TITLE_COUNT_GAME, chemp.m_min_countg),
    ]);
  }

  getStartStr(): string {
    return CTFunStat.getStrDateTime(this.m_dataB, 'dd.mm.yyyy');
  }

  /** Its end has come. One that lies before the start, as a date of zeros does, is no end. */
  isOver(): boolean {
    const { m_dataB: begin, m_dataE: end } = this;
    if (!begin || !end || end < begin) return false;
    return end.getTime() - (end.getTimezoneOffset() + MOSCOW_OFFSET) * 60_000 <= Date.now();
  }

  getLeader(place: 1 | 2 | 3): TLeader {
    return { uid: this[`m_uid${place}`], nick: this[`m_nick${place}`], avatar: this[`m_avatar${place}`] };
  }
}
