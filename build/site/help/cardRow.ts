import { image } from './pictures.ts';

const RANKS = ['2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K', 'A'];
const SUITS = '♠♣♦♥';

/** Groups of cards, parted by "|": `K♠ Q♠ =40 | A♥:11 7♥+ 8♥- ##`. */
export function cardRow(notation: string): string {
  const groups = notation.split('|').map((group) => {
    const [cards, label] = group.split('=').map((part) => part.trim());
    const row = cards.split(' ').map(card).join('');
    return `<span class="vmcl_topic_group"><span>${row}</span>${label ? `<b>${label}</b>` : ''}</span>`;
  });
  return `<div class="vmcl_topic_cards">${groups.join('')}</div>`;
}

function card(word: string): string {
  const [, name, mark, label] = /^(##|(?:10|[2-9JQKA])[♠♣♦♥])([+-]?)(?::(.+))?$/.exec(word) ?? [];
  if (!name) throw new Error(`The help shows the card "${word}", which does not exist`);
  const id = name === '##' ? 0 : SUITS.indexOf(name.slice(-1)) * RANKS.length + RANKS.indexOf(name.slice(0, -1)) + 1;
  const picture = image(`img/cards/vm_lib_card_${id}.png`, id ? name : '', ' width="119" height="154"');
  const style = { '+': ' vmcl_topic_up', '-': ' vmcl_topic_dim' }[mark] ?? '';
  return `<span class="vmcl_topic_card${style}">${picture}${label ? `<b>${label}</b>` : ''}</span>`;
}
