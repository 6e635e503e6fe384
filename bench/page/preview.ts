// Runs in the editor's page: draws test projects as fast as they go.
import { S } from '../../editor/model/s';
import type { Clip } from '../../editor/model/types';
import { Preview } from '../../editor/preview/preview';
import type { FrameProvider } from '../../editor/preview/types';

const SECONDS = 3;
const LENGTH = 1000;

async function players(address: string, count: number): Promise<HTMLVideoElement[]> {
  const films = Array.from({ length: count }, () => document.createElement('video'));
  await Promise.all(
    films.map((film) => {
      Object.assign(film, { src: address, muted: true, loop: true });
      return film.play();
    }),
  );
  return films;
}

/** Frames per second that reach the screen, and that drawing alone would allow. */
async function count(draw: (time: number) => void): Promise<{ shown: number; drawn: number }> {
  let frames = 0;
  let work = 0;
  const nextFrame = () => new Promise<number>((done) => requestAnimationFrame(done));
  const started = await nextFrame();
  let now = started;
  while (now - started < SECONDS * 1000) {
    const before = performance.now();
    draw((now - started) / 1000);
    // Drawing is only noted down until somebody wants to see a pixel.
    Preview.ctx.getImageData(0, 0, 1, 1);
    work += performance.now() - before;
    frames++;
    now = await nextFrame();
  }
  return { shown: (frames * 1000) / (now - started), drawn: (frames * 1000) / work };
}

const layer = (changes: Partial<Clip> = {}): Clip => ({
  ...S.makeClip({ id: 'film', type: 'video' }, 0, LENGTH),
  ...changes,
});

const smaller = (clip: Clip, scale: number): Clip => ({ ...clip, transform: { ...clip.transform, scale } });

const mask = { ...layer().mask, type: 'circle' };

const PROJECTS: Record<string, Clip[][]> = {
  one: [[layer()]],
  three: [[smaller(layer({ mask }), 0.9)], [layer({ blend: 'screen' })], [layer()]],
};

export async function run(address: string) {
  const canvas = Object.assign(document.createElement('canvas'), { width: 1920, height: 1080 });
  canvas.style.cssText = 'position: fixed; inset: 0; width: 100vw; z-index: 1000';
  document.body.append(canvas);
  Preview.canvas = canvas;
  Preview.ctx = canvas.getContext('2d', { alpha: false })!;
  const films = await players(address, 3);
  const results: Record<string, { shown: number; drawn: number }> = {
    bare: await count(() => Preview.ctx.drawImage(films[0], 0, 0)),
  };
  S.newProject();
  for (const [name, rows] of Object.entries(PROJECTS)) {
    S.project.tracks = rows.map((clips) => ({ ...S.makeTrack('video', ''), clips }));
    const clips = rows.flat();
    const provider: FrameProvider = {
      mediaFor: () => ({ id: 'film', type: 'video', width: 1920, height: 1080 }),
      getFrame: (clip) => films[clips.indexOf(clip)],
    };
    for (const fast of [false, true]) {
      Preview.fast = fast;
      results[`${name}${fast ? ' fast' : ''}`] = await count((time) => Preview.renderFrame(time, provider));
    }
  }
  canvas.remove();
  return results;
}
