import { nameCard } from '../cards/cardNames';
import { describeHands } from '../cards/describeHands';
import { writeLine } from '../sdk/tableLines';
import type { CEPokersPlace } from './CEPokersPlace';
import type { CEPokersTable } from './CEPokersTable';

/** A poker table in words: the board, the pot, the own cards, and each seat with its chips. */
export function describePoker(table: CEPokersTable): string[] {
  const { m_table_cards: board } = table.m_middle;
  const pot = table.m_middle.getPot();
  return [
    writeLine('GAMES_WORDS_TRICK', board.flatMap((spot) => spot.getCards()).map(nameCard)),
    pot > 0 ? `${table.getCore().getLanguageStr('LABEL_POT')}: ${pot}` : '',
    ...describeHands(table.m_places_v.filter((seat) => seat.isJoin())),
  ];
}

/** What stands beside a seat: chips, bet, the dealer's button, the last action and the combination. */
export function describeSeat(seat: CEPokersPlace, ...words: string[]): string[] {
  const { m_place: place, m_table_v: table } = seat;
  const getText = (key: string): string => table.getCore().getLanguageStr(key);
  const write = (key: string, amount: number): string =>
    amount > 0 ? getText(key).replace('{value}', String(amount)) : '';
  const dealer = place.m_current ? getText('LABEL_DEALER') : '';
  return [write('LABEL_STACK', seat.getShownBalance()), write('LABEL_BET', place.m_bet), dealer, ...words].filter(
    Boolean,
  );
}
