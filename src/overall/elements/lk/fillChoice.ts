import type { ComboBox } from '../controls/ComboBox';

/** Writes the entries of a list anew; the chosen position stays chosen. */
export function fillChoice(box: ComboBox, entries: readonly { label: string; m_code: unknown }[]): void {
  const chosen = Math.max(0, box.selectedIndex);
  box.removeAll();
  for (const { label, m_code } of entries) box.addItem(label, m_code);
  box.selectedIndex = chosen;
}
