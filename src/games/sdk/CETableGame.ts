import { CTBaseConst } from '../../base/CTBaseConst';
import type { CTConventionData } from '../../overall/convention/CTConventionData';
import type { TScoreColumn } from '../../overall/elements/tables/CEWinGameScore';
import { CEDialogs } from '../../overall/elements/windows/CEDialogs';
import type { CEDialogWinBase } from '../../overall/elements/windows/CEDialogWinBase';
import { CTEvent } from '../../overall/events/CTEvent';
import { labelParts } from '../../overall/language/labelParts';
import { CTFunStat } from '../../overall/object/CTFunStat';
import type { CTNode } from '../../overall/object/CTNode';
import { CTSoundConst } from '../../overall/sound/CTSoundConst';
import type { CVLayer } from '../../visuals/CVLayer';
import { CVObject } from '../../visuals/CVObject';
import { CTAnimAtOnce } from './anim/CTAnimAtOnce';
import type { CTAnimation } from './anim/CTAnimation';
import { CTAnimationDelay } from './anim/CTAnimationDelay';
import { CTAnimationFun } from './anim/CTAnimationFun';
import { CTAnimQueue } from './anim/CTAnimQueue';
import type { CEPlaceGame } from './CEPlaceGame';
import { CESysButtons } from './CESysButtons';
import { CETableFocus } from './CETableFocus';
import { EVENT_PLACE_JOIN } from './CETableNames';
import { CETableNotice } from './CETableNotice';
import { CETableResults } from './CETableResults';
import { CETableTaps } from './CETableTaps';
import { CETableWindows } from './CETableWindows';
import { CETableWords } from './CETableWords';
import { CEWaitNotice } from './CEWaitNotice';
import type { CTBaseGame } from './CTBaseGame';
import type { CTPlaceGame } from './CTPlaceGame';
import { CTTableConst } from './CTTableConst';
import type { CTTableGame } from './CTTableGame';
import { closePlace, createPlaces } from './createPlaces';
import type { ITableViewHooks } from './gameHooks';
import type { ResultUserGame } from './ResultUserGame';
import { followTable } from './sysButtons';
import type { TTableMark } from './TTableMark';
import type { TAnswers } from './tableBoxes';
import * as boxes from './tableBoxes';
import { createLayers, markAside } from './tableLayers';
import { isFromPartner } from './tableStake';

/**
 * The screen of a table. The table logic makes it with its first answer and closes it at the end. A game derives from
 * it: `createParts` finds its own parts on the table, `updateLanguage` writes their texts, `onDestroy` releases them.
 * While a window is open, the table beneath takes no input.
 */
export class CETableGame extends CVObject implements ITableViewHooks {
  static readonly EVENT_PLACE_JOIN = EVENT_PLACE_JOIN;

  static readonly BUTTON_NAME_EXIT = 'exit';
  static readonly BUTTON_NAME_DRAW = 'draw';
  static readonly BUTTON_NAME_SURRENDER = 'surrender';
  static readonly BUTTON_NAME_TURN_END = 'turn_end';
  static readonly BUTTON_NAME_PAUSE = 'pause';
  static readonly BUTTON_NAME_FINISH_GAME = 'finish_game';
  static readonly BUTTON_NAME_NEW_ROUND = 'new_round';
  static readonly BUTTON_NAME_NEW_GAME = 'new_game';
  static readonly BUTTON_NAME_SCORE = 'score_game';

  /** Set by `init`, as the table's element. */
  m_table!: CTTableGame;
  protected m_table_e: Element | null = null;
  /** By position on the screen; 0 is the seat in front. */
  m_places_v: CEPlaceGame[] = [];
  readonly m_layer_common: CVLayer;
  readonly m_layer_anim: SVGSVGElement;
  readonly m_layer_g_swim: CVLayer;
  readonly m_layer_dialog: CEDialogs;
  /** One animation after the other, and all side by side. */
  readonly m_anim_queue = new CTAnimQueue();
  readonly m_anim_atonce = new CTAnimAtOnce();
  protected readonly m_buttons = new CESysButtons();
  protected readonly m_win_wait_pl: CEWaitNotice;
  protected m_str_wait = '';
  private readonly m_windows: CETableWindows;
  private readonly m_results: CETableResults;
  private readonly m_focus: CETableFocus;
  readonly m_words: CETableWords;
  private readonly m_taps: CETableTaps;
  private readonly m_notice: CETableNotice;
  private m_is_team = false;
  private m_is_own_turn = false;
  /** The player has left: what still waits in the queues ends in silence. */
  private m_closing = false;

  constructor(readonly m_base: CTBaseGame) {
    super();
    const layers = createLayers(m_base.getWindow());
    this.m_layer_common = layers.common;
    this.m_layer_anim = layers.anim;
    this.m_layer_g_swim = layers.swim;
    this.m_layer_dialog = layers.dialog;
    this.listenTo(layers.dialog, CEDialogs.EVENT_NOEPTY_DIALOG, () => layers.common.setLock());
    this.listenTo(layers.dialog, CEDialogs.EVENT_EPTY_DIALOG, () => layers.common.setUnLock());
    this.listenTo(layers.dialog, CEDialogs.EVENT_CHANGE_DIALOG, this.onDialogChange);
    this.m_notice = new CETableNotice(layers.swim.getLayer());
    this.m_windows = new CETableWindows(m_base, layers.dialog);
    this.m_results = new CETableResults(this, this.m_windows);
    this.m_win_wait_pl = new CEWaitNotice(layers.common.getLayer());
    const getRestName = (): string => m_base.getLanguageStr('GAMES_WORDS_REST');
    this.m_focus = new CETableFocus(layers.common.getLayer(), (step) => this.addStep(step), getRestName);
    this.m_words = new CETableWords(this);
    this.m_taps = new CETableTaps(layers.common.getLayer());
  }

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
    createPlaces(this, places, convention);
    for (const view of this.m_places_v) this.listenTo(view, EVENT_PLACE_JOIN, this.onPlaceJoin);
    if (this.m_places_v.length < places.length)
      throw new Error(`${places.length} seats on ${this.getNameView(places.length)}`);
    this.m_buttons.create(this);
    this.createParts();
    if (update) this.updateLanguage();
    this.updateSysButtons();
  }

  /** The class of the layout for a table with so many seats. */
  getNameView(_count: number): string {
    return 'vm_cl_lib_game_table';
  }

  /** Finds the game's own parts on the table. The seats' views are there, and no text is written yet. */
  createParts(): void {
    // a game's own
  }

  /** Ends everything that moves, then the view itself. A failure is logged and keeps no other step from its work. */
  closeGame(): void {
    if (this.isDestroy()) return;
    this.m_closing = true;
    this.m_words.destroy();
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
    this.m_windows.destroy();
    this.m_buttons.destroy();
    this.m_focus.destroy();
    this.m_words.destroy();
    this.m_taps.destroy();
    this.m_win_wait_pl.destroy();
    this.m_notice.destroy();
    this.m_layer_dialog.observerStop();
    CVObject.removeChildScene(this.m_layer_dialog.getLayer());
    this.m_layer_common.setUnLock();
    super.onDestroy();
  }

  updateLanguage(): void {
    if (this.m_table_e) labelParts(this.m_table_e, (key) => this.m_base.getLanguageStr(key));
    this.m_buttons.writeLabels(this.m_base);
    for (const view of this.m_places_v) view.updateLanguage();
    this.m_str_wait = this.m_base.getLanguageStr('GAMES_WIN_TEXT_WAIT_PL');
    this.m_win_wait_pl.write(this.m_str_wait);
    this.m_words.updateLanguage();
    this.m_layer_common.getLayer().setAttribute('aria-label', this.m_base.getNameGame());
  }

  /** Notices and what flies would keep to old places, and a phone's seats change their size when it is turned. */
  onResize(): void {
    for (const queue of [this.m_anim_queue, this.m_anim_atonce]) queue.aim();
    this.m_win_wait_pl.centre();
    this.hideMsg();
    for (const view of this.m_places_v) {
      view.hideSwim();
      view.m_avatar?.fitName();
    }
  }

  readonly getCore = (): CTBaseGame => this.m_base;
  readonly getDocument = (): Document => this.m_base.getWindow().ownerDocument;
  /** Lies over the table in the page's own coordinates. */
  readonly getLayerAnim = (): SVGSVGElement => this.m_layer_anim;
  readonly getLayerGSwim = (): HTMLElement => this.m_layer_g_swim.getLayer();

  override document(): Document {
    return this.getDocument();
  }

  /** The first element of a class on the table. */
  getResInTable<E extends Element = HTMLElement>(className: string): E | null {
    return CVObject.getElementObj<E>(this.m_table_e, className);
  }

  // ---------- seats ----------

  readonly getPlaceV = (pos: number): CEPlaceGame => this.m_places_v[pos];
  readonly isTeam = (): boolean => this.m_is_team;
  readonly isOwnTurn = (): boolean => this.m_is_own_turn;

  onGameBegin(): void {
    for (const view of this.m_places_v) view.onGameBegin();
  }

  /** Tells the styles of a state of the whole table; nothing is written while it stays the same. */
  mark(state: TTableMark, on: boolean): void {
    this.m_layer_common.getLayer().classList.toggle(state, on);
  }

  /** Lights the table up while the own clock runs. One message may stop and start it: only the last word is written. */
  showOwnTurn(show: boolean): void {
    this.m_is_own_turn = show;
    queueMicrotask(() => {
      this.mark('vmcl_own_turn', this.m_is_own_turn);
      if (this.m_is_own_turn) this.m_words.startTurn(true);
    });
  }

  /** The colour of a seat's team. */
  getFiltrTeam(id: number): string {
    return id === 0 || id === 2 ? '#0000ff30' : '#00ff0030';
  }

  private onDialogChange(): void {
    markAside(this);
    queueMicrotask(() => this.m_words.update()); // a new window is not yet known here
  }

  private onPlaceJoin(event: CTEvent<number>): void {
    this.dispatchEvent(new CTEvent(EVENT_PLACE_JOIN, 0, event.context, null, this));
  }

  // ---------- movements, sounds, notices ----------

  /** An idle queue begins within the call. */
  readonly addAnimQueue = (animation: CTAnimation): void => this.m_anim_queue.push(animation);
  /** Runs when all that is in the queue has come to rest; at once when nothing is. A method may be given unbound. */
  readonly addStep = (step: () => void): void => this.addAnimQueue(new CTAnimationFun(CTEvent.CBind(this, step)));
  /** Brings everything in the queue to its end at once, in order. */
  readonly stopAnimQueue = (): void => this.m_anim_queue.stop();
  readonly addAnimAtOnce = (animation: CTAnimation): void => this.m_anim_atonce.push(animation);
  readonly stopAnimAtOnce = (): void => this.m_anim_atonce.stop();

  /** Keeps the queue waiting for so many milliseconds. */
  addPause(time: number): void {
    this.addAnimQueue(new CTAnimationDelay(time));
  }

  /** Plays a sound of the game's list, once the frame that asks for it is drawn: a browser takes its time to begin. */
  startSoundStr(id: string): void {
    if (this.m_closing) return;
    CTBaseConst.addFunRunQueryFreeCursor(CTSoundConst.playSoundObject, this.m_base.getAudioObj(id));
  }

  /** A short notice in the middle of the table, or of one of its parts. The next one takes its place. */
  showMsg(text: string, part: Element | null = this.getResInTable('eo_table_view') ?? this.m_table_e): void {
    if (!part?.isConnected) return; // off the page it has no place
    this.m_notice.show(part, text);
    this.m_words.say(text);
  }

  /** Takes the notice away before its time. */
  readonly hideMsg = (): void => this.m_notice.hide();

  /** What lies open, a line each in the order of reading; a line with nothing to say is empty. */
  describe(): string[] {
    return [];
  }

  // ---------- the buttons that every table has ----------

  /** Follows the state of the table. Called after every message and every request. */
  updateSysButtons(): void {
    const isWatcher = this.m_table.isWatcher();
    followTable(this);
    // who has agreed to play or to go on waits for the others
    const isWaiting = [CTTableConst.STATE_JOIN, CTTableConst.STATE_ACCEPT].some((state) => this.m_table.isState(state));
    if (isWatcher) this.m_win_wait_pl.showWaiting(false);
    else if (!this.m_base.isTurnir()) this.m_win_wait_pl.showWaiting(isWaiting);
    if (!isWatcher) this.onUpdateButtons();
    this.stopTimerButtonsIsDiseble();
    this.m_words.settleTurn();
    if (!this.m_table.isTurnSending()) this.m_words.update();
  }

  /** The buttons of a player are set; a game may change them. At the first call no state is read yet. */
  onUpdateButtons(): void {
    // a game's own
  }

  readonly showButton = (name: string, show: boolean): void => this.m_buttons.show(name, show);
  readonly showAllButtons = (show: boolean): void => this.m_buttons.showAll(show);
  readonly enabledButton = (name: string, enabled: boolean): void => this.m_buttons.enable(name, enabled);
  readonly disableAllButtons = (): void => this.m_buttons.disableAll();
  /** At the end the button presses itself; 0 ends the countdown. */
  readonly startTimerButton = (name: string, seconds: number): void => this.m_buttons.startTimer(name, seconds);
  readonly isStartTimerButton = (name: string): boolean => this.m_buttons.isTimer(name);
  readonly stopTimerButtonsIsDiseble = (): void => this.m_buttons.stopDisabledTimers();

  // ---------- their presses ----------

  /** The event of a button that has pressed itself comes from nowhere on the page. */
  onExit(event: CTEvent<Event> | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_base.exitIsGame(event?.context?.target === null);
  }

  onGameContinue(_event: CTEvent | null = null): void {
    this.m_table.sendRoundAccept();
  }

  onNewGame(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_table.sendGameAccept();
  }

  readonly onDraw = (): void => this.m_windows.confirm(boxes.CONFIRM_DRAW, () => this.onClickDraw());
  readonly onClickDraw = (): void => this.m_windows.waitFor(boxes.DRAW, this.m_table.sendDrawRequest());
  readonly onSurrender = (): void => this.m_windows.confirm(boxes.CONFIRM_SURRENDER, () => this.onClickSurrender());
  readonly onClickSurrender = (): void => this.m_windows.waitFor(boxes.SURRENDER, this.m_table.sendSurrenderRequest());
  readonly onFinishGame = (): void => this.m_windows.confirm(boxes.CONFIRM_FINISH, () => this.onClickFinish());
  readonly onClickFinish = (): void => this.m_windows.waitFor(boxes.FINISH, this.m_table.sendFinishRequest());

  onScoreGame(_event: CTEvent | null = null): void {
    CTSoundConst.playSoundType(CTSoundConst.SOUND_TYPE_BUTTON);
    this.m_results.showScore();
  }

  /** The columns of the score window. The seats' records have a text for each code. */
  createColumsScoreGame(): TScoreColumn[] {
    return [
      { code: 'name', name: this.m_base.getLanguageStr('GAMES_TEXT_PLAYER') },
      { code: 'score', name: this.m_base.getLanguageStr('GAMES_TEXT_SCORE') },
    ];
  }

  /** A game that shows this button acts here. */
  onTurnEnd(_event: CTEvent): void {
    // a game's own
  }

  onPause(_event: CTEvent): void {
    // a game's own
  }

  // ---------- dialogs: the table logic decides when, and gives the operations that their buttons call ----------

  /** The current dialog. A game may put a window of its own here. */
  get m_win_dialog(): CVObject | null {
    return this.m_windows.m_dialog;
  }

  set m_win_dialog(win: CVObject | null) {
    this.m_windows.m_dialog = win;
  }

  /** Takes the current dialog off the screen; none of its buttons acts any more. */
  readonly closeWinDialog = (): void => this.m_windows.closeDialog();
  /** The game goes on, so whatever was asked before is over. A game's own window stays. */
  readonly closeRequestWin = (): void => this.m_windows.closeRequest();

  /** A message box of a game's own. The caller plays a sound and keeps the box, if that is wanted. */
  readonly showDialogWin = (...box: Parameters<CETableWindows['openOwn']>): CEDialogWinBase =>
    this.m_windows.openOwn(...box);
  /** Asks the own player first. */
  readonly confirm = (...question: Parameters<CETableWindows['confirm']>): void => this.m_windows.confirm(...question);
  readonly showGameErrorWin = (text: string): void =>
    this.m_windows.showBox(CTSoundConst.SOUND_TYPE_ERROR, boxes.ERROR, text);
  readonly isWaitingForAnswer = (): boolean => this.m_windows.isWaiting();
  readonly isAnswerLate = (): boolean => this.m_windows.isTimeUp();
  /** Waits for the other players; the next message about the game takes it away. */
  readonly showWaitAnswerWin = (name: string, text: string): void => this.m_windows.showWait(name, text);
  readonly showGameOfferWin = (...answers: TAnswers): void => this.m_windows.showOffer(...answers);
  readonly showGameAcceptWin = (data: CTNode, ...[onYes, onNo]: TAnswers): void =>
    this.m_windows.showUserBox(data, { ...boxes.ACCEPTED, onYes, onNo });
  readonly showGameSurrenderWin = (data: CTNode, ...answers: TAnswers): void => {
    const box = boxes.ask(boxes.SURRENDER, ...answers);
    const stake = isFromPartner(this.m_table, data) ? boxes.CONFIRM_SURRENDER.stake : undefined;
    this.m_windows.showUserBox(data, { ...box, stake });
  };
  readonly showGameDrawWin = (data: CTNode, ...answers: TAnswers): void =>
    this.m_windows.showUserBox(data, boxes.ask(boxes.DRAW, ...answers));
  readonly showGameFinish = (data: CTNode, ...answers: TAnswers): void =>
    this.m_windows.showUserBox(data, boxes.ask(boxes.FINISH, ...answers));
  readonly showGameMessDecline = (data: CTNode): void => this.m_windows.showUserBox(data, boxes.DECLINED);
  readonly showGameSurrenderDecline = this.showGameMessDecline;
  readonly showGameDrawDecline = this.showGameMessDecline;
  readonly showGameFinishDecline = this.showGameMessDecline;

  /** With an error the seat was refused; without one the players are only warned. */
  readonly showWinDoibleIP = (error = 0): void => this.m_windows.openNotice(error ? boxes.BLOCKED_IP : boxes.SAME_IP);

  // ---------- the result ----------

  /**
   * Waits for what still moves, so that the last move can be seen. `sparing`: 0 a game is over, 1 a tournament match, 2 a
   * match with ratings of its own.
   */
  readonly showGameEnd = (rows: readonly ResultUserGame[], sparing = 0): void => this.m_results.showEnd(rows, sparing);
  /** The result is out of date, whether it is open or still waits. */
  readonly dropGameEnd = (): void => this.m_results.dropEnd();
  readonly getUnreadResult = (): string => this.m_results.getUnread();
}
