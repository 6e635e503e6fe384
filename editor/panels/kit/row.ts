// The rows of a panel: a label on the left, then its control and what belongs to that.
import { el, textEl } from '../../base/window/elements';

/** Types of controls in which one writes. In others the keys that follow a click on the label would change the value. */
const WRITTEN = ['text', 'number', 'textarea'];

/** Labels are texts, never markup: names of files and clips stand in them. */
export function makeRow(
  parent: HTMLElement,
  label: string,
  control: HTMLElement,
  ...beside: HTMLElement[]
): HTMLElement {
  const row = el('div', 'prop-row');
  const name = textEl('span', 'prop-label', label);
  if (WRITTEN.includes((control as HTMLInputElement).type))
    name.addEventListener('click', () => control.focus());
  row.append(name, control, ...beside);
  for (const part of [control, ...beside]) if (!part.matches('button')) part.ariaLabel = label;
  parent.append(row);
  return row;
}
