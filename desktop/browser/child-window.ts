// Size and place of the one window that the editor may open: the detached keyframe editor.

/** The frame name that marks the request for it. */
export const KF_OKNO = 'zx-kfeditor';

/** A display without its task bars and docks, in screen pixels. */
export interface WorkArea {
  x: number;
  y: number;
  width: number;
  height: number;
}

export interface ChildWindowOptions {
  width: number;
  height: number;
  /** Without a place the system chooses one. */
  place?: { left: number; top: number };
}

export const MIN_WIDTH = 900;
export const MIN_HEIGHT = 560;

const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));

function wholeNumbers(features: string): Map<string, number> {
  const found = new Map<string, number>();
  for (const item of features.split(',')) {
    const [name = '', value = ''] = item.split('=').map((part) => part.trim());
    if (name && /^-?\d+$/.test(value)) found.set(name, Number(value));
  }
  return found;
}

/** At least 120 × 80 pixels of the title bar's corner lie on the display. */
const showsCorner = (left: number, top: number) => (area: WorkArea) =>
  left + 120 > area.x &&
  left < area.x + area.width - 120 &&
  top >= area.y - 10 &&
  top < area.y + area.height - 80;

/** `features` as given to `window.open`; the primary display comes first; none when they can't be read. */
export function opcjeOknaKf(features: string, displays: WorkArea[]): ChildWindowOptions {
  const wish = wholeNumbers(features);
  const width = clamp(wish.get('width') || 1500, MIN_WIDTH, 4000);
  const height = clamp(wish.get('height') || 900, MIN_HEIGHT, 3000);
  const left = wish.get('left');
  const top = wish.get('top');
  const primary = displays[0];
  if (left === undefined || top === undefined || !primary) return { width, height };
  if (displays.some(showsCorner(left, top))) return { width, height, place: { left, top } };

  // The monitor that held it is gone.
  const fitting = { width: Math.min(width, primary.width), height: Math.min(height, primary.height) };
  return {
    width: Math.max(MIN_WIDTH, fitting.width),
    height: Math.max(MIN_HEIGHT, fitting.height),
    place: {
      left: Math.round(primary.x + (primary.width - fitting.width) / 2),
      top: Math.round(primary.y + (primary.height - fitting.height) / 2),
    },
  };
}
