// Sheets of what a clip can have: transitions, animations, effects, masks.
import type { Clip } from '../../../editor/model/types';
import { S } from '../../../editor/model/s';
import { ANIM_TYPES } from '../../../editor/preview/animations/lists';
import { Effects } from '../../../editor/preview/effects/effects';
import { Preview } from '../../../editor/preview/preview';
import { LOOKS } from '../../../editor/preview/transitions/frame';
import type { Ctx } from '../../../editor/preview/types';
import { PICTURES } from '../pictures';
import { clip, drawFilm, H, ids, onClip, placed, provider, SECONDS, W, type Sheet } from './film';

/** What the brush of a mask has painted: a wave. */
const strokes = Array.from({ length: 30 }, (_, i) => ({
  x: 0.1 + i * 0.027,
  y: 0.5 + 0.3 * Math.sin(i / 4),
  r: 0.08,
  down: i === 0,
}));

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
  // Calls the transition's drawing directly instead of rendering a project, so `p` sets its
  // progress exactly.
  draw(g, look, p) {
    // The second clip starts where the first one ends, and both get the same `change`.
    const [a, b] = [clip('day'), clip('night', SECONDS)].map((clip) => ({ ...clip, ...change }));
    // The canvas has the pixels of the sheet, while clips and `below` are drawn in project pixels.
    // The scale has to be set before either of them.
    g.scale(g.canvas.width / width, g.canvas.height / height);
    below?.(g);
    const track = S.makeTrack('video', '');
    // The time runs on from the cut with the progress: p = 0.25 is drawn at second 4.25.
    Preview._drawTransition(g, a, b, track, SECONDS + p, p, look, provider, width, height);
  },
});

/**
 * Most looks come from the editor's own lists, so a new transition, animation or effect gets its
 * pictures without a change here. Moments mean progress for transitions, seconds for animations
 * and motion, and strength for vignettes and masks. `blended` puts an enlarged picture below, to
 * give the blend mode something to mix with.
 */
export const CLIPS: Record<string, Sheet> = {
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
  vignettes: {
    looks: ['dark', 'strong', 'light', 'frame'],
    moments: [0.3, 0.6, 1],
    // The time stays at 0; the moment is used as the strength.
    draw: (g, type, strength) => drawFilm(g, 0, [{ ...clip('day'), vignette: { type, strength } }]),
  },
  masks: {
    looks: ['rect', 'circle', 'star', 'linear', 'brush'].flatMap((type) => [type, `${type} inverted`]),
    moments: [0, 0.02, 0.05, 0.2, 0.5],
    draw(g, look, feather) {
      // "star inverted" gives the type "star" and a second word, while plain "star" leaves
      // `invert` undefined and so false. Types must therefore be single words.
      const [type, invert] = look.split(' ');
      // The default mask fills in what isn't set here, such as its size. The rotation of 15
      // degrees shows whether the shape turns.
      const mask = { ...clip('day').mask, type: type, invert: !!invert, feather, rotation: 15, strokes };
      // The night below shows through wherever the mask takes the day away.
      drawFilm(g, 0, [{ ...clip('day'), mask }, clip('night')]);
    },
  },
};
