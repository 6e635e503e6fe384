import { expect, test } from 'vitest';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Preview } from '../preview';
import type { FrameProvider } from '../types';

/** Red on the left, blue on the right, and a green square where the censor lies. */
function scene(): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width: 1920, height: 1080 });
  const g = canvas.getContext('2d')!;
  for (const [color, x, y, w, h] of [
    ['#f00', 0, 0, 960, 1080],
    ['#00f', 960, 0, 960, 1080],
    ['#0f0', 1300, 700, 120, 120],
  ] as const) {
    g.fillStyle = color;
    g.fillRect(x, y, w, h);
  }
  return canvas;
}

const provider: FrameProvider = {
  mediaFor: () => ({ id: 'scene', type: 'image', width: 1920, height: 1080 }),
  getFrame: scene,
};

function censor(changes: Partial<Clip>): Clip {
  const clip = { ...S.makeClip(null, 0, 9), type: 'censor' as const, ...changes };
  clip.transform = { ...clip.transform, x: 400, y: 220, rotation: 20 };
  return clip;
}

/** What is shown over the blue side, at the middle of the censor. */
function hidden(top: Clip): number[] {
  S.newProject();
  const picture = S.makeClip({ id: 'scene', type: 'image' }, 0, 9);
  S.project.tracks = [top, picture].map((clip) => ({ ...S.makeTrack('video', ''), clips: [clip] }));
  const g = Object.assign(document.createElement('canvas'), { width: 960, height: 540 }).getContext('2d')!;
  Preview.renderFrame(1, provider, g);
  return [...g.getImageData(680, 380, 1, 1).data];
}

const compound = (child: Clip, transform: Partial<Clip['transform']>): Clip => {
  const clip = { ...S.makeClip(null, 0, 9), type: 'compound' as const, children: [child] };
  Object.assign(clip.transform, transform);
  return clip;
};

test('a censor clip hides what lies below it, blended or alone in a compound clip too', () => {
  const shapes = ['blur-rect', 'pixel-rect'];
  for (const shape of shapes) {
    const field = { censor: { shape, pixels: 1, blur: 100 } };
    const plain = hidden(censor(field));
    // Mostly blue, with some of the green mixed in, and none of the far red.
    expect(plain[0]).toBeLessThan(3);
    expect(plain[1]).toBeGreaterThan(20);
    expect(plain[1]).toBeLessThan(160);
    expect(hidden(censor({ ...field, blend: 'multiply' }))).toEqual(plain);
    // The second one lies in the same place, by the compound's own shift.
    const shifted = censor(field);
    shifted.transform.x -= 300;
    for (const clip of [compound(censor(field), {}), compound(shifted, { x: 300 })]) {
      const inside = hidden(clip);
      const difference = Math.max(...inside.map((value, i) => Math.abs(value - plain[i])));
      expect(difference, `${shape} ${inside} ${plain}`).toBeLessThan(16);
    }
  }
});
