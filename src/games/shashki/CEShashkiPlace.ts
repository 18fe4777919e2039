import { CEBoardPlace } from '../board/CEBoardPlace';

/** A seat at draughts on the screen. */
export class CEShashkiPlace extends CEBoardPlace {}
