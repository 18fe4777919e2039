import { CVObject } from '../../../visuals/CVObject';

/** A plain view over an element. */
export class MovieClip extends CVObject {
  constructor(element: Element) {
    super();
    this.create(element);
  }

  static newMovieClip(element: Element | null | undefined): MovieClip | null {
    return element ? new MovieClip(element) : null;
  }
}
