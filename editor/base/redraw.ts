// Redraw requests: any module may ask a view to draw itself again without knowing the view.

export type View = 'timeline' | 'frame' | 'panel' | 'library';

const painters = new Map<View, () => void>();

/** A view says how it is drawn again; done once, in its `init`. */
export function onRedraw(view: View, paint: () => void): void {
  painters.set(view, paint);
}

/** Draws a view again at once. A view that isn't set up yet, or fails, stops nobody. */
export function redraw(...views: View[]): void {
  for (const view of views) {
    try {
      painters.get(view)?.();
    } catch (error) {
      console.warn(`redraw ${view}:`, error);
    }
  }
}
