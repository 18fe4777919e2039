import type { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CEPlaceGame } from './CEPlaceGame';
import type { CETableGame } from './CETableGame';
import type { CTPlaceGame } from './CTPlaceGame';

/** Seats that a layout can have. */
const MAX_PLACES = 10;

/** Gives the table a view for each seat of its layout, and ends those without a player's place. */
export function createPlaces(table: CETableGame, places: readonly CTPlaceGame[], convention: CTConventionData): void {
  const base = table.getCore();
  const times = ['turntime', 'roundtime', 'gametime'].map((name) =>
    CTFunStat.parseIntDef(convention.m_object.get(name)),
  );
  for (let i = 0; i < MAX_PLACES && table.getResInTable(`eo_place_${i}`); i++) {
    const view = base.newPlaceE(i, table) as CEPlaceGame;
    view.init(places[i] ?? null);
    places[i]?.init(view);
    table.m_places_v.push(view);
    view.setTimesMax(...times);
  }
  for (const view of table.m_places_v.splice(places.length)) {
    view.showPlace(false);
    closePlace(view);
  }
}

export function closePlace(view: CEPlaceGame): void {
  view.closeGame();
  view.destroy();
}
