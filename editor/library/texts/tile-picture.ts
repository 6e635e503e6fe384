// Puts the pictures of text styles on their tiles: a still, which moves while the pointer rests on it.
import { U } from '../../base/u';
import { MiniPreview } from '../looks/mini-preview';
import { _drawSample, PREVIEW_H, PREVIEW_W, type Sample } from './sample';

/** Pixels for each unit of the picture: tiles may be wide, and screens fine. */
const SHARPNESS = 3;

function draw(canvas: HTMLCanvasElement, sample: Sample, second?: number): void {
  const g = canvas.getContext('2d')!;
  g.reset();
  g.scale(SHARPNESS, SHARPNESS);
  _drawSample(g, sample, second);
}

const makePicture = (): HTMLCanvasElement =>
  Object.assign(document.createElement('canvas'), {
    width: PREVIEW_W * SHARPNESS,
    height: PREVIEW_H * SHARPNESS,
  });

/** The stills by preset or own style, each with the look that it shows: panels are built anew often. */
const _previewCache = new Map<string, { look: string; still: HTMLCanvasElement }>();

/** Fonts have come that others stood in for. */
export const forgetStills = (): void => _previewCache.clear();

function stillOf(id: string, look: string, sample: Sample): HTMLCanvasElement {
  const kept = _previewCache.get(id);
  if (kept?.look === look) return kept.still;
  const still = makePicture();
  draw(still, sample);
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

/** Puts a picture on the tile, which moves while the pointer rests on it. `look` tells apart what `id` has looked like. */
export function attachSample(tile: HTMLElement, id: string, look: string, sample: Sample): void {
  const picture = makePicture();
  const showStill = (): void => {
    const g = picture.getContext('2d')!;
    g.reset();
    g.drawImage(stillOf(id, look, sample), 0, 0);
  };
  // A panel that is built anew must not blink.
  if (_previewCache.get(id)?.look === look) showStill();
  else onceInView(picture, showStill);
  if (sample.motion) {
    const play = (phase: number): void => draw(picture, sample, phase * MiniPreview.LOOP);
    tile.addEventListener('pointerenter', () => MiniPreview._play(picture, play));
    tile.addEventListener('pointerleave', () => {
      MiniPreview._stopAll();
      showStill();
    });
  }
  const box = U.el('span', 'tile-pic');
  box.append(picture);
  tile.append(box);
}
