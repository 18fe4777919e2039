import type { Button } from '../../overall/elements/controls/Button';

/** Writes an action on a button, and its amount in brackets behind it as a part that the styles can set off. */
export function labelAmount(button: Button, action: string, amount: string): void {
  const part = button.document().createElement('span');
  part.className = 'vmcl_num';
  part.textContent = `(${amount})`;
  button.label = action;
  button.display()?.append(part);
}
