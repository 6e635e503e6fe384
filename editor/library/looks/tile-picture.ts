// Puts pictures onto tiles: a still, drawn once the tile comes into view, which may move while the pointer rests on it.
import { el } from '../../base/window/elements';
import type { Ctx } from '../../preview/types';
import { MiniPreview } from './mini-preview';

interface TilePicture {
  /** In units of its own. */
  width: number;
  height: number;
  /** Pixels for each unit: tiles may be wide, and screens fine. */
  sharpness: number;
  /** Without a `second` the still. */
  draw(g: Ctx, second?: number): void;
  moves?: boolean;
}

function draw(canvas: HTMLCanvasElement, { sharpness, draw }: TilePicture, second?: number): void {
  const g = canvas.getContext('2d')!;
  g.reset();
  g.scale(sharpness, sharpness);
  draw(g, second);
}

const makeCanvas = ({ width, height, sharpness }: TilePicture): HTMLCanvasElement =>
  Object.assign(document.createElement('canvas'), { width: width * sharpness, height: height * sharpness });

/** By what the tile stands for, each with the look that it shows: panels are built anew often. */
const _previewCache = new Map<string, { look: string; still: HTMLCanvasElement }>();

/** Something looks different now: fonts have come that others stood in for, or a plugin was replaced. */
export const forgetStills = (): void => _previewCache.clear();

function stillOf(id: string, look: string, picture: TilePicture): HTMLCanvasElement {
  const kept = _previewCache.get(id);
  if (kept?.look === look) return kept.still;
  const still = makeCanvas(picture);
  draw(still, picture);
  _previewCache.set(id, { look, still });
  return still;
}

/** Draws the stills of tiles that come into view. */
const showStills = new WeakMap<Element, () => void>();
let views: IntersectionObserver | undefined;

/** px around the view: who scrolls finds the pictures there. */
const AROUND = '300px';

const onceInView = (picture: Element, show: () => void): void => {
  showStills.set(picture, show);
  views ??= new IntersectionObserver(
    (changes) => {
      for (const { target } of changes.filter(({ isIntersecting }) => isIntersecting)) {
        views!.unobserve(target);
        showStills.get(target)!();
      }
    },
    { scrollMargin: AROUND },
  );
  views.observe(picture);
};

/** `look` tells apart what `id` has looked like. */
export function attachPicture(tile: HTMLElement, id: string, look: string, picture: TilePicture): void {
  const canvas = makeCanvas(picture);
  const showStill = (): void => {
    const g = canvas.getContext('2d')!;
    g.reset();
    g.drawImage(stillOf(id, look, picture), 0, 0);
  };
  // A panel that is built anew must not blink.
  if (_previewCache.get(id)?.look === look) showStill();
  else onceInView(canvas, showStill);
  if (picture.moves) {
    const play = (phase: number): void => draw(canvas, picture, phase * MiniPreview.LOOP);
    tile.addEventListener('pointerenter', () => MiniPreview._play(canvas, play));
    tile.addEventListener('pointerleave', () => {
      MiniPreview._stopAll();
      showStill();
    });
  }
  const box = el('span', 'tile-pic');
  box.append(canvas);
  tile.append(box);
}
