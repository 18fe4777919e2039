import type { CTConventionData } from '../../overall/convention/CTConventionData';
import { CTEvent } from '../../overall/events/CTEvent';
import { labelParts } from '../../overall/language/labelParts';
import { CTFunStat } from '../../overall/object/CTFunStat';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import { CVObject } from '../../visuals/CVObject';
import type { CEPlaceGame } from './CEPlaceGame';
import { CETableDialogs } from './CETableDialogs';
import { EVENT_PLACE_JOIN } from './CETableNames';
import type { CTPlaceGame } from './CTPlaceGame';
import type { CTTableGame } from './CTTableGame';
import type { ITableViewHooks } from './gameHooks';

/** Seats that a layout can have. */
const MAX_PLACES = 10;

/**
 * The screen of a table. The table logic makes it with its first answer and closes it at the end. A game derives from
 * it: `createParts` finds its own parts on the table, `updateLanguage` writes their texts, `onDestroy` releases them.
 */
export class CETableGame extends CETableDialogs implements ITableViewHooks {
  static readonly EVENT_PLACE_JOIN = EVENT_PLACE_JOIN;

  private m_is_team = false;
  private m_is_own_turn = false;

  /** Without `update` no text is written yet. */
  init(
    table: CTTableGame,
    sketch: Element,
    places: readonly CTPlaceGame[],
    convention: CTConventionData,
    update = true,
  ): void {
    const layout = CVObject.getElementObj<Element>(sketch, this.getNameView(places.length));
    if (!layout) throw new Error(`No layout ${this.getNameView(places.length)}`);
    this.m_table_e = this.m_layer_common.addChild(layout.cloneNode(true) as Element);
    this.m_table = table;
    this.m_is_team = CTFunStat.parseIntDef(convention.m_object.get('team')) > 0;
    this.createPlaces(places, convention);
    if (this.m_places_v.length < places.length)
      throw new Error(`${places.length} seats on ${this.getNameView(places.length)}`);
    this.createButtons();
    this.createParts();
    if (update) this.updateLanguage();
    this.updateSysButtons();
  }

  /** Finds the game's own parts on the table. The seats' views are there, and no text is written yet. */
  createParts(): void {
    // a game's own
  }

  /** The class of the layout for a table with so many seats. */
  getNameView(_count: number): string {
    return 'vm_cl_lib_game_table';
  }

  private createPlaces(places: readonly CTPlaceGame[], convention: CTConventionData): void {
    const times = ['turntime', 'roundtime', 'gametime'].map((name) =>
      CTFunStat.parseIntDef(convention.m_object.get(name)),
    );
    for (let i = 0; i < MAX_PLACES && this.getResInTable(`eo_place_${i}`); i++) {
      const view = this.m_base.newPlaceE(i, this) as CEPlaceGame;
      view.init(places[i] ?? null);
      places[i]?.init(view);
      this.m_places_v.push(view);
      this.listenTo(view, EVENT_PLACE_JOIN, this.onPlaceJoin);
      view.setTimesMax(...times);
    }
    for (const view of this.m_places_v.splice(places.length)) {
      view.showPlace(false);
      closePlace(view);
    }
  }

  private onPlaceJoin(event: CTEvent<number>): void {
    this.dispatchEvent(new CTEvent(EVENT_PLACE_JOIN, 0, event.context, null, this));
  }

  updateLanguage(): void {
    if (this.m_table_e) labelParts(this.m_table_e, (key) => this.m_base.getLanguageStr(key));
    this.updateButtonsLanguage();
    for (const view of this.m_places_v) view.updateLanguage();
    this.updateWaiting(this.m_base.getLanguageStr('GAMES_WIN_TEXT_WAIT_PL'));
  }

  /** Notices would stay where their seats were. */
  override onResize(): void {
    super.onResize();
    this.hideMsg();
    for (const view of this.m_places_v) view.hideSwim();
  }

  onGameBegin(): void {
    for (const view of this.m_places_v) view.onGameBegin();
  }

  /** Lights the table up while the own clock runs. One message may stop and start it: only the last word is written. */
  showOwnTurn(show: boolean): void {
    this.m_is_own_turn = show;
    queueMicrotask(() => this.m_table_e?.classList.toggle('vmcl_own_turn', this.m_is_own_turn));
  }

  isTeam(): boolean {
    return this.m_is_team;
  }

  /** The colour of a seat's team. */
  getFiltrTeam(id: number): string {
    return id === 0 || id === 2 ? '#0000ff30' : '#00ff0030';
  }

  /** Ends everything that moves, then the view itself. A failure is logged and keeps no other step from its work. */
  closeGame(): void {
    if (this.isDestroy()) return;
    this.m_closing = true;
    this.dropGameEnd();
    for (const step of [this.stopAnimQueue, this.stopAnimAtOnce, this.closeWinDialog, this.destroy]) {
      try {
        step.call(this);
      } catch (error) {
        CTEvent.logFailure(' Error closeGame() ', error);
      }
    }
  }

  /** A game releases its own parts first. */
  override onDestroy(): void {
    for (const view of this.m_places_v) closePlace(view);
    super.onDestroy();
  }

  override onExit(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_base.exitIsGame();
  }

  override onGameContinue(_event: CTEvent | null = null): void {
    this.m_table.sendRoundAccept();
  }

  override onNewGame(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_table.sendGameAccept();
  }
}

function closePlace(view: CEPlaceGame): void {
  view.closeGame();
  view.destroy();
}
