// Sheets of what lies on text tracks: titles, badges, shapes, frames, censored areas.
import { badgePreset } from '../../../editor/library/stickers/insert';
import type { Clip } from '../../../editor/model/types';
import { Frames } from '../../../editor/text/frames/frames';
import { badges } from '../../../editor/text/presets/badges';
import { fittingScale } from '../../../editor/text/presets/fit';
import { _pairLayout, _pairPart } from '../../../editor/text/presets/pair-layout';
import { _presetById, presets } from '../../../editor/text/presets/presets';
import { LIGHT_ICO, makeTextData, REVEAL_ICO } from '../../../editor/text/record';
import { Shapes } from '../../../editor/text/shapes/shapes';
import { TextClips } from '../../../editor/text/text-clips';
import type { TextPreset } from '../../../editor/text/types';
import { clip, drawFilm, H, ids, overFilms, placed, SECONDS, W, type Sheet } from './film';

/** What a preset puts into the film, at the `largest` scale if the frame has room for it. */
const title =
  (width: number, height: number, largest: number) =>
  (id: string): Partial<Clip>[] => {
    // The ids come from the list of presets itself, so one is always expected to be found.
    const preset = _presetById(id)!;
    const texts = preset.parts ? [_pairPart(preset, 0), _pairPart(preset, 1)] : [makeTextData(preset)];
    // A pair gets one common scale, found from both texts together, so that the proportion between
    // its parts stays as designed.
    const scale = fittingScale(texts, width, largest);
    if (preset.parts) {
      const { yT, yS } = _pairLayout(texts[0], texts[1], height);
      // The layout is worked out from the unscaled texts, so its offsets have to grow with them:
      // at a scale of 2, an offset of 40 becomes 80. Without this the two parts would overlap or
      // drift apart.
      [texts[0].y, texts[1].y] = [yT * scale, yS * scale];
    }
    return texts.map((text) => ({ type: 'text', text, ...placed({ scale }) }));
  };

/** Once their letters have come in. */
const STANDING = [2, SECONDS + 2];

/**
 * `look` is spread last, so a sheet can replace any of these values: the reveals take a size of
 * 110 instead of 130, and the text backgrounds set `extrude` to 0.
 */
const text = (look: Partial<TextPreset>): Partial<Clip> => ({
  type: 'text',
  text: makeTextData({
    text: 'Every story\nhas a beginning',
    size: 130,
    bold: true,
    gradient: '#ffd23c',
    stroke: '#1b1030',
    strokeW: 8,
    extrude: 0.07,
    extrudeColor: '#7a1fa2',
    ...look,
  }),
});

const reveal = (type: string): Partial<Clip> => text({ reveal: { type }, size: 110 });
/** Over each film; an entrance lasts a second. */
const ENTRANCE = [0, 0.25, 0.5, 0.75, 1].flatMap((second) => [second, SECONDS + second]);

const figure = (kind: string): Partial<Clip> => ({
  type: 'shape',
  shape: { ...Shapes.defaults(kind), stroke: '#ffffff', strokeW: 12 },
  ...placed({ scale: 0.7 }),
});

/** Seconds after the start of each film; frames draw themselves in 0.6 s. */
const HALF_AND_WHOLE = [0.12, 1, SECONDS + 0.12, SECONDS + 1];

/**
 * With `draw` at 0.6 the moment 0.12 falls a fifth of the way into the drawing time, and the
 * moment 1 after its end.
 */
const frame = (style: string): Partial<Clip> => ({
  type: 'shape',
  shape: { ...Frames.defaults(style), draw: 0.6 },
  ...placed({ scale: Frames.startScale(style) }),
});

/**
 * Leaves the placing to the caller: the wide sheet adds a scale of 2, the upright one takes the
 * badge as it is.
 */
const badge = (id: string): Partial<Clip> => ({
  type: 'text',
  text: makeTextData(badgePreset(badges.find((one) => one.id === id)!)),
});

/**
 * Where a sheet is spread first, the `size` after it replaces the one from `overFilms`. The
 * upright titles pass H and W swapped, because the frame's width is then the shorter side and the
 * fitting scale must be measured against it. Their scale stops at 1, that of the wide ones at 6.
 */
export const TEXTS: Record<string, Sheet> = {
  // Larger than they come into the film.
  titles: { ...overFilms(ids(presets), STANDING, title(W, H, 6)), size: 1.8 },
  'upright-titles': { ...overFilms(ids(presets), STANDING, title(H, W, 1), true), size: 1 },
  badges: overFilms(ids(badges), [1.2, SECONDS + 1.2], (id) => ({ ...badge(id), ...placed({ scale: 2 }) })),
  'upright-badges': overFilms(ids(badges), [1.2, SECONDS + 1.2], badge, true),
  shapes: overFilms(ids(Shapes.LIST), [0, SECONDS], figure),
  'upright-shapes': overFilms(ids(Shapes.LIST), [0, SECONDS], figure, true),
  frames: overFilms(ids(Frames.LIST), HALF_AND_WHOLE, frame),
  'upright-frames': overFilms(ids(Frames.LIST), HALF_AND_WHOLE, frame, true),
  censors: {
    looks: ['pixel', 'blur', 'black'].flatMap((family) => [`${family}-rect`, `${family}-circle`]),
    moments: [1, 10, 40, 70, 100],
    // The moments of this sheet are strengths and not seconds; the film itself stands at 0 in each
    // picture.
    draw(g, shape, strength) {
      // `pixels` falls as the strength grows: 43.6 at 1, 28 at 40 and 4 at 100. `bw` is on in just
      // one of the five moments, the one at 70, so its neighbours show the same censor without it.
      const censor = { shape, blur: strength, pixels: 44 - 0.4 * strength, bw: strength === 70 };
      const field = { ...clip(''), type: 'censor' as const, censor, ...placed({ rotation: 10, y: 150 }) };
      // The field has to come before the film in the list to lie over it.
      drawFilm(g, 0, [field, clip('night')]);
    },
  },
  reveals: overFilms(Object.keys(REVEAL_ICO), ENTRANCE, reveal),
  'upright-reveals': overFilms(Object.keys(REVEAL_ICO), ENTRANCE, reveal, true),
  lights: overFilms(Object.keys(LIGHT_ICO), [0, 0.3, 0.6, 1.2, SECONDS + 0.5, SECONDS + 1.2], (type) =>
    text({ light: { type, color: '#ff7a00' } }),
  ),
  'text-backgrounds': overFilms(Object.keys(TextClips.BG_SHAPE_ICO), [0, SECONDS], (bgShape) =>
    text({ bgShape, bg: '#c2185b', stroke: '', extrude: 0, lineHeight: 1.3 }),
  ),
};
