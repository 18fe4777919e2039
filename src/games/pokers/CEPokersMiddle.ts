import { CVObject } from '../../visuals/CVObject';
import { writeText } from '../../visuals/writePart';
import { CECardsDeck } from '../cards/CECardsDeck';
import { CECardsHand } from '../cards/CECardsHand';
import { CELight } from '../cards/CELight';
import { CECoins } from '../coins/CECoins';
import type { CTBaseGame } from '../sdk/CTBaseGame';
import type { TFindPart } from './CEPokersSeat';
import { BLACK_ALFA } from './CTPokersConst';
import { chipTemplate } from './chipStacks';

const MAX_NUMBERED = 10;

/** The parts whose classes end in 0, 1 and so on, up to the first that is missing. */
export function numberedParts(find: TFindPart, prefix: string): Element[] {
  const parts: Element[] = [];
  for (let part = find(`${prefix}0`); part && parts.length < MAX_NUMBERED; part = find(prefix + parts.length))
    parts.push(part);
  return parts;
}

/** What belongs to no seat in the drawing of a poker table: board, deck, bank and pot, the lights and the game's name. */
export class CEPokersMiddle {
  /** One hand for each card of the board. */
  readonly m_table_cards: readonly CECardsHand[];
  readonly m_deck: CECardsDeck;
  readonly m_bank: CECoins;
  readonly m_light: CELight;
  private m_pot = 0;
  private readonly m_pot_text: Element | null;
  private readonly m_game_text: Element | null;

  constructor(find: TFindPart, base: CTBaseGame) {
    this.m_table_cards = numberedParts(find, 'eo_table_card_').map((part) => new CECardsHand(part));
    this.m_deck = new CECardsDeck(find('eo_deck'));
    this.m_bank = new CECoins(find('eo_table_bank'), chipTemplate(base));
    this.m_light = new CELight(find('eo_light'));
    this.m_pot_text = CVObject.getElementObj(find('eo_table_view'), 'eo_pot_text');
    this.m_game_text = CVObject.getElementObj(find('eo_table_view'), 'eo_text_name');
    this.m_bank.init(false);
    this.setPot(0);
    this.setName('');
  }

  destroy(): void {
    for (const part of [...this.m_table_cards, this.m_deck, this.m_bank, this.m_light]) part.destroy();
  }

  getPot(): number {
    return this.m_pot;
  }

  setPot(amount: number): void {
    this.m_pot = amount;
    writeText(this.m_pot_text, amount > 0 ? String(amount) : '');
  }

  setName(name: string): void {
    writeText(this.m_game_text, name);
  }

  clearTableCards(): void {
    for (const card of this.m_table_cards) card.clearCards();
  }

  veilTableCards(): void {
    for (const card of this.m_table_cards) card.blackCards(null, false, BLACK_ALFA);
  }
}
