import type { CTConventionData } from '../../overall/convention/CTConventionData';
import { CETableGame } from '../sdk/CETableGame';
import type { CTPlaceGame } from '../sdk/CTPlaceGame';
import type { CTTableGame } from '../sdk/CTTableGame';
import type { CECardPlace } from './CECardPlace';
import { CECardsDeck } from './CECardsDeck';
import { CELight } from './CELight';
import { CETrumpSign } from './CETrumpSign';
import { roundFrom } from './dealCards';

/** No message names the dealer, so a deal begins at this position. */
const FIRST_DEALT = 1;

/** A table with a layout for each number of seats: deck, the seats' lamps, the sign of a suit and a line under it. */
export abstract class CECardTable<P extends CECardPlace> extends CETableGame {
  m_deck!: CECardsDeck;
  private m_light!: CELight;
  private m_trumps!: CETrumpSign;
  private m_txt_mariage: Element | null = null;

  override init(
    table: CTTableGame,
    sketch: Element,
    places: readonly CTPlaceGame[],
    convention: CTConventionData,
    update = true,
  ): void {
    super.init(table, sketch, places, convention, false);
    this.m_deck = new CECardsDeck(this.getResInTable('eo_deck'));
    this.m_light = new CELight(this.getResInTable('eo_light'));
    this.m_trumps = new CETrumpSign(this.getResInTable('eo_trumps'));
    this.m_txt_mariage = this.getResInTable('eo_txt_mariage');
    this.createParts();
    if (update) this.updateLanguage();
  }

  /** Finds the game's own parts on the table, before any text is written. */
  protected abstract createParts(): void;

  override onDestroy(): void {
    for (const part of [this.m_deck, this.m_light, this.m_trumps]) part?.destroy();
    super.onDestroy();
  }

  override getNameView(count: number): string {
    return `vm_cl_lib_game_table_${count}`;
  }

  viewPlace(pos: number): P {
    return this.m_places_v[pos] as P;
  }

  /** The seats at which somebody sits, once round the table: in the order of a deal, or from this position. */
  joinedPlaces(first = FIRST_DEALT): P[] {
    return roundFrom(this.m_places_v as P[], first).filter((view) => view.isGame());
  }

  clearRound(): void {
    for (const view of this.joinedPlaces()) view.clearRound();
    this.hidesLight();
    this.setTrumps();
    this.setTextInfo('');
  }

  setLight(pos: number, on = true): void {
    this.m_light.show(pos, on);
  }

  hidesLight(): void {
    this.m_light.hides();
  }

  setTrumps(suit = 0): void {
    this.m_trumps.setSuit(suit);
  }

  setTextInfo(text: string): void {
    this.m_txt_mariage?.replaceChildren(text);
  }

  /** Brings all that moves to its end at once. */
  stopAnimations(): void {
    this.stopAnimQueue();
    this.stopAnimAtOnce();
  }
}
