import { CElementsConst } from '../../overall/elements/CElementsConst';
import { CEAvatar } from '../../overall/elements/people/CEAvatar';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTTimerEvent } from '../../overall/events/CTTimerEvent';
import { CELanguageConst } from '../../overall/language/CELanguageConst';
import type { Rectangle } from '../../overall/object/Rectangle';
import { CTUserInfo } from '../../overall/struct/CTUserInfo';
import { CVObject } from '../../visuals/CVObject';
import { CEPrograssGame } from './CEPrograssGame';

const MAX_RATE = 6;
/** Seconds left at which the player of the clock is told. */
const TOLD = [10, 0];
/** The names of the clocks in the order in which they run. */
const CLOCK_NAMES = ['GAMES_WORDS_CLOCK_TURN', 'GAMES_WORDS_CLOCK_ROUND', 'GAMES_WORDS_CLOCK_GAME'];

/**
 * A seat as the players see it: who sits there, their coins, the star of their rating and three clocks, of which one
 * runs at a time. A free seat shows the button to sit down, which raises "event_ok". Times are whole seconds.
 */
export class CEAvatarGame extends CEAvatar {
  /** The time of the turn runs out, or is over. Context: the seconds that are left. */
  static readonly EVENT_TIME = 'event_time';

  protected m_ttm_progress: CEPrograssGame | null;
  protected m_rtm_progress: CEPrograssGame | null;
  protected m_gtm_progress: CEPrograssGame | null;
  protected readonly m_coins_text: Element | null;
  protected readonly m_sit_button: HTMLElement | SVGElement | null;
  protected readonly m_rate_star: Element | null;
  private m_lock_sit = false;
  /** Time left of the turn, the round and the game. */
  protected m_ttm = 0;
  protected m_rtm = 0;
  protected m_gtm = 0;
  /** NaN until it is known. */
  protected m_ttm_max = Number.NaN;
  protected m_rtm_max = Number.NaN;
  protected m_gtm_max = Number.NaN;
  private m_run = false;
  /** The clock's reading at its latest beat, in milliseconds. */
  private m_beat = 0;

  constructor(element: Element) {
    super(element);
    this.m_ttm_progress = CEPrograssGame.newPrograssGame(this.getElObject('eo_ttm_turn'));
    this.m_rtm_progress = CEPrograssGame.newPrograssGame(this.getElObject('eo_rtm_round'));
    this.m_gtm_progress = CEPrograssGame.newPrograssGame(this.getElObject('eo_gtm_game'));
    this.m_coins_text = this.getElObject('eo_coins_view_svg');
    this.m_sit_button = this.getElObject<HTMLElement | SVGElement>('eo_sit_button_view');
    this.m_rate_star = this.getElObject('eo_star_grate');
    this.hidenRateGame();
    this.placeSitButton();
    this.updateLanguage();
    this.listenElement(this.m_sit_button, CTEvent.MOUSE_CLICK, this.onClickButton);
    this.listenElement(this.m_sit_button, CTEvent.EVENT_KEYDOWN, this.onKeyButton);
    this.setTimes(0, 0, 0);
    this.sitPlay();
  }

  /** A rectangle of the template marks where the button goes. It is not measured: a table may open off the page. */
  private placeSitButton(): void {
    const mark = this.getElObject<Element>('eo_sit_button_rect');
    if (mark instanceof SVGRectElement) this.setRectButton({ x: mark.x.baseVal.value, y: mark.y.baseVal.value });
    mark?.remove();
  }

  override onDestroy(): void {
    this.unlistenElement(this.m_sit_button, CTEvent.MOUSE_CLICK, this.onClickButton);
    this.unlistenElement(this.m_sit_button, CTEvent.EVENT_KEYDOWN, this.onKeyButton);
    for (const clock of [this.m_ttm_progress, this.m_rtm_progress, this.m_gtm_progress]) clock?.destroy();
    this.stopClock();
    super.onDestroy();
  }

  onClickButton(event: Event): void {
    if (event.type !== CTEvent.MOUSE_CLICK || !this.isImageEmpty() || this.m_lock_sit) return;
    this.dispatchEvent(new CTEvent(CElementsConst.EVENT_OK, 0, null, null, this));
  }

  /** A drawn button answers the keyboard as a real one does. */
  private onKeyButton(event: KeyboardEvent): void {
    if (this.m_sit_button instanceof HTMLElement || (event.key !== 'Enter' && event.key !== ' ')) return;
    event.preventDefault();
    this.onClickButton(new MouseEvent(CTEvent.MOUSE_CLICK));
  }

  /** Shows the star of a rating from 1 to 6; any other one has the plain star. */
  visibleRateGame(rating = 0): void {
    const star = this.m_rate_star;
    star?.setAttribute('class', `vmcl_satr_rate_${rating >= 1 && rating <= MAX_RATE ? rating : 0}`);
    CVObject.setDisplayEmpty(star);
  }

  hidenRateGame(): void {
    CVObject.setDisplayNone(this.m_rate_star);
  }

  /** Shows a player, or without a picture the free seat. Maxima of 0 stay as they are. */
  sitPlay(url = '', name = '', status = '', uid = '', things = '', turn = 0, round = 0, game = 0, coins = 0): void {
    if (this.m_name instanceof SVGElement) this.setNameStyle(name, CTUserInfo.getClassNameStatus(status));
    else this.setName(CTUserInfo.getHtmlNickBase(name, status));
    this.setTimesMax(turn, round, game);
    this.setCoins(coins);
    CVObject.setVisibleD(this.m_sit_button, !url);
    if (url) this.setAvatar(url, uid, things);
    else this.setAvatarEmpty();
    if (!url) this.hidenRateGame();
  }

  setAvatarEmpty(): void {
    this.showValues(false);
    this.setImageEmpty();
  }

  setAvatar(url: string, uid = '', things = ''): void {
    this.showValues(true);
    this.setImage(url, uid, things);
  }

  private showValues(show: boolean): void {
    for (const clock of [this.m_ttm_progress, this.m_rtm_progress, this.m_gtm_progress])
      if (clock) clock.visible = show;
    CVObject.setVisible(this.m_coins_text, show);
  }

  /** Takes the clock of the turn off the seat. It still runs, unseen. */
  deleteTurnTime(): void {
    this.m_ttm_progress?.removeParentChild();
  }

  lockSit(): void {
    this.setLockSit(true);
  }

  unLockSit(): void {
    this.setLockSit(false);
  }

  private setLockSit(lock: boolean): void {
    const button = this.m_sit_button;
    if (!button) return;
    this.m_lock_sit = lock;
    if (button instanceof HTMLButtonElement) button.disabled = lock;
    else button.setAttribute('aria-disabled', String(lock));
  }

  /** `sit`: what the button of a free seat says. */
  updateLanguage(sit = CELanguageConst.getLanguageStr(CELanguageConst.GAMES_SIT_PLACE)): void {
    const button = this.m_sit_button;
    const label = button instanceof SVGElement ? CVObject.getElementObj<Element>(button, 'eo_button_txt') : button;
    if (label) label.textContent = sit;
    for (const [i, clock] of [this.m_ttm_progress, this.m_rtm_progress, this.m_gtm_progress].entries())
      clock?.setLabel(CELanguageConst.getLanguageStr(CLOCK_NAMES[i]));
  }

  setTimes(turn = -1, round = -1, game = -1): void {
    if (turn >= 0) this.m_ttm = turn;
    if (round >= 0) this.m_rtm = round;
    if (game >= 0) this.m_gtm = game;
    this.setViewTime(this.m_ttm, this.m_ttm_progress, this.m_ttm_max);
    this.setViewTime(this.m_rtm, this.m_rtm_progress, this.m_rtm_max);
    this.setViewTime(this.m_gtm, this.m_gtm_progress, this.m_gtm_max);
  }

  /** What a full bar stands for. Without its bar a clock has no maximum and never counts. */
  setTimesMax(turn = 0, round = 0, game = 0): void {
    if (turn > 0 && this.m_ttm_progress) this.m_ttm_max = turn;
    if (round > 0 && this.m_rtm_progress) this.m_rtm_max = round;
    if (game > 0 && this.m_gtm_progress) this.m_gtm_max = game;
  }

  startTimer(turn = -1, round = -1, game = -1): void {
    this.setTimes(turn, round, game);
    CElementsConst.m_global_timer.addEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimer));
    this.m_run = true;
    this.m_beat = performance.now();
  }

  stopTimer(turn = -1, round = -1, game = -1): void {
    this.stopClock();
    this.setTimes(turn, round, game);
  }

  isTimer(): boolean {
    return this.m_run;
  }

  /** Where a turn has no clock of its own, it has that of the game. */
  getTurnTime(): number {
    return this.m_ttm_max > 0 ? this.m_ttm : this.m_gtm;
  }

  /** The player still has time when that of the turn is over. */
  hasReserve(): boolean {
    return this.m_rtm > 0 || this.m_gtm > 0;
  }

  private stopClock(): void {
    CElementsConst.m_global_timer.removeEventListener(CTTimerEvent.TIMER, CTEvent.CBind(this, this.onTimer));
    this.m_run = false;
  }

  setCoins(coins: number): void {
    const text = CVObject.getElementObj<Element>(this.m_coins_text, 'eo_coins_text');
    if (text) text.textContent = String(coins);
  }

  setRectButton(rect: Pick<Rectangle, 'x' | 'y'> | null): void {
    if (!rect || !(this.m_sit_button instanceof SVGElement) || Number.isNaN(rect.x) || Number.isNaN(rect.y)) return;
    this.m_sit_button.setAttribute('transform', `matrix( 1, 0, 0, 1, ${rect.x}, ${rect.y})`);
  }

  /** One beat is a second, or many on a page that the browser has kept waiting in the background. */
  onTimer(): void {
    const now = performance.now();
    const seconds = Math.max(1, Math.round((now - this.m_beat) / 1000));
    this.m_beat = now;
    for (let i = 0; i < seconds && this.m_run; i++) this.countSecond();
  }

  /** Of the turn, then of the round, then of the game. The clock stops when none is left. */
  private countSecond(): void {
    const before = this.getTurnTime();
    if (this.m_ttm > 0 && this.m_ttm_max > 0) this.setViewTime(--this.m_ttm, this.m_ttm_progress, this.m_ttm_max);
    else if (this.m_rtm > 0 && this.m_rtm_max > 0) this.setViewTime(--this.m_rtm, this.m_rtm_progress, this.m_rtm_max);
    else if (this.m_gtm > 0 && this.m_gtm_max > 0) this.setViewTime(--this.m_gtm, this.m_gtm_progress, this.m_gtm_max);
    else this.stopClock();
    const left = this.getTurnTime();
    if (left !== before && TOLD.includes(left))
      this.dispatchEvent(new CTEvent(CEAvatarGame.EVENT_TIME, 0, left, null, this));
  }

  setViewTime(time: number, clock: CEPrograssGame | null = null, maximum = 0): void {
    if (time >= 0) clock?.setTime(time, maximum);
  }
}
