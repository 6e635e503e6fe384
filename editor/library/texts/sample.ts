// Small pictures of text styles, drawn by the painter that draws them into the film.
import { radians } from '../../base/values/numbers';
import { S } from '../../model/s';
import type { TextData } from '../../model/types';
import { Preview } from '../../preview/preview';
import type { Ctx, FrameProvider } from '../../preview/types';
import { widthOf } from '../../text/presets/fit';
import { TextClips } from '../../text/text-clips';
import type { TextPreset } from '../../text/types';
import { MiniPreview } from '../looks/mini-preview';
import { _applyClipAnims } from './insert';

export const PREVIEW_W = 96;
export const PREVIEW_H = 34;
const PREVIEW_SAMPLE = 'Abc';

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

/** The scale at which a text fits into a width and height with its outlines and background. */
function fit(text: TextData, width: number, height: number): number {
  const { size, strokeW, stroke2W, extrude, skew } = text;
  const around = 2 * strokeW + 4 * stroke2W + size * extrude;
  const leaning = Math.abs(Math.tan(radians(skew))) * size;
  return Math.min((width - 6) / (widthOf(text) + around + leaning), (height - 4) / (1.25 * size + around));
}

const noFilms: FrameProvider = { getFrame: () => null };

/** `second` of the text's time; absent: the still look. */
export function _drawSample(g: Ctx, { texts, motion }: Sample, second?: number): void {
  for (const [text, [top, share]] of texts) {
    const height = PREVIEW_H * share;
    const scale = fit(text, PREVIEW_W, height);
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
