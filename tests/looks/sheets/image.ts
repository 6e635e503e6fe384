// Sheets of keyed edges, graded colours and backgrounds.
import { Bg } from '../../../editor/image/backgrounds/bg';
import { draw } from '../../../editor/image/backgrounds/draw';
import { bake } from '../../../editor/image/grading/cube-file';
import { Chroma } from '../../../editor/image/keying/chroma';
import type { Clip } from '../../../editor/model/types';
import type { Ctx } from '../../../editor/preview/types';
import { PICTURES } from '../pictures';
import { clip, drawFilm, H, ids, placed, W, type Sheet } from './film';

/**
 * Warms what is lighter than 0.4 and cools what is darker, leaving green alone. White has a
 * `light` of 0.6 and becomes (1.24, 1, 0.76), black has -0.4 and becomes (-0.16, 0, 0.16), so
 * results can leave the range from 0 to 1.
 */
const teal = ([r, g, b]: [number, number, number]): [number, number, number] => {
  const light = 0.3 * r + 0.6 * g + 0.1 * b - 0.4;
  return [r + 0.4 * light, g, b - 0.4 * light];
};
const TEAL = { ...bake(teal, 33), id: 'teal' };

/** Skin, sky and night side by side. */
function drawGraded(g: Ctx, change: (grade: Clip['grade']) => Partial<Clip['grade']>): void {
  // Each picture is cut to a third of its width, 640 pixels, and moved by -640, 0 or 640, so that
  // the three strips meet without covering each other.
  const clips = ['screen', 'day', 'night'].map((picture, i) => {
    const part = clip(picture);
    Object.assign(part.grade, change(part.grade));
    return {
      ...part,
      ...placed({ x: (i - 1) * 640 }),
      mask: { ...part.mask, type: 'rect', w: 1 / 3, h: 1, feather: 0 },
    };
  });
  // The table has to be handed over each time, as `drawFilm` starts from a new project; the grade
  // finds it by its id.
  drawFilm(g, 0, clips, { luts: [TEAL] });
}

/**
 * Spreads the levels evenly over x: three of them stand at 0, 0.5 and 1. It needs at least two.
 */
const curve = (...levels: number[]) => levels.map((y, i) => ({ x: i / (levels.length - 1), y }));

/**
 * Strengths run from -1 to 1. The mix of a colour table can't be negative, so there they are
 * mapped to 0 to 1, with 0 giving half.
 */
const GRADES: Record<string, (strength: number) => Partial<Clip['grade']>> = {
  temperature: (temp) => ({ enabled: true, temp }),
  tint: (tint) => ({ enabled: true, tint }),
  // At 1 the quarter points move to 0.1 and 0.9, which steepens the middle; at -1 they move to 0.4
  // and 0.6, which flattens it.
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
    draw(g, { bg: Bg.PRESETS.find(({ id }) => id === look)!.spec }, width, height);
  },
});

export const IMAGE: Record<string, Sheet> = {
  keying: {
    looks: ['bright', 'dark', 'day', 'night'],
    moments: [0, 0.1, 0.2, 0.3, 0.4],
    size: 3,
    draw(g, ground, similarity) {
      // 0 is what one click on "tune" makes of it.
      const tuned = Chroma.autoTune(clip('screen'), true, PICTURES.get('screen')!);
      // A similarity of 0 adds nothing here and so keeps the tuned value; the other moments
      // replace it.
      const chroma = { ...clip('').chroma, ...tuned, ...(similarity && { similarity }), enabled: true };
      // The ground is either one of the pictures or a plain colour, to show the keyed edges
      // against both.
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
    draw: (g, look, strength) => drawGraded(g, () => GRADES[look](strength)),
  },
  backgrounds: backgrounds(W, H),
  'upright-backgrounds': backgrounds(H, W),
};
