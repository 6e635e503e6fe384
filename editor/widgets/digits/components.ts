// Finds the connected pieces of a mask.
import type { Box } from './types';

/**
 * The box's bounds are inclusive, and a piece's place in `comps` is its id less one.
 */
export interface Component extends Box {
  /** As in the labels. */
  id: number;
  /** Pixels. */
  area: number;
}

/** `lab` has each pixel's piece, 0 for the ground. Corners connect too. */
export function components(mask: Uint8Array, w: number, h: number): { lab: Int32Array; comps: Component[] } {
  const lab = new Int32Array(w * h);
  const comps: Component[] = [];
  // A stack of pixels still to visit. Each is labelled before it is pushed, so none enters twice
  // and w × h places are enough.
  const open = new Int32Array(w * h);
  for (let first = 0; first < w * h; first++) {
    if (!mask[first] || lab[first]) continue;
    // The box starts inside out, so that the first pixel sets all four bounds.
    const found: Component = { id: comps.length + 1, x0: w, x1: 0, y0: h, y1: 0, area: 0 };
    comps.push(found);
    lab[first] = found.id;
    open[0] = first;
    let left = 1;
    while (left > 0) {
      const i = open[--left];
      const [x, y] = [i % w, Math.floor(i / w)];
      found.area++;
      found.x0 = Math.min(found.x0, x);
      found.x1 = Math.max(found.x1, x);
      found.y0 = Math.min(found.y0, y);
      found.y1 = Math.max(found.y1, y);
      // Held inside the mask; otherwise the right edge would connect to the next row's left edge.
      for (let row = Math.max(0, y - 1); row <= Math.min(h - 1, y + 1); row++)
        for (let column = Math.max(0, x - 1); column <= Math.min(w - 1, x + 1); column++) {
          const next = row * w + column;
          if (!mask[next] || lab[next]) continue;
          lab[next] = found.id;
          open[left++] = next;
        }
    }
  }
  return { lab, comps };
}
