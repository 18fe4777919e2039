import type { CVFrame } from '../../visuals/CVFrame';

/** One part of the development page. Elements with `data-en` show that text in English. */
export interface TSection {
  readonly ru: string;
  readonly en: string;
  /** Puts live elements into the box; windows go onto the frame's modal layer. */
  readonly show: (box: HTMLElement, frame: CVFrame) => void;
}
