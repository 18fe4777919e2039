import { CEDurakTable } from '../durak/CEDurakTable';

/** Milliseconds for which a beaten trick can be seen: nobody is asked any more before it goes. */
const PAUSE = 1000;

export class CEProstoyTable extends CEDurakTable {
  override animCardsOtBet(): void {
    this.addPause(PAUSE);
    this.animTurnOver();
  }
}
