import { CEBeatsCards } from '../games/cards/CEBeatsCards';
import { CECardsDeck } from '../games/cards/CECardsDeck';
import { CECardsHand } from '../games/cards/CECardsHand';
import { CTCard } from '../games/cards/CTCard';
import { CECoins } from '../games/coins/CECoins';
import { CTAnimationCard } from '../games/sdk/anim/CTAnimationCard';
import { CTAnimationCardsDeal } from '../games/sdk/anim/CTAnimationCardsDeal';
import { CTAnimQueue } from '../games/sdk/anim/CTAnimQueue';
import { CTRect } from '../games/sdk/anim/CTRect';
import { gamePage } from '../games/sdk/gamePage.fixture';
import { CElementsConst } from '../overall/elements/CElementsConst';
import { CTEvent } from '../overall/events/CTEvent';
import { CVObject } from '../visuals/CVObject';
import { EBase } from '../visuals/EBase';

/**
 * The development page of cards in flight: a table without a game. `npx vite` serves it as /src/sketch/cards.dev.html;
 * its address takes `seats` (2 to 4) and `phone=1`.
 */
const query = new URLSearchParams(location.search);
const seats = Number(query.get('seats') ?? 3);
const CHIP = '<g><use class="eo_chip" width="35" height="26"/><text class="eo_text" x="17.5" y="15"/></g>';
const MIDDLE = `<!-- include deck --><!-- include beats -->
  <g class="vmcl_chips" transform="translate(720 470)"><g class="dev_bank"><rect class="eo_design_view" width="180" height="60"/></g></g>`;

if (query.has('phone')) {
  document.documentElement.style.fontSize = '10px';
  document.getElementById('VM_root_layer')?.classList.add('vmcl_var_set_to_mobile', 'vmcl_small_screen');
}
CTEvent.initMOUSE_CLICK(query.has('phone'));

const SPRITES = ['lobby', 'libs/cards_sprite', 'libs/table_sprite', 'libs/table_poker_sprite'];
for (const name of SPRITES) {
  const sprites = await (await fetch(`/sketch/${name}.svg`)).text();
  document.getElementById('vm_svg_dynamic_load_containers')?.insertAdjacentHTML('beforeend', sprites);
}

const screen = document.querySelector('.vm_cl_layer_game_window') as HTMLElement;
const table = gamePage({ middle: MIDDLE }).querySelector(`.vm_cl_lib_game_table_${seats}`) as HTMLElement;
screen.append(document.adoptNode(table));
const layer = EBase.createSvg(document);
layer.setAttribute('class', 'vm_cl_layer_game_anim');
screen.append(layer);

const find = (name: string) => CVObject.getElementObj<Element>(table, name);
const queue = new CTAnimQueue();
const hands = Array.from({ length: seats }, (_, i) => new CECardsHand(find(`eo_hand_${i}`)));
const deck = new CECardsDeck(find('eo_deck'));
const beats = new CEBeatsCards(find('eo_beats'));
const template = EBase.createGroupSvg(document);
template.innerHTML = CHIP;
const bank = new CECoins(find('dev_bank'), template.firstElementChild as Element);
bank.init(false);
bank.setCoins(2785, 1);

let pack: number[] = [];

function deal(): void {
  const cards = [1, 2, 3, 4].flatMap((suit) =>
    Array.from({ length: 9 }, (_, i) => (suit - 1) * CTCard.CrCount + 5 + i),
  );
  pack = cards.sort(() => Math.random() - 0.5);
  deck.delTrump();
  deck.init(36, 36);
  beats.clearCards();
  const animation = new CTAnimationCardsDeal();
  const dealt = hands.map((hand, i) => ({ m_hand: hand, m_cards: i ? Array(6).fill(0) : pack.splice(0, 6) }));
  animation.initDeal(layer, dealt, deck, false, 700, 70, 1, null, null, null, () => hands[0].unlocks());
  queue.push(animation);
  const trump = deck.getAnimTrump(pack[0]);
  if (trump) queue.push(trump);
}

/** A card flies to its place among the pairs. */
function play(hand: CECardsHand, id: number, pair: number, up: boolean, idbegin = -1): void {
  const { x, y } = beats.getCoord(pair, up, true);
  const place = EBase.localToGlobalRect(beats.display() as SVGGElement, new CTRect(x, y, 85, 110));
  queue.push(new CTAnimationCard(layer, hand, place, id, 500, idbegin, null, () => beats.addCard(id, up, pair)));
}

function take(): void {
  const [, taker] = hands;
  for (const { m_id } of beats.getCardsAndCoords()) queue.push(new CTAnimationCard(layer, beats, taker, 0, 500, m_id));
}

hands[0].addEventListener(
  CElementsConst.EVENT_OK,
  CTEvent.CBind(null, ({ context }: CTEvent<{ id: number }>) => {
    queue.stop();
    const pair = beats.getCount();
    play(hands[0], context.id, pair, true);
    play(hands[1], pack.pop() ?? 0, pair, false, 0);
  }),
);

const bar = document.querySelector('.dev_bar');
for (const [name, action] of Object.entries({ deal, take, stop: () => queue.stop() })) {
  const button = Object.assign(document.createElement('button'), { textContent: name, className: 'btn btn-secondary' });
  button.addEventListener('click', action);
  bar?.append(button);
}
