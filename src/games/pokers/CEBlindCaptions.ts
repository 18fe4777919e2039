import { CVObject } from '../../visuals/CVObject';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import type { TFindPart } from './CEPokersSeat';

export interface TBlinds {
  /** The big blind of each level. */
  readonly antes: readonly number[];
  /** From 1; 0 while it is not known. */
  readonly level: number;
  /** Hands of this level that follow the present one. */
  readonly left: number;
}

const pair = (big: number): string => `${big / 2}/${big}`;

/** The blinds of a game in which they rise: what they are now, and what comes when. Cash tables have no such parts. */
export class CEBlindCaptions {
  private readonly m_name_blaind: Element | null;
  private readonly m_v_blaind: Element | null;
  private readonly m_name_blaind_next: Element | null;
  private readonly m_v_blaind_next: Element | null;

  constructor(
    find: TFindPart,
    private readonly m_base: CTBaseGame,
  ) {
    this.m_name_blaind = find('eo_n_blaind');
    this.m_v_blaind = find('eo_v_blaind');
    this.m_name_blaind_next = find('eo_n_blaind_next');
    this.m_v_blaind_next = find('eo_v_blaind_next');
    this.show(null);
  }

  /** Without blinds the captions are hidden. */
  show(blinds: TBlinds | null): void {
    const now = blinds?.antes[blinds.level - 1];
    const next = blinds && this.describeNext(blinds);
    write(this.m_name_blaind, blinds && this.m_base.getLanguageStr('LABEL_TEXT_BLAIND'));
    write(this.m_v_blaind, blinds && (now === undefined ? '' : pair(now)));
    write(this.m_name_blaind_next, next && this.m_base.getLanguageStr('LABEL_TEXT_BLAIND_NEXT'));
    write(this.m_v_blaind_next, next);
  }

  /** What the captions show, a sentence each, for those who listen. */
  describe(): string[] {
    const rows = [
      [this.m_name_blaind, this.m_v_blaind],
      [this.m_name_blaind_next, this.m_v_blaind_next],
    ];
    return rows.filter(([, value]) => value?.textContent).map((row) => row.map((part) => part?.textContent).join(' '));
  }

  private describeNext({ antes, level, left }: TBlinds): string | null {
    if (antes[level] === undefined) return null;
    return this.m_base
      .getLanguageStr('LABEL_VALUE_BLAIND_NEXT')
      .replace('{value}', pair(antes[level]))
      .replace('{chand}', String(left + 1))
      .replace('{hands}', this.m_base.getLanguageCaseName('LABEL_HANDS', left + 1));
  }
}

function write(caption: Element | null, text: string | null): void {
  CVObject.setVisibleD(caption, text !== null);
  if (caption) caption.textContent = text;
}
