// The window of its own that the editor can lie in, perhaps on a second screen.
import { redraw } from '../../base/redraw';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { byId } from '../../base/window/elements';
import { releaseHeld } from '../input/held';
import { state } from '../state';
import { stopLoop } from '../view/live';

/** The host knows the window by this name. */
const NAME = 'zx-kfeditor';
const PLACE = 'zx-kfe-win';
const SIZE = { w: 1500, h: 900 };

/** As `window.open` takes it; without a known place the system chooses one. */
function features(): string {
  const stored = storedJson(PLACE) as Partial<Record<'x' | 'y' | 'w' | 'h', number>> | null;
  const whole = (value: unknown): number => Math.round(Number(value ?? Number.NaN));
  const size = `width=${whole(stored?.w) || SIZE.w},height=${whole(stored?.h) || SIZE.h}`;
  const [left, top] = [whole(stored?.x), whole(stored?.y)];
  return Number.isFinite(left + top) ? `${size},left=${left},top=${top}` : size;
}

function _copyStyles(page: Document): void {
  for (const sheet of document.querySelectorAll<HTMLLinkElement>('link[rel="stylesheet"], style')) {
    const copy = page.importNode(sheet, true);
    if (sheet.href) copy.href = sheet.href;
    // Until then nothing has its width.
    copy.addEventListener('load', () => redraw('keyframes'));
    page.head.append(copy);
  }
}

/** Null when the system gives none. */
export function openWindow(): Window | null {
  const child = window.open('about:blank', NAME, features());
  try {
    if (child) _copyStyles(child.document);
    return child;
  } catch (error) {
    console.warn('keyframe window:', error);
    child?.close();
    return null;
  }
}

/** Takes the editor back into the program's page and remembers where the window stood. */
export function _forgetChild(): void {
  const child = state._child;
  if (!child) return;
  state._cancelDrag?.();
  // The window will never tell that the key was let go.
  releaseHeld();
  const { screenX: x, screenY: y, outerWidth: w, outerHeight: h } = child;
  settings.setItem(PLACE, JSON.stringify({ x, y, w, h }));
  stopLoop();
  state._child = null;
  byId('kfModal').append(state._box);
  child.close();
}
