// Runs in the editor's page: draws test projects as fast as they go.
import { S } from '../../editor/model/s';
import type { Clip } from '../../editor/model/types';
import { Preview } from '../../editor/preview/preview';
import type { FrameProvider } from '../../editor/preview/types';

const ROUNDS = 3;
const ROUND_MS = 1500;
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

/** Frames per second that reach the screen, in the round that the rest of the machine disturbed least. */
async function count(draw: (time: number) => void): Promise<number> {
  const nextFrame = () => new Promise<number>((done) => requestAnimationFrame(done));
  let best = 0;
  for (let round = 0; round < ROUNDS; round++) {
    const started = await nextFrame();
    let now = started;
    let frames = 0;
    for (; now - started < ROUND_MS; frames++) {
      draw((now - started) / 1000);
      now = await nextFrame();
    }
    best = Math.max(best, (frames * 1000) / (now - started));
  }
  return best;
}

const layer = (changes: Partial<Clip> = {}): Clip => ({
  ...S.makeClip({ id: 'film', type: 'video' }, 0, LENGTH),
  ...changes,
});

const smaller = (clip: Clip, scale: number): Clip => ({ ...clip, transform: { ...clip.transform, scale } });

const mask = { ...layer().mask, type: 'circle' };

/** The tracks from the top, each with its clip. */
const PROJECTS: Record<string, Clip[]> = {
  'One film': [layer()],
  'Three films, one masked, one blended': [
    smaller(layer({ mask }), 0.9),
    layer({ blend: 'screen' }),
    layer(),
  ],
};

function open(clips: Clip[]): void {
  S.newProject();
  S.project.tracks = clips.map((clip) => ({ ...S.makeTrack('video', ''), clips: [clip] }));
}

/** By name; "" is one film drawn straight onto the surface. */
export async function run(address: string): Promise<Record<string, number>> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 1920, height: 1080 });
  canvas.style.cssText = 'position: fixed; inset: 0; width: 100vw; z-index: 1000';
  document.body.append(canvas);
  Preview.canvas = canvas;
  Preview.ctx = canvas.getContext('2d', { alpha: false })!;
  const films = await players(address, 3);
  const provider: FrameProvider = {
    mediaFor: () => ({ id: 'film', type: 'video', width: 1920, height: 1080 }),
    getFrame: (clip) => films[S.project.tracks.findIndex(({ clips }) => clips[0].id === clip.id)],
  };
  const results = { '': await count(() => Preview.ctx.drawImage(films[0], 0, 0)) };
  for (const [name, clips] of Object.entries(PROJECTS)) {
    open(clips);
    for (const fast of [false, true]) {
      Preview.fast = fast;
      const fps = await count((time) => Preview.renderFrame(time, provider));
      Object.assign(results, { [fast ? `${name}, fast preview` : name]: fps });
    }
  }
  return results;
}
