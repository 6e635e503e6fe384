// The rows of a panel: a label on the left, then its control and what belongs to that.
import { el, textEl } from '../../base/window/elements';

/** Labels are texts, never markup: names of files and clips stand in them. */
export function makeRow(
  parent: HTMLElement,
  label: string,
  control: HTMLElement,
  ...beside: HTMLElement[]
): HTMLElement {
  const row = el('div', 'prop-row');
  control.ariaLabel = label;
  row.append(textEl('span', 'prop-label', label), control, ...beside);
  parent.append(row);
  return row;
}
