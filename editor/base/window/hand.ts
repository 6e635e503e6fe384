// What the user has in hand in the panel, like a slider or a field being typed in: it isn't built anew meanwhile.
import { redraw } from '../redraw';

let finish: (() => void) | null = null;
let isPanelWaiting = false;

/** `end` is called when something else begins first; it must let go itself. */
export function takeInHand(end: () => void): void {
  if (finish === end) return;
  finishHand();
  finish = end;
}

export function letGo(end: () => void): void {
  if (finish !== end) return;
  finish = null;
  if (isPanelWaiting) redraw('panel');
  isPanelWaiting = false;
}

/** What is typed or picked counts, and the panel is free. */
export const finishHand = (): void => finish?.();

/** True while something is in hand: the panel is then drawn as soon as it's let go. */
export function mustPanelWait(): boolean {
  isPanelWaiting = finish !== null;
  return isPanelWaiting;
}

/** For what is dragged by its own rules, like the points of a graph. */
export function holdWhilePressed(element: HTMLElement): void {
  const end = (): void => letGo(end);
  element.addEventListener('pointerdown', () => {
    takeInHand(end);
    window.addEventListener('pointerup', end, { once: true });
  });
}
