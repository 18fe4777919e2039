import { CTBaseConst } from '../../base/CTBaseConst';
import { CElementsConst } from '../../overall/elements/CElementsConst';
import type { CESwimUot } from '../../overall/elements/windows/CESwimUot';
import { CTEvent } from '../../overall/events/CTEvent';
import { CTObject } from '../../overall/object/CTObject';
import { CVObject } from '../../visuals/CVObject';
import { CEAvatarGame } from './CEAvatarGame';
import { CEMobileHand } from './CEMobileHand';
import type { CETableGame } from './CETableGame';
import { EVENT_PLACE_JOIN } from './CETableNames';
import type { CTPlaceGame } from './CTPlaceGame';
import type { IPlaceViewHooks } from './gameHooks';
import { gameNotice, showAtSeat } from './gameNotice';
import { writeStake } from './tableStake';

/** A row of the score window: code of a column → text. */
export type TScoreRow = Record<string, string>;

/**
 * One seat on the screen. It stands for a position of the table's layout and shows the player whose seat is drawn there.
 * A game derives from it and adds the seat's hand and marks, which it finds by classes that end in the position.
 */
export class CEPlaceGame extends CTObject implements IPlaceViewHooks {
  /** None where the layout has more seats than the table. */
  m_place: CTPlaceGame | null = null;
  /** A game may make one of its own before it calls `init`. */
  m_avatar: CEAvatarGame | null = null;
  private m_obj_team: Element | null = null;
  private m_shown = true;
  /** The player has heard that the time of the turn runs out. */
  private m_is_short = false;
  /** The move that is being read is the club's, made for this player: what it was is news to them too. */
  private m_is_late = false;
  private m_win_swim: CESwimUot | null = null;
  /** There while the hand may be enlarged. */
  private m_mobile_hand: CEMobileHand | null = null;
  private m_cur_settings_one_click = false;
  private m_cur_settings_resize_hand = true;

  constructor(
    readonly m_pos: number,
    readonly m_table_v: CETableGame,
  ) {
    super();
  }

  init(place: CTPlaceGame | null): void {
    this.readAllGlobalSettings();
    this.m_place = place;
    const element = this.m_table_v.getResInTable(`eo_place_${this.m_pos}`);
    if (element) this.m_avatar ??= new CEAvatarGame(element);
    this.m_obj_team = this.m_table_v.getResInTable<Element>(`eo_obj_team_${this.m_pos}`);
    this.writeAvatar();
    if (this.m_avatar) {
      this.listenTo(this.m_avatar, CElementsConst.EVENT_OK, this.onPlaceJoin);
      this.listenTo(this.m_avatar, CEAvatarGame.EVENT_TIME, this.sayTime);
    }
    this.updateObjTeam();
  }

  /** A game releases its own parts first. */
  override onDestroy(): void {
    this.m_avatar?.destroy();
    this.m_win_swim?.destroy();
    this.disableModeMobileHand();
    super.onDestroy();
  }

  /** Partners have the same colour and number. The mark comes and goes with its seat. */
  updateObjTeam(): void {
    const mark = this.m_obj_team;
    const isTeam = this.m_table_v.isTeam();
    CVObject.setVisible(mark, isTeam && this.m_shown);
    if (!isTeam || !(mark instanceof SVGGraphicsElement)) return;
    const id = this.m_place?.getId() ?? this.m_pos;
    const team = String((id % 2) + 1);
    mark.style.fill = this.m_table_v.getFiltrTeam(id);
    mark.dataset.team = team;
    mark.setAttribute('aria-label', `${this.m_table_v.getCore().getLanguageStr('GAMES_TEXT_TEAM')} ${team}`);
    mark.querySelector('text')?.replaceChildren(team);
  }

  /** The stay at the table ends. */
  closeGame(): void {
    this.disableModeMobileHand();
    this.m_avatar?.stopTimer();
  }

  updateLanguage(): void {
    this.writeAvatar();
    this.updateObjTeam();
  }

  /** Where the seat itself is paid for, its button names the coins. */
  private writeAvatar(): void {
    this.m_avatar?.updateLanguage(writeStake(this.m_table_v.getCore(), 'GAMES_SIT_PLACE_STAKE') || undefined);
  }

  onPlaceJoin(_event: CTEvent): void {
    if (this.m_place?.m_uid !== 0) return;
    this.dispatchEvent(new CTEvent(EVENT_PLACE_JOIN, 0, this.m_place.getId() + 1, null, this));
  }

  /** Whether somebody sits here. */
  isJoin(): boolean {
    return !!this.m_place && !this.m_place.isFree();
  }

  isGame(): boolean {
    return this.isJoin();
  }

  showPlace(show: boolean): void {
    if (this.m_avatar) this.m_avatar.visible = show;
    this.m_shown = show;
    this.updateObjTeam();
  }

  /** Shows the player of the seat, or the free seat. */
  updatePlace(): void {
    const place = this.m_place;
    if (place && place.m_uid > 0) {
      const url = this.m_table_v.getCore().getUrlAvatar(place.m_icon, place.m_uid);
      this.m_avatar?.sitPlay(url, place.m_nick, place.m_status, String(place.m_uid), place.m_things);
    } else {
      this.m_avatar?.sitPlay();
    }
    this.updateObjTeam();
  }

  enabledSit(enabled: boolean): void {
    if (enabled) this.m_avatar?.unLockSit();
    else this.m_avatar?.lockSit();
  }

  /** The star of the player's rating in this game. */
  showGameRate(show: boolean): void {
    if (show) this.m_avatar?.visibleRateGame(this.m_place?.m_grate ?? 0);
    else this.m_avatar?.hidenRateGame();
  }

  getPos(): number {
    return this.m_pos;
  }

  getTableV(): CETableGame {
    return this.m_table_v;
  }

  /** Another seat is drawn here; the caller updates it. */
  setPlace(place: CTPlaceGame): void {
    this.m_place = place;
  }

  getPlace(): CTPlaceGame | null {
    return this.m_place;
  }

  /** The clocks run, so this seat is to move. */
  onStartTurn(): void {
    // a game's own
  }

  /** Times are whole seconds; -1 keeps one as it is. */
  startTimer(turn = -1, round = -1, game = -1): void {
    this.m_is_short = false;
    this.m_avatar?.startTimer(turn, round, game);
    if (this.isDue() && !this.m_place?.isSelfUID()) this.m_table_v.m_words.startTurn(false);
    this.updateOwnTurn();
    if (this.m_avatar) this.onStartTurn();
  }

  setTimes(turn = -1, round = -1, game = -1): void {
    this.m_avatar?.setTimes(turn, round, game);
  }

  /** The clocks start full. */
  setTimesMax(turn = 0, round = 0, game = 0): void {
    this.m_avatar?.setTimesMax(turn, round, game);
    this.m_avatar?.setTimes(turn, round, game);
  }

  onStopTurn(): void {
    // a game's own
  }

  stopTimer(turn = -1, round = -1, game = -1): void {
    this.m_avatar?.stopTimer(turn, round, game);
    this.updateOwnTurn();
    if (this.m_avatar) this.onStopTurn();
  }

  private updateOwnTurn(): void {
    if (this.m_pos === 0) this.m_table_v.showOwnTurn(this.isDue() && !!this.m_place?.isSelfUID());
  }

  isTimer(): boolean {
    return this.m_avatar?.isTimer() ?? false;
  }

  isDue(): boolean {
    return this.isTimer();
  }

  /** Opens input once all that moves has come to rest, unless the seat's offer is answered or over by then. */
  addOfferStep(step: () => void): void {
    if (this.m_place) this.m_table_v.addStep(this.m_place.whileOfferOpen(() => step.call(this)));
  }

  onCloseOffer(): void {
    // a game's own
  }

  /** The seat's row of the score window. A game adds its own columns. */
  getObjDataScore(): TScoreRow {
    return { name: this.m_place?.m_nick ?? '', score: String(this.m_place?.getGScore() ?? 0) };
  }

  onGameBegin(): void {
    // a game's own
  }

  /**
   * A short notice over the seat. At the own seat only with `self`: what others say needs no notice there. `words` are
   * for those who listen, where the notice abbreviates.
   */
  showSwim(text: string, self = false, words = text): void {
    this.say(words, self);
    if (!self && this.m_place?.isSelfUID()) return;
    const seat = this.m_avatar?.display();
    if (!(seat instanceof SVGGraphicsElement) || !seat.isConnected) return; // off the page it has no place
    this.m_win_swim ??= gameNotice(this.m_table_v.document());
    showAtSeat(this.m_win_swim, this.m_table_v.getLayerGSwim(), seat, text);
  }

  /** The same for those who listen, with the player's name. The own player knows what they do. */
  say(text: string, self = false): void {
    const { m_nick = '' } = this.m_place ?? {};
    const isOwn = !!this.m_place?.isSelfUID();
    const isNamed = isOwn || text.startsWith(`${m_nick} `);
    if (self || this.m_is_late || !isOwn) this.m_table_v.m_words.say(isNamed ? text : `${m_nick}: ${text}`);
  }

  /** Those who listen hear that their time runs out. While the others are asked, the club's clock may stand. */
  private sayTime({ context: seconds }: CTEvent<number>): void {
    const isOwn = this.m_table_v.isOwnTurn() && !!this.m_place?.isSelfUID();
    if (!isOwn || this.m_table_v.isWaitingForAnswer()) return;
    this.m_is_short = true;
    const over = this.m_avatar?.hasReserve() ? 'GAMES_WORDS_RESERVE' : 'GAMES_WORDS_TIME_UP';
    const key = seconds > 0 ? 'GAMES_WORDS_TIME' : over;
    const text = this.m_table_v.getCore().getLanguageStr(key).replace('{value}', String(seconds));
    this.m_table_v.m_words.say(text);
    this.m_table_v.m_words.call(text);
  }

  /** The same when the club has played for a player whose time was up, and with which move, which `read` takes in. */
  sayLateTurn(read?: () => void): void {
    // The club's clock may be up a moment before the one that is seen.
    this.m_is_late = this.m_is_short && !!this.m_avatar && this.m_avatar.getTurnTime() <= 1;
    this.m_is_short = false;
    if (this.m_is_late) this.showSwim(this.m_table_v.getCore().getLanguageStr('GAMES_WORDS_LATE'), true);
    read?.();
    this.m_is_late = false;
  }

  /** Takes the notice away before its time. */
  hideSwim(): void {
    this.m_win_swim?.removeParentChild();
  }

  // ---------- playing from the own hand on a phone ----------

  /** Lets the player enlarge the hand by this transform, where device and settings want it so. */
  enableModeMobileHand(hand: Element | null, table: Element | null, matrix: string): void {
    if (!hand || !table) return;
    this.disableModeMobileHand();
    if (!this.isSettingsResizeHand()) return;
    // only the hand in front takes room from the rest of the table
    const onChange = (isLarge: boolean): void => this.m_table_v.mark('vmcl_hand_large', isLarge && this.m_pos === 0);
    this.m_mobile_hand = new CEMobileHand(hand, table, matrix, onChange);
  }

  disableModeMobileHand(): void {
    this.m_mobile_hand?.destroy();
    this.m_mobile_hand = null;
  }

  onClickAllHand(): void {
    this.m_mobile_hand?.enlarge();
  }

  onClickTable(): void {
    this.m_mobile_hand?.shrink();
  }

  /** Enlarges the hand as a press on it does. */
  setHandMax(): void {
    this.onClickAllHand();
  }

  setHandMin(): void {
    this.onClickTable();
  }

  /** Read anew at each turn, so a change of the settings counts from the next one on. */
  readAllGlobalSettings(): void {
    this.m_cur_settings_one_click = CTBaseConst.getSettingsGameOneClick();
    this.m_cur_settings_resize_hand = CTBaseConst.getSettingsGameResizeHand();
  }

  /** Whether the first press on a card plays it. Otherwise it selects the card, and the second press plays it. */
  isSettingsHandOneClick(): boolean {
    return !CTBaseConst.isMobilDevice() || this.m_cur_settings_one_click;
  }

  isSettingsResizeHandAndOneClick(): boolean {
    return !this.isSettingsHandOneClick() && this.m_cur_settings_resize_hand;
  }

  isSettingsResizeHand(): boolean {
    return CTBaseConst.isMobilDevice() && this.m_cur_settings_resize_hand;
  }
}
