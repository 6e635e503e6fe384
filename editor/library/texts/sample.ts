// Small pictures of text styles, drawn by the painter that draws them into the film.
import { U } from '../../base/u';
import { S } from '../../model/s';
import type { TextData } from '../../model/types';
import { Preview } from '../../preview/preview';
import type { Ctx, FrameProvider } from '../../preview/types';
import { TextClips } from '../../text/text-clips';
import type { TextPreset } from '../../text/types';
import { MiniPreview } from '../looks/mini-preview';
import { _applyClipAnims } from './insert';

export const PREVIEW_W = 96;
export const PREVIEW_H = 34;
export const PREVIEW_SAMPLE = 'Abc';
/** Pixels for each of these units: tiles may be wide, and screens fine. */
const SHARPNESS = 3;

/** A text's place from the top, as shares of the picture's height. */
type Band = [top: number, height: number];
const WHOLE: Band = [0, 1];
const TITLE: Band = [0, 0.62];
const SUBTITLE: Band = [0.6, 0.42];

/** What one picture shows; `motion` moves it while the pointer rests on it. */
export interface Sample {
  texts: [TextData, Band][];
  motion?: Partial<TextPreset>;
}

const withWords = (text: TextData, content: string): TextData => ({ ...text, content, x: 0, y: 0 });

export const sampleOf = (text: TextData, motion?: Partial<TextPreset>): Sample => ({
  texts: [[withWords(text, PREVIEW_SAMPLE), WHOLE]],
  motion,
});

export function presetSample(preset: TextPreset): Sample {
  if (preset.parts) {
    const [title, subtitle] = [TextClips._pairPart(preset, 0), TextClips._pairPart(preset, 1)];
    return {
      texts: [
        [withWords(title, 'Aa'), TITLE],
        [withWords(subtitle, 'aaa'), SUBTITLE],
      ],
    };
  }
  const moves = preset.reveal || preset.light || preset.animIn || preset.animOut;
  return sampleOf(TextClips.makeTextData(preset), moves ? preset : undefined);
}

/** Backgrounds whose ends reach beyond their margins. */
const POINTED = new Set(['slant', 'tag', 'brush']);

/** The scale at which a text fits into a width and height with its outlines and background. */
function fit(g: Ctx, text: TextData, width: number, height: number): number {
  const { size, strokeW, stroke2W, extrude, bg, bgPad, bgShape, skew } = text;
  const around = 2 * strokeW + 4 * stroke2W + size * extrude;
  const margin = bgPad === null ? 30 : 2 * size * bgPad + 4;
  const ends = POINTED.has(bgShape) ? 1.25 * size : 0;
  const leaning = Math.abs(Math.tan((skew * Math.PI) / 180)) * size;
  const drawn = 2 * TextClips.anchorShift(g, text) + around + leaning + (bg ? margin + ends : 4);
  return Math.min((width - 6) / drawn, (height - 4) / (1.25 * size + around));
}

const noFilms: FrameProvider = { getFrame: () => null };

/** `second` of the text's time; absent: the still look. */
export function _drawSample(g: Ctx, { texts, motion }: Sample, second?: number): void {
  for (const [text, [top, share]] of texts) {
    const height = PREVIEW_H * share;
    const scale = fit(g, text, PREVIEW_W, height);
    const [W, H] = [PREVIEW_W / scale, height / scale];
    g.save();
    g.translate(0, PREVIEW_H * top);
    g.scale(scale, scale);
    if (second === undefined) {
      g.translate(W / 2, H / 2);
      TextClips.paint(g, text);
    } else {
      const clip = { ...S.makeClip(null, 0, MiniPreview.LOOP), text, ..._applyClipAnims(motion ?? {}) };
      Preview._drawClip(g, clip, S.makeTrack('text', ''), second, noFilms, W, H);
    }
    g.restore();
  }
}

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
  onceInView(picture, showStill);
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
