// The parts of the editor's dialog, wherever it lies.
import { state } from '../state';

export const part = <T extends Element = HTMLElement>(id: string): T =>
  state._box.querySelector<T>(`#${id}`)!;

/** Of the row of the list that it stands in. */
export const propertyOf = (element: Element): string | undefined =>
  element.closest<HTMLElement>('[data-row]')?.dataset.row;

/** The window that holds the editor. */
export const _win = (): Window => state._child ?? window;

/** Shows a value, unless the user is typing another one. */
export function showValue(field: HTMLInputElement, text: string): void {
  const isTyping = field === field.ownerDocument.activeElement && field.value !== field.defaultValue;
  if (isTyping || field.defaultValue === text) return;
  field.defaultValue = text;
  field.value = text;
}
