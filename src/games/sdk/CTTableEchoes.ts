import type { CTNode } from '../../overall/object/CTNode';
import { CTTableRequests } from './CTTableRequests';

/** Messages that only confirm: what follows from them comes with the server's next command. A game may use them. */
export class CTTableEchoes extends CTTableRequests {
  receiveCmdRoundAccept(_data: CTNode): void {
    // another player is ready for the next round
  }

  receiveCmdRoundDecline(_data: CTNode): void {
    // another player is not
  }

  receiveCmdSurrenderAccept(_data: CTNode): void {
    // the game ends when all have agreed
  }

  receiveCmdDrawAccept(_data: CTNode): void {
    // the same
  }

  receiveCmdFinishAccept(_data: CTNode): void {
    // the same
  }

  receiveMsgGameAccept(_data: CTNode, _error: number, _id: number): void {
    // "gbegin" follows
  }

  receiveMsgRoundAccept(_data: CTNode, _error: number, _id: number): void {
    // "rd_begin" follows
  }

  receiveMsgRoundDecline(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgSurrenderAccept(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgSurrenderDecline(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgDrawAccept(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgDrawDecline(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }

  receiveMsgFinishDecline(_data: CTNode, _error: number, _id: number): void {
    // nothing to do
  }
}
