// A number in the frame editor. Its keys stay in it: the arrows would choose another frame.
import { el } from '../../../base/window/elements';

export interface NumberLimits {
  min?: number;
  max?: number;
  step: number;
}

export function numberField(
  parent: HTMLElement,
  label: string,
  value: number | '',
  { min, max, step }: NumberLimits,
  set: (value: number) => void,
): HTMLInputElement {
  const line = el('label', 'pwf-field');
  const field = Object.assign(el('input', 'num'), { type: 'number', step: String(step) });
  if (min !== undefined) field.min = String(min);
  if (max !== undefined) field.max = String(max);
  field.value = String(value);
  // By it the field gets the focus back when all is drawn anew.
  field.name = label;
  field.addEventListener('keydown', (press) => press.stopPropagation());
  field.addEventListener('change', () => {
    const typed = Number(field.value);
    if (Number.isFinite(typed)) set(Math.min(max ?? Infinity, Math.max(min ?? -Infinity, typed)));
  });
  line.append(label, field);
  parent.append(line);
  return field;
}
