import { afterEach, expect, test, vi } from 'vitest';
import { CTBaseConst } from '../../../base/CTBaseConst';
import { EBase } from '../../../visuals/EBase';
import { openDrawing, partOf } from '../../cards/tableElements.fixture';
import { CEObjContent } from './CEObjContent';
import { CEObjsHand } from './CEObjsHand';

class Tile extends CEObjContent {
  protected override onGetObject(id: number): SVGElement {
    return EBase.createUseSvg(document, `#tile_${id}`, 0, 0, 38, 72);
  }
  protected override onGetBlack(): SVGElement {
    return EBase.createGroupSvg(document);
  }
  protected override onGetSClick(): SVGElement {
    return EBase.createGroupSvg(document);
  }
  protected override onGetButton(): SVGElement {
    return EBase.createGroupSvg(document);
  }
}

class TileHand extends CEObjsHand {
  override getNewObject(id: number, height: number, width: number): CEObjContent {
    return new Tile(document, id, height, width);
  }
  /**
   * `isSet` is a question and not an operation, so it is left to `isCallFunNameBoolean`, which
   * still refuses it here.
   */
  override isCallFunName(name: string): boolean {
    return ['setBlack', 'setUnLock'].includes(name);
  }
}

function openHand(): TileHand {
  const area = '<g class="eo_hand_0"><rect class="eo_design_view" width="380" height="104"/></g>';
  const hand = new TileHand(partOf(openDrawing(area), 'eo_hand_0'), 38, 72);
  hand.setObjects([3, 1, 2]);
  return hand;
}

const tileOf = (hand: CEObjsHand, i: number) => hand.getObjObject(i)?.m_obj as CEObjContent;

afterEach(() => document.body.replaceChildren());

test('tiles keep their order, and new ones come first', () => {
  const hand = openHand();
  expect([hand.getObjs(), hand.getObjObject(2)?.m_pos.x]).toEqual([[3, 1, 2], 80]);
  // The calculation alone doesn't add the tile: after `addObjects` the 9 stands in the list once.
  expect(hand.calculateAddObjs([9])[0].m_pos.x).toBe(120);
  hand.addObjects([9]);
  expect(hand.getObjs()).toEqual([9, 3, 1, 2]);
});

test('a veil goes with its tile when others leave', () => {
  const hand = openHand();
  // The 2 is an id, since `pos` is false, and the final true is the argument for `setBlack`. Once
  // tile 3 has gone, tile 2 moves from position 2 to 1 and must still be veiled there.
  hand.callFunObjs('setBlack', [2], false, true);
  hand.delObjects([3]);
  expect([0, 1].map((i) => tileOf(hand, i).isSets(CEObjContent.ACTION_BLACK))).toEqual([false, true]);
});

test('operations and questions that the hand does not admit are logged and do nothing', () => {
  // `logDEB` returns a function that the hand calls at once, so the mock has to return one too.
  const log = vi.spyOn(CTBaseConst, 'logDEB').mockReturnValue(() => undefined);
  const hand = openHand();
  hand.callFunObjs('destroy');
  expect([hand.getSetCards(), hand.getObjs(), log.mock.calls.length]).toEqual([null, [3, 1, 2], 2]);
  log.mockRestore();
});

test('a tile shows only what it may', () => {
  const { ACTION_BLACK, ACTION_S_OVER, ACTION_S_CLICK, ACTION_SHIFT, ACTION_SH_SET } = CEObjContent;
  const tile = new Tile(document, 5);
  expect([tile.width, tile.height]).toEqual([38, 72]);
  const [face, , , button] = tile.display()?.children ?? [];
  tile.setActions(ACTION_BLACK);
  // States outside the permitted actions are dropped: of the veil and the click only the veil
  // stays, and the button gets no role.
  tile.setFSets(ACTION_BLACK | ACTION_S_CLICK);
  expect([tile.getFSets(), button?.hasAttribute('role')]).toEqual([ACTION_BLACK, false]);
  tile.setAllParams({ actions: ACTION_S_OVER | ACTION_S_CLICK, fsets: ACTION_S_OVER | ACTION_S_CLICK });
  expect([tile.getFSets(), button?.hasAttribute('role')]).toEqual([ACTION_S_CLICK, true]);
  // Narrowing the actions also takes away a state that was already set, here the click.
  tile.setActions(ACTION_SHIFT | ACTION_SH_SET);
  expect(tile.getFSets()).toBe(0);
  // The shift wins while both states are set, so the face stands at -15; with the choice alone it
  // stands 3 higher, at -18.
  tile.setFSets(ACTION_SHIFT | ACTION_SH_SET);
  expect(face.getAttribute('y')).toBe('-15px');
  tile.setFSets(ACTION_SH_SET);
  expect(face.getAttribute('y')).toBe('-18px');
});
