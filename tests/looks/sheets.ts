// Contact sheets: every look that a clip or a transition can have, at several moments, drawn by the compositor itself.
import { Bg } from '../../editor/image/backgrounds/bg';
import { S } from '../../editor/model/s';
import type { Clip } from '../../editor/model/types';
import { badgePreset } from '../../editor/library/stickers/insert';
import { ANIM_TYPES } from '../../editor/preview/animations/lists';
import { Effects } from '../../editor/preview/effects/effects';
import { LOOKS } from '../../editor/preview/transitions/frame';
import { Preview } from '../../editor/preview/preview';
import type { Ctx, FrameProvider } from '../../editor/preview/types';
import { loadBundledFonts } from '../../editor/text/fonts/bundled';
import { fittingScale } from '../../editor/text/presets/fit';
import { badges } from '../../editor/text/presets/badges';
import { _pairLayout, _pairPart } from '../../editor/text/presets/pair-layout';
import { _presetById, presets } from '../../editor/text/presets/presets';
import { makeTextData } from '../../editor/text/record';
import { TextClips } from '../../editor/text/text-clips';
import type { TextPreset } from '../../editor/text/types';
import { Frames } from '../../editor/text/frames/frames';
import { Shapes } from '../../editor/text/shapes/shapes';
import { PICTURES } from './pictures';

interface Sheet {
  looks: readonly string[];
  /** Seconds, the progress of a transition or the strength of a mask; a column each. */
  moments: number[];
  /** Of the frame in project pixels, instead of 1920 × 1080. */
  frame?: [width: number, height: number];
  /** Of each picture, against those of other sheets: fine looks need more room. */
  size?: number;
  draw(g: Ctx, look: string, moment: number): void;
}

const W = 1920;
const H = 1080;
const SECONDS = 4;

const provider: FrameProvider = {
  mediaFor: ({ mediaId }) => ({ id: mediaId!, type: 'image', width: W, height: H }),
  getFrame: ({ mediaId }) => PICTURES.get(mediaId!)!,
};

const placed = (changes: Partial<Clip['transform']>): Pick<Clip, 'transform'> => ({
  transform: { ...clip('').transform, ...changes },
});

/** What the brush of a mask has painted: a wave. */
const strokes = Array.from({ length: 30 }, (_, i) => ({
  x: 0.1 + i * 0.027,
  y: 0.5 + 0.3 * Math.sin(i / 4),
  r: 0.08,
  down: i === 0,
}));

const clip = (picture: string, start = 0): Clip => S.makeClip({ id: picture, type: 'image' }, start, SECONDS);

/** The first one covers the others. */
function drawFilm(g: Ctx, time: number, clips: Clip[]): void {
  S.newProject();
  S.project.tracks = clips.map((clip) => ({ ...S.makeTrack('video', ''), clips: [clip] }));
  Preview.renderFrame(time, provider, g);
}

/** A clip with each look in turn, over another picture. */
const onClip = (
  looks: readonly string[],
  moments: number[],
  change: (look: string) => Partial<Clip>,
): Sheet => ({
  looks,
  moments,
  draw: (g, look, time) => drawFilm(g, time, [{ ...clip('day'), ...change(look) }, clip('night')]),
});

/** Each transition between two clips that fill the frame, over what `below` draws. */
const transitions = (
  moments: number[],
  change: Partial<Clip> = {},
  [width, height]: [number, number] = [W, H],
  below?: (g: Ctx) => void,
): Sheet => ({
  looks: [...LOOKS.keys()],
  moments,
  frame: [width, height],
  draw(g, look, p) {
    const [a, b] = [clip('day'), clip('night', SECONDS)].map((clip) => ({ ...clip, ...change }));
    g.scale(g.canvas.width / width, g.canvas.height / height);
    below?.(g);
    const track = S.makeTrack('video', '');
    Preview._drawTransition(g, a, b, track, SECONDS + p, p, look, provider, width, height);
  },
});

const ids = (rows: readonly { id: string }[]): string[] => rows.map(({ id }) => id);

/**
 * New elements with each look over a bright film and, from the fourth second on, over a dark one; the first one covers
 * the others. `upright` is the frame of a phone.
 */
const overFilms = (
  looks: readonly string[],
  moments: number[],
  element: (look: string) => Partial<Clip> | Partial<Clip>[],
  upright = false,
): Sheet => ({
  looks,
  moments,
  ...(upright && { frame: [H, W], size: 0.6 }),
  draw(g, look, time) {
    S.newProject();
    S.project.ratio = upright ? '9:16' : '16:9';
    const films = [clip('day'), clip('night', SECONDS)].map((film) =>
      upright ? { ...film, ...placed({ scale: (W / H) ** 2 }) } : film,
    );
    const elements = [element(look)]
      .flat()
      .map((element) => films.map(({ start }) => ({ ...clip(look, start), ...element })));
    S.project.tracks = [...elements, films].map((clips) => ({ ...S.makeTrack('video', ''), clips }));
    Preview.renderFrame(time, provider, g);
  },
});

/** What a preset puts into the film, at the `largest` scale if the frame has room for it. */
const title =
  (width: number, height: number, largest: number) =>
  (id: string): Partial<Clip>[] => {
    const preset = _presetById(id)!;
    const texts = preset.parts ? [_pairPart(preset, 0), _pairPart(preset, 1)] : [makeTextData(preset)];
    const scale = fittingScale(texts, width, largest);
    if (preset.parts) {
      const { yT, yS } = _pairLayout(texts[0]!, texts[1]!, height);
      [texts[0]!.y, texts[1]!.y] = [yT * scale, yS * scale];
    }
    return texts.map((text) => ({ type: 'text', text, ...placed({ scale }) }));
  };

/** Once their letters have come in. */
const STANDING = [2, SECONDS + 2];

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

const backgrounds = (width: number, height: number): Sheet => ({
  looks: ids(Bg.PRESETS),
  moments: [0],
  frame: [width, height],
  draw(g, look) {
    g.scale(g.canvas.width / width, g.canvas.height / height);
    Bg.draw(g, { bg: Bg.PRESETS.find(({ id }) => id === look)!.spec }, width, height);
  },
});

const figure = (kind: string): Partial<Clip> => ({
  type: 'shape',
  shape: { ...Shapes.defaults(kind), stroke: '#ffffff', strokeW: 12 },
  ...placed({ scale: 0.7 }),
});

/** Seconds after the start of each film; frames draw themselves in 0.6 s. */
const HALF_AND_WHOLE = [0.12, 1, SECONDS + 0.12, SECONDS + 1];

const frame = (style: string): Partial<Clip> => ({
  type: 'shape',
  shape: { ...Frames.defaults(style), draw: 0.6 },
  ...placed({ scale: Frames.startScale(style) }),
});

const badge = (id: string): Partial<Clip> => ({
  type: 'text',
  text: makeTextData(badgePreset(badges.find((one) => one.id === id)!)),
});

const SHEETS: Record<string, Sheet> = {
  transitions: transitions([0, 0.1, 0.25, 0.4, 0.5, 0.6, 0.75, 0.9, 0.99]),
  upright: {
    ...transitions([0.1, 0.25, 0.4, 0.5, 0.6, 0.75, 0.9], placed({ scale: (W / H) ** 2 }), [H, W]),
    size: 0.6,
  },
  blended: transitions([0, 0.25, 0.45, 0.55, 0.75, 0.99], { blend: 'screen' }, [W, H], (g) =>
    g.drawImage(PICTURES.get('day')!, -W / 2, -H / 2, 2 * W, 2 * H),
  ),
  animations: onClip(ANIM_TYPES, [0, 0.1, 0.25, 0.4, 0.5, 0.75, 0.9, 1], (type) => ({
    animIn: { type, duration: 1, ease: 'auto', amount: 1 },
  })),
  motion: onClip(ids(Effects.motion), [0, 0.1, 0.25, 0.5, 0.75, 1, 1.5, 2, 3], (type) => ({
    fx: { type, intensity: 0.5 },
  })),
  overlays: {
    ...onClip(ids(Effects.overlays), [0.5, 0.7, 2], (type) => ({
      mediaId: 'night',
      overlayFx: { type, intensity: 1 },
    })),
    size: 3,
  },
  filters: onClip(ids(Effects.presets), [0], (preset) => ({
    effects: { ...clip('day').effects, preset },
  })),
  blends: onClip(ids(Effects.blends), [0], (blend) => ({ blend })),
  masks: {
    looks: ['rect', 'circle', 'star', 'linear', 'brush'].flatMap((type) => [type, `${type} inverted`]),
    moments: [0, 0.02, 0.05, 0.2, 0.5],
    draw(g, look, feather) {
      const [type, invert] = look.split(' ');
      const mask = { ...clip('day').mask, type: type!, invert: !!invert, feather, rotation: 15, strokes };
      drawFilm(g, 0, [{ ...clip('day'), mask }, clip('night')]);
    },
  },
  backgrounds: backgrounds(W, H),
  'upright-backgrounds': backgrounds(H, W),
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
    draw(g, shape, strength) {
      const censor = { shape, blur: strength, pixels: 44 - 0.4 * strength, bw: strength === 70 };
      const field = { ...clip(''), type: 'censor' as const, censor, ...placed({ rotation: 10, y: 150 }) };
      drawFilm(g, 0, [field, clip('night')]);
    },
  },
  reveals: overFilms(TextClips.REVEALS, ENTRANCE, reveal),
  revealsUpright: overFilms(TextClips.REVEALS, ENTRANCE, reveal, true),
  lights: overFilms(TextClips.LIGHTS, [0, 0.3, 0.6, 1.2, SECONDS + 0.5, SECONDS + 1.2], (type) =>
    text({ light: { type, color: '#ff7a00' } }),
  ),
  textBackgrounds: overFilms(Object.keys(TextClips.BG_SHAPE_ICO), [0, SECONDS], (bgShape) =>
    text({ bgShape, bg: '#c2185b', stroke: '', extrude: 0, lineHeight: 1.3 }),
  ),
};

const GAP = 6;
const LABEL = 22;
/** Looks with few moments stand side by side up to here. */
const SHEET_WIDTH = 1600;
/** Each picture is drawn with more pixels than it has on the sheet, as screens show it. */
const SHARPNESS = 2;

function drawSheet({ looks, moments, frame = [W, H], draw, size = 1 }: Sheet, usualWidth: number): string {
  const width = usualWidth * size;
  const height = Math.round((width * frame[1]) / frame[0]);
  const pixels = { width: width * SHARPNESS, height: height * SHARPNESS };
  const cell = Object.assign(document.createElement('canvas'), pixels).getContext('2d')!;
  const sheet = document.createElement('canvas');
  const group = moments.length * (width + GAP);
  const across = Math.max(1, Math.min(looks.length, Math.floor(SHEET_WIDTH / group)));
  sheet.width = GAP + across * group;
  sheet.height = Math.ceil(looks.length / across) * (height + LABEL + GAP);
  const g = sheet.getContext('2d')!;
  g.fillStyle = '#1c1c22';
  g.fillRect(0, 0, sheet.width, sheet.height);
  g.imageSmoothingQuality = 'high';
  g.font = '14px sans-serif';
  g.fillStyle = '#fff';
  looks.forEach((look, n) => {
    moments.forEach((moment, column) => {
      const x = GAP + (n % across) * group + column * (width + GAP);
      const y = Math.floor(n / across) * (height + LABEL + GAP) + LABEL;
      g.fillText(column === 0 ? `${look}  ${moment}` : String(moment), x, y - 6);
      cell.reset();
      cell.fillRect(0, 0, pixels.width, pixels.height);
      draw(cell, look, moment);
      g.drawImage(cell.canvas, x, y, width, height);
    });
  });
  return sheet.toDataURL();
}

/** The pictures' data addresses by their file names, a picture for each kind of look; only the looks in `wishes`, if any are given. */
export async function run(
  kind: string | undefined,
  wishes: string[],
  width: number,
): Promise<Record<string, string>> {
  Shapes.init();
  TextClips.init();
  const kinds = Object.entries(SHEETS).filter(([name]) => !kind || name === kind);
  if (kinds.length === 0) throw new Error(`There are ${Object.keys(SHEETS).join(', ')}.`);
  await loadBundledFonts();
  return Object.fromEntries(
    kinds.map(([name, sheet]) => {
      const looks = wishes.length > 0 ? sheet.looks.filter((look) => wishes.includes(look)) : sheet.looks;
      return [`${name}.png`, drawSheet({ ...sheet, looks }, width)];
    }),
  );
}
