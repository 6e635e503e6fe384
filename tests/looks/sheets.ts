// Contact sheets: every look that a clip or a transition can have, at several moments, drawn by the compositor itself.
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
  /** Seconds, or the progress of a transition; a column each. */
  moments: number[];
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

const clip = (picture: string, start = 0): Clip => S.makeClip({ id: picture, type: 'image' }, start, SECONDS);

/** A clip with each look in turn, over another picture. */
const onClip = (
  looks: readonly string[],
  moments: number[],
  change: (look: string) => Partial<Clip>,
): Sheet => ({
  looks,
  moments,
  draw(g, look, time) {
    S.newProject();
    S.project.tracks = [{ ...clip('day'), ...change(look) }, clip('night')].map((clip) => ({
      ...S.makeTrack('video', ''),
      clips: [clip],
    }));
    Preview.renderFrame(time, provider, g);
  },
});

const ids = (rows: readonly { id: string }[]): string[] => rows.map(({ id }) => id);

const SHEETS: Record<string, Sheet> = {
  transitions: {
    looks: [...LOOKS.keys()],
    moments: [0, 0.1, 0.25, 0.4, 0.5, 0.6, 0.75, 0.9, 0.99],
    draw(g, look, p) {
      const [a, b] = [clip('day'), clip('night', SECONDS)];
      g.scale(g.canvas.width / W, g.canvas.height / H);
      Preview._drawTransition(g, a, b, S.makeTrack('video', ''), SECONDS + p, p, look, provider, W, H);
    },
  },
  animations: onClip(ANIM_TYPES, [0, 0.1, 0.25, 0.4, 0.5, 0.75, 0.9, 1], (type) => ({
    animIn: { type, duration: 1, ease: 'auto', amount: 1 },
  })),
  motion: onClip(ids(Effects.motion), [0, 0.1, 0.25, 0.5, 0.75, 1, 1.5, 2, 3], (type) => ({
    fx: { type, intensity: 0.5 },
  })),
  overlays: {
    ...onClip(ids(Effects.overlays), [0.5, 0.7, 2], (type) => ({ overlayFx: { type, intensity: 1 } })),
    size: 3,
  },
  filters: onClip(ids(Effects.presets), [0], (preset) => ({
    effects: { ...clip('day').effects, preset },
  })),
  blends: onClip(ids(Effects.blends), [0], (blend) => ({ blend })),
};

const GAP = 6;
const LABEL = 22;
/** Each picture is drawn with more pixels than it has on the sheet, as screens show it. */
const SHARPNESS = 2;

function drawSheet({ looks, moments, draw, size = 1 }: Sheet, usualWidth: number): string {
  const width = usualWidth * size;
  const height = Math.round((width * H) / W);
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
  const kinds = Object.entries(SHEETS).filter(([name]) => !kind || name === kind);
  if (kinds.length === 0) throw new Error(`There are ${Object.keys(SHEETS).join(', ')}.`);
  return Object.fromEntries(
    kinds.map(([name, sheet]) => {
      const looks = wishes.length > 0 ? sheet.looks.filter((look) => wishes.includes(look)) : sheet.looks;
      return [`${name}.png`, drawSheet({ ...sheet, looks }, width)];
    }),
  );
}
