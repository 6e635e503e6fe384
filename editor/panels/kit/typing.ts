// Fields for words: what is typed into one is a single undo step, from the first key until it's left.
import { letGo, takeInHand } from '../../base/window/hand';
import { makeGesture } from './gesture';
import { _runSet } from './run-set';

export function wireTyping(field: HTMLInputElement | HTMLTextAreaElement, set: (text: string) => void): void {
  const gesture = makeGesture();
  const end = (): void => {
    gesture.end();
    letGo(end);
  };
  field.addEventListener('focus', () => takeInHand(end));
  field.addEventListener('input', () => {
    takeInHand(end);
    gesture.write(() => _runSet(set, field.value));
  });
  field.addEventListener('change', end);
  field.addEventListener('blur', end);
  if (field instanceof HTMLTextAreaElement) return;
  field.addEventListener('keydown', (press) => {
    if (press.key !== 'Enter') return;
    press.stopPropagation();
    // Else the panel, built anew, would give the focus back, and with it Ctrl+Z.
    field.blur();
  });
}
