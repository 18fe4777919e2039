import { CTFunStat } from '../object/CTFunStat';
import type { CTNode } from '../object/CTNode';
import type { CTConvParam } from './CTConvParam';
import { describeConvention } from './describeConvention';

/** What the players of a table have agreed on: seats, bet, times and the rules of the game. */
export class CTConventionData {
  static readonly NAME_PLACES = 'places';
  static readonly NAME_BET = 'bet';
  /** The number of chips at stake. */
  static readonly NAME_CHCN = 'chcn';
  /** Coins of one chip. */
  static readonly NAME_CHPR = 'chpr';
  static readonly NAME_GTM = 'gametime';
  static readonly NAME_RTM = 'roundtime';
  static readonly NAME_TTM = 'turntime';
  static readonly NAME_PRIVATE = 'private';
  static readonly NAME_KEY = 'key';
  static readonly NAME_HASKEY = 'haskey';

  private static readonly TABLE_NAMES = [
    CTConventionData.NAME_PLACES,
    CTConventionData.NAME_BET,
    CTConventionData.NAME_CHCN,
    CTConventionData.NAME_CHPR,
    CTConventionData.NAME_GTM,
    CTConventionData.NAME_RTM,
    CTConventionData.NAME_TTM,
    CTConventionData.NAME_PRIVATE,
    CTConventionData.NAME_KEY,
  ];

  /** Parameter id → value. */
  readonly m_object = new Map<string, string>();

  setParam(id: string, value: string): void {
    this.m_object.set(id, value);
  }

  /** Reads "id=value" pairs separated by colons. */
  setInfo(text: string): void {
    for (const piece of text.split(':')) {
      const pair = piece.split('=');
      if (pair.length === 2) this.setParam(pair[0], pair[1]);
    }
  }

  /** Reads the description of a room's table. */
  parseTable(node: CTNode): void {
    for (const name of CTConventionData.TABLE_NAMES) {
      if (node.isAttr(name)) this.setParam(name, node.getAttr(name));
    }
    this.setInfo(node.getAttr('info'));
  }

  getBet(): number {
    if (this.m_object.has(CTConventionData.NAME_BET)) return this.getInt(CTConventionData.NAME_BET);
    return this.getInt(CTConventionData.NAME_CHPR) * this.getInt(CTConventionData.NAME_CHCN);
  }

  /** The convention as markup, a line for each parameter that applies. */
  getStrConv(params: readonly CTConvParam[], formulas = true, language: string | null = null): string {
    return describeConvention(this.m_object, params, formulas, language);
  }

  getInt(id: string): number {
    return CTFunStat.parseIntDef(this.m_object.get(id));
  }
}
