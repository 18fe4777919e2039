import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import { CELanguageTurnir } from '../../overall/language/CELanguageTurnir';
import { CVObject } from '../../visuals/CVObject';
import { CTTurnir } from '../CTTurnir';
import type { CVNavigatorTurnir } from './CVNavigatorTurnir';
import { CVTurnirConst } from './CVTurnirConst';
import { writeFee } from './ownFee';

const { NAME_BUTTON_EXIT: EXIT, NAME_BUTTON_NEXT_TUR: NEXT } = CVTurnirConst;
const { NAME_BUTTON_JOIN_PL: PLAY, NAME_BUTTON_JOIN_WR: WATCH } = CVTurnirConst;

const BUTTONS = [
  { name: EXIT, part: 'eo_tur_exit', key: CELanguageTurnir.TUR_NAME_BUTTON_EXIT, action: 'onClickExit' },
  { name: NEXT, part: 'eo_tur_next', key: CELanguageTurnir.TUR_NAME_BUTTON_NEXT, action: 'nextSparing' },
  { name: PLAY, part: 'eo_tur_pl', key: CELanguageTurnir.TUR_NAME_BUTTON_JOIN_PLAYER, action: 'onJoinPlayer' },
  { name: WATCH, part: 'eo_tur_vi', key: CELanguageTurnir.TUR_NAME_BUTTON_JOIN_WATCHER, action: 'onJoinWatcher' },
] as const;

/** The four buttons under the centre of the page. */
export class CVTurButtons extends CVObject {
  private readonly m_buttons = new Map<string, CEButtonTimeContent>();

  constructor(private readonly m_view: CVNavigatorTurnir) {
    super();
    this.create(m_view.m_page.center('eo_tur_control'));
    for (const { name, part, action } of BUTTONS) {
      const button = new CEButtonTimeContent(this.requirePart(part));
      this.m_buttons.set(name, button);
      this.listenTo(button, Button.BUTTON_DOWN, () => m_view.m_actions[action]());
    }
  }

  override onDestroy(): void {
    for (const button of this.m_buttons.values()) button.destroy();
    super.onDestroy();
  }

  updateLanguage(): void {
    const { m_tur: tur, m_people } = this.m_view;
    const fee = tur && writeFee(tur, m_people.user?.status ?? '');
    for (const { name, key } of BUTTONS) {
      const button = this.m_buttons.get(name);
      const label = CELanguageTurnir.getLanguageStr(key);
      if (button) button.label = name === PLAY && fee ? `${label}: ${fee}` : label;
    }
  }

  /** At the end of the seconds the button presses itself; 0 only stops them. */
  startTimerButton(name: string, seconds: number): void {
    this.m_buttons.get(name)?.startTimer(seconds);
  }

  /** A button that stays as it is keeps the focus and its countdown; one that is disabled loses the countdown. */
  updateSysButtons(): void {
    const offered = this.getOffered();
    this.updateLanguage(); // each tournament has a fee of its own
    for (const [name, button] of this.m_buttons) {
      button.visible_d = name in offered;
      button.enabled = offered[name] ?? false;
      if (!button.enabled && button.isTimer()) button.startTimer(0);
    }
    this.keepFocus();
  }

  /** A focus that is lost goes to the button for the next game, and rests on the title while there is none. */
  keepFocus(): void {
    const title = this.m_view.m_page.center('eo_name_turnir');
    const { activeElement: active, body } = title.ownerDocument;
    const isGone = this.m_display?.contains(active) && active?.matches(':disabled');
    if (active !== body && active !== title && !isGone) return;
    const next = this.m_buttons.get(NEXT);
    (next?.enabled ? next.displayHTML() : title)?.focus({ preventScroll: true });
  }

  /** The buttons that show, and whether each can be pressed. */
  private getOffered(): Record<string, boolean> {
    const { m_tur: tur, m_players, m_actions } = this.m_view;
    if (!tur) return {};
    const own = m_players.getSelfPlayer();
    if (tur.m_state === CTTurnir.TURNIR_STATUS_RUN && own) return { [EXIT]: false, [NEXT]: own.m_wait > 0 };
    if (!CTTurnir.isWaitPl(tur.m_state)) return { [EXIT]: true };
    const isFree = !m_actions.isChangingRole();
    if (m_players.m_self_players) return { [EXIT]: true, [WATCH]: isFree };
    return { [EXIT]: true, [PLAY]: isFree && tur.m_pl_count < tur.m_pl_max };
  }
}
