// Redraw requests: any module may ask a view to draw itself again without knowing the view.

/** In the order of drawing. */
const VIEWS = ['library', 'timeline', 'panel', 'frame', 'keyframes', 'maker'] as const;
export type View = (typeof VIEWS)[number];

const painters = new Map<View, () => void>();
const waiting = new Set<View>();
let scheduled = false;

/** A view says how it is drawn again; done once, in its `init`. */
export function onRedraw(view: View, paint: () => void): void {
  painters.set(view, paint);
}

/**
 * The views are drawn as soon as the running code has ended, each once however often it was asked for, and
 * one that fails stops nobody. Who must measure or scroll what is new calls the view itself.
 */
export function redraw(...views: View[]): void {
  for (const view of views) waiting.add(view);
  if (scheduled) return;
  scheduled = true;
  queueMicrotask(drawWaiting);
}

const PAUSE_MS = 100;
const soon = new Set<View>();
let isPausing = false;

/** For what comes in by the hundred: at once, but then not again for a moment, as drawing all of it takes longer. */
export function redrawSoon(...views: View[]): void {
  for (const view of views) soon.add(view);
  if (isPausing || soon.size === 0) return;
  isPausing = true;
  redraw(...soon);
  soon.clear();
  setTimeout(() => {
    isPausing = false;
    redrawSoon();
  }, PAUSE_MS);
}

function drawWaiting(): void {
  for (const view of VIEWS) {
    if (!waiting.delete(view)) continue;
    try {
      painters.get(view)?.();
    } catch (error) {
      console.warn(`redraw ${view}:`, error);
    }
  }
  scheduled = waiting.size > 0;
  // Later, so that two views which ask for each other don't stop the window.
  if (scheduled) setTimeout(drawWaiting);
}
