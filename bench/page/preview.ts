// Runs in the editor's page: draws test projects as fast as they go.
import { S } from '../../editor/model/s';
import type { Clip } from '../../editor/model/types';
import { Preview } from '../../editor/preview/preview';
import type { FrameProvider } from '../../editor/preview/types';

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

let films: HTMLVideoElement[];

const provider: FrameProvider = {
  mediaFor: () => ({ id: 'film', type: 'video', width: 1920, height: 1080 }),
  getFrame: (clip) => films[S.project.tracks.findIndex(({ clips }) => clips[0].id === clip.id)],
};

/** Gives the names of the projects. */
export async function prepare(address: string): Promise<string[]> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 1920, height: 1080 });
  canvas.style.cssText = 'position: fixed; inset: 0; width: 100vw; z-index: 1000';
  document.body.append(canvas);
  Preview.canvas = canvas;
  Preview.ctx = canvas.getContext('2d', { alpha: false })!;
  films = await players(address, 3);
  return Object.keys(PROJECTS);
}

function open(project: string): void {
  S.newProject();
  S.project.tracks = PROJECTS[project].map((clip) => ({ ...S.makeTrack('video', ''), clips: [clip] }));
}

/** Gives the seconds that the frames took; without a project one film is drawn straight onto the surface. */
export async function play(frames: number, project?: string, fast = false): Promise<number> {
  if (project) open(project);
  Preview.fast = fast;
  const nextFrame = () => new Promise<number>((done) => requestAnimationFrame(done));
  const started = await nextFrame();
  let now = started;
  for (let i = 0; i < frames; i++) {
    if (project) Preview.renderFrame((now - started) / 1000, provider);
    else Preview.ctx.drawImage(films[0], 0, 0);
    now = await nextFrame();
  }
  return (now - started) / 1000;
}
