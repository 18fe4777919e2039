import { CTBaseConst } from '../../base/CTBaseConst';
import { CELanguageTurnir as Keys } from '../../overall/language/CELanguageTurnir';
import type { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CVObject } from '../../visuals/CVObject';
import { writeHtml, writeText } from '../../visuals/writePart';
import { CTTurnir } from '../CTTurnir';
import { newPlaces } from '../newPlaces';
import { turText } from '../turText';
import { CETurButtons } from './CETurButtons';

const BUTTON_TITLES = {
  play: Keys.TUR_BUTTON_SIT_PLAYER,
  view: Keys.TUR_BUTTON_SIT_WATCHER,
  info: Keys.TUR_TITLE_GAME_OPTIONS,
};

type TWinners = ReadonlyMap<number, CTUserInfo> | null;

/** The panel beside the list: the terms of the chosen tournament and its buttons, its winners, or how to take part. */
export class CETurDetails extends CVObject {
  readonly m_buttons: CETurButtons;
  private readonly m_title: HTMLElement;
  private readonly m_text: HTMLElement;
  private readonly m_count: HTMLElement;
  private readonly m_wins: HTMLElement;
  private readonly m_places: ReturnType<typeof newPlaces>;
  /** Who is drawn on each place: a photo is fetched anew whenever it is drawn. */
  private readonly m_winners: (CTUserInfo | undefined)[] = [];

  constructor(panel: HTMLElement) {
    super();
    this.create(panel);
    this.m_title = this.requirePart('eo_tool_title');
    this.m_text = this.requirePart('eo_tool_text');
    this.m_count = this.requirePart('eo_tool_res_num');
    this.m_wins = this.requirePart('eo_tool_wins');
    this.m_buttons = new CETurButtons(this.requirePart('eo_tool_buttons'), BUTTON_TITLES);
    this.m_places = newPlaces(this.m_wins);
    for (const badge of this.m_places.slice(1)) badge.setMarginTop_1rem();
  }

  override onDestroy(): void {
    for (const part of [this.m_buttons, ...this.m_places]) part.destroy();
    super.onDestroy();
  }

  showParamsTur(tur: CTTurnir | null): void {
    const state = tur?.m_state ?? CTTurnir.TURNIR_STATUS_NONE;
    this.m_buttons.visible_d = !CTTurnir.isEnde(state);
    this.m_buttons.setState(state);
    if (!tur) this.show('', plain(Keys.TUR_LIST_HELP));
    else if (!CTTurnir.isEnde(state)) this.show(Keys.TUR_TITLE_PARAMETRS, CTTurnir.getHtmlParams(tur));
    else if (state === CTTurnir.TURNIR_STATUS_CLOSE) {
      this.show(Keys.TUR_TITLE_RESULT_TURNIR_SHORT, plain(Keys.TUR_STATE_CLOSE_TURNIR));
    } else this.show(Keys.TUR_TITLE_RESULT_TURNIR_SHORT, '', tur.m_results, tur.m_pl_count);
  }

  private show(titleKey: string, markup: string, winners: TWinners = null, players = 0): void {
    writeText(this.m_title, turText(titleKey));
    writeHtml(this.m_text, markup);
    writeText(this.m_count, winners ? turText(Keys.TUR_TITLE_COUNT_PLAYERS, { value: players }) : '');
    for (const part of [this.m_title, this.m_text, this.m_count]) CVObject.setVisibleD(part, part.hasChildNodes());
    CVObject.setVisibleD(this.m_wins, winners !== null);
    this.showWinners(winners);
  }

  private showWinners(winners: TWinners): void {
    this.m_places.forEach((badge, index) => {
      const user = winners?.get(index + 1);
      if (user === this.m_winners[index]) return;
      this.m_winners[index] = user;
      badge.visible_d = user !== undefined;
      if (user) badge.setWinner(user);
    });
  }
}

function plain(key: string): string {
  return CTBaseConst.convertHtmlText(turText(key));
}
