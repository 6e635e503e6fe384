// Contact sheets: every look that a clip or a transition can have, at several moments, drawn by the compositor itself.
import { Bg } from '../../editor/image/backgrounds/bg';
import { ColorGrade } from '../../editor/image/grading/color-grade';
import { bake } from '../../editor/image/grading/cube-file';
import { Chroma } from '../../editor/image/keying/chroma';
import { S } from '../../editor/model/s';
import type { Clip } from '../../editor/model/types';
import { ANIM_TYPES } from '../../editor/preview/animations/lists';
import { Effects } from '../../editor/preview/effects/effects';
import { LOOKS } from '../../editor/preview/transitions/frame';
import { Preview } from '../../editor/preview/preview';
import type { Ctx, FrameProvider } from '../../editor/preview/types';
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

const teal = ([r, g, b]: [number, number, number]): [number, number, number] => {
  const light = 0.3 * r + 0.6 * g + 0.1 * b - 0.4;
  return [r + 0.4 * light, g, b - 0.4 * light];
};
const TEAL = { ...bake(teal, 33), id: 'teal' };

/** The first one covers the others. */
function drawFilm(g: Ctx, time: number, clips: Clip[]): void {
  S.newProject();
  S.project.luts = [TEAL];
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

/** Skin, sky and night side by side. */
function drawGraded(g: Ctx, change: (grade: Clip['grade']) => Partial<Clip['grade']>): void {
  const clips = ['screen', 'day', 'night'].map((picture, i) => {
    const part = clip(picture);
    Object.assign(part.grade, change(part.grade));
    return {
      ...part,
      ...placed({ x: (i - 1) * 640 }),
      mask: { ...part.mask, type: 'rect', w: 1 / 3, h: 1, feather: 0 },
    };
  });
  drawFilm(g, 0, clips);
}

const curve = (...levels: number[]) => levels.map((y, i) => ({ x: i / (levels.length - 1), y }));

const GRADES: Record<string, (strength: number) => Partial<Clip['grade']>> = {
  temperature: (temp) => ({ enabled: true, temp }),
  tint: (tint) => ({ enabled: true, tint }),
  contrast: (k) => ({ enabled: true, curves: { rgb: curve(0, 0.25 - 0.15 * k, 0.5, 0.75 + 0.15 * k, 1) } }),
  'faded film': (k) => ({
    enabled: true,
    curves: { rgb: curve(0.1 + 0.1 * k, 0.5, 0.9), b: curve(0.1, 0.5, 0.9) },
  }),
  'teal and orange': (k) => ({ lutId: TEAL.id, lutMix: (k + 1) / 2 }),
};

const backgrounds = (width: number, height: number): Sheet => ({
  looks: ids(Bg.PRESETS),
  moments: [0],
  frame: [width, height],
  draw(g, look) {
    g.scale(g.canvas.width / width, g.canvas.height / height);
    Bg.draw(g, { bg: Bg.PRESETS.find(({ id }) => id === look)!.spec }, width, height);
  },
});

const ids = (rows: readonly { id: string }[]): string[] => rows.map(({ id }) => id);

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
  keying: {
    looks: ['bright', 'dark', 'day', 'night'],
    moments: [0, 0.1, 0.2, 0.3, 0.4],
    size: 3,
    draw(g, ground, similarity) {
      // 0 is what one click on "tune" makes of it.
      const tuned = Chroma.autoTune(clip('screen'), true, PICTURES.get('screen')!);
      const chroma = { ...clip('').chroma, ...tuned, ...(similarity && { similarity }), enabled: true };
      const below = PICTURES.has(ground)
        ? clip(ground)
        : {
            ...clip(''),
            type: 'bg' as const,
            bg: { kind: 'solid' as const, c1: ground === 'dark' ? '#101014' : '#f4f4f0' },
          };
      drawFilm(g, 0, [{ ...clip('screen'), chroma }, below]);
    },
  },
  grading: {
    looks: Object.keys(GRADES),
    moments: [-1, -0.5, 0, 0.5, 1],
    size: 2,
    draw: (g, look, strength) => drawGraded(g, () => GRADES[look]!(strength)),
  },
  backgrounds: backgrounds(W, H),
  uprightBackgrounds: backgrounds(H, W),
  masks: {
    looks: ['rect', 'circle', 'star', 'linear', 'brush'].flatMap((type) => [type, `${type} inverted`]),
    moments: [0, 0.02, 0.05, 0.2, 0.5],
    draw(g, look, feather) {
      const [type, invert] = look.split(' ');
      const mask = { ...clip('day').mask, type: type!, invert: !!invert, feather, rotation: 15, strokes };
      drawFilm(g, 0, [{ ...clip('day'), mask }, clip('night')]);
    },
  },
  censors: {
    looks: ['pixel', 'blur', 'black'].flatMap((family) => [`${family}-rect`, `${family}-circle`]),
    moments: [1, 10, 40, 70, 100],
    draw(g, shape, strength) {
      const censor = { shape, blur: strength, pixels: 44 - 0.4 * strength, bw: strength === 70 };
      const field = { ...clip(''), type: 'censor' as const, censor, ...placed({ rotation: 10, y: 150 }) };
      drawFilm(g, 0, [field, clip('night')]);
    },
  },
};

const GAP = 6;
const LABEL = 22;
/** Each picture is drawn with more pixels than it has on the sheet, as screens show it. */
const SHARPNESS = 2;

function drawSheet({ looks, moments, frame = [W, H], draw, size = 1 }: Sheet, usualWidth: number): string {
  const width = usualWidth * size;
  const height = Math.round((width * frame[1]) / frame[0]);
  const pixels = { width: width * SHARPNESS, height: height * SHARPNESS };
  const cell = Object.assign(document.createElement('canvas'), pixels).getContext('2d')!;
  const sheet = document.createElement('canvas');
  sheet.width = GAP + moments.length * (width + GAP);
  sheet.height = looks.length * (height + LABEL + GAP);
  const g = sheet.getContext('2d')!;
  g.fillStyle = '#1c1c22';
  g.fillRect(0, 0, sheet.width, sheet.height);
  g.imageSmoothingQuality = 'high';
  g.font = '14px sans-serif';
  g.fillStyle = '#fff';
  looks.forEach((look, row) => {
    moments.forEach((moment, column) => {
      const x = GAP + column * (width + GAP);
      const y = row * (height + LABEL + GAP) + LABEL;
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
export function run(kind: string | undefined, wishes: string[], width: number): Record<string, string> {
  for (const { init } of [Bg, Chroma, ColorGrade]) init();
  const kinds = Object.entries(SHEETS).filter(([name]) => !kind || name === kind);
  if (kinds.length === 0) throw new Error(`There are ${Object.keys(SHEETS).join(', ')}.`);
  return Object.fromEntries(
    kinds.map(([name, sheet]) => {
      const looks = wishes.length > 0 ? sheet.looks.filter((look) => wishes.includes(look)) : sheet.looks;
      return [`${name}.png`, drawSheet({ ...sheet, looks }, width)];
    }),
  );
}
