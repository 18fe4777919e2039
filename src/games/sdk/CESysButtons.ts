import { Button } from '../../overall/elements/controls/Button';
import { CEButtonTimeContent } from '../../overall/elements/controls/CEButtonTimeContent';
import { CTEvent } from '../../overall/events/CTEvent';
import { CVObject } from '../../visuals/CVObject';
import type { CETableGame } from './CETableGame';
import type { CTBaseGame } from './CTBaseGame';
import { SYS_BUTTONS } from './sysButtons';
import { nameNewGame } from './tableStake';

/** The buttons of `SYS_BUTTONS` on one table, by name; with one that the table lacks nothing is done. Its view owns them. */
export class CESysButtons extends Map<string, CEButtonTimeContent> {
  /** Finds them on the table, whose view has an operation for each press. */
  create(view: CETableGame): void {
    for (const [name, className, , press] of SYS_BUTTONS) {
      const button = new CEButtonTimeContent(view.getResInTable(className));
      this.set(name, button);
      if (button.display()) button.addEventListener(Button.BUTTON_DOWN, CTEvent.CBind(view, view[press]));
    }
  }

  destroy(): void {
    for (const button of this.values()) button.destroy();
  }

  writeLabels(base: CTBaseGame): void {
    for (const [name, , key] of SYS_BUTTONS) {
      const button = this.get(name);
      const label = name === 'new_game' ? nameNewGame(base) : base.getLanguageStr(key);
      if (button?.display()) button.label = label;
    }
  }

  show(name: string, show: boolean): void {
    const element = this.get(name)?.display();
    if (element && CVObject.getVisibleD(element) !== show) CVObject.setVisibleD(element, show);
  }

  enable(name: string, enabled: boolean): void {
    const button = this.get(name);
    if (button && button.enabled !== enabled) button.enabled = enabled;
  }

  /** At the end the button presses itself; 0 ends the countdown. */
  startTimer(name: string, seconds: number): void {
    const button = this.get(name);
    if (button?.display()) button.startTimer(seconds);
  }

  isTimer(name: string): boolean {
    return this.get(name)?.isTimer() ?? false;
  }

  showAll(show: boolean): void {
    for (const name of this.keys()) this.show(name, show);
  }

  disableAll(): void {
    for (const name of this.keys()) this.enable(name, false);
  }

  /** What is disabled counts nothing down. */
  stopDisabledTimers(): void {
    for (const button of this.values()) if (!button.enabled && button.isTimer()) button.startTimer(0);
  }
}
