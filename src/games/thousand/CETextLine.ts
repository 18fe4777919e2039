import { CVObject } from '../../visuals/CVObject';
import { writeText } from '../../visuals/writePart';
import type { CTBaseGame } from '../sdk/CTBaseGame';

/** A text by its key, and what stands for its "{value}". */
export type TWords = readonly [key: string, value?: string | number];

export function writeWords([key, value]: TWords, game: CTBaseGame): string {
  return game.getLanguageStr(key).replace('{value}', () => String(value));
}

/** A line on the table that follows the language, and is hidden while it has nothing to say. */
export class CETextLine {
  private m_words: TWords | null = null;

  constructor(
    private readonly m_element: Element | null,
    private readonly m_game: CTBaseGame,
  ) {
    this.show(null);
  }

  show(words: TWords | null): void {
    this.m_words = words;
    this.updateLanguage();
  }

  updateLanguage(): void {
    const text = this.m_words ? writeWords(this.m_words, this.m_game) : '';
    writeText(this.m_element, text);
    CVObject.setVisibleD(this.m_element, text !== '');
  }
}
