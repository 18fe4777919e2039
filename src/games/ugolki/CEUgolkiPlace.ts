import { CEBoardPlace } from '../board/CEBoardPlace';

/** A seat at corners on the screen. */
export class CEUgolkiPlace extends CEBoardPlace {}
