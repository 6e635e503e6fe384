// Runs in the editor's page: draws test projects as fast as they go.
import { ColorGrade } from '../../editor/image/grading/color-grade';
import { bake } from '../../editor/image/grading/cube-file';
import { Chroma } from '../../editor/image/keying/chroma';
import { S } from '../../editor/model/s';
import type { Clip, MediaItem } from '../../editor/model/types';
import { Effects } from '../../editor/preview/effects/effects';
import { LOOKS } from '../../editor/preview/transitions/frame';
import { Preview } from '../../editor/preview/preview';
import type { FrameProvider } from '../../editor/preview/types';
import { TextClips } from '../../editor/text/text-clips';
import { KINDS as CHARTS } from '../../editor/widgets/charts/settings';
import { KINDS } from '../../editor/widgets/core/kinds';
import { makeTextData } from '../../editor/widgets/core/record';
import { Widgets } from '../../editor/widgets/widgets';

const LENGTH = 1000;

/**
 * Resolves when every film has begun to play, because `play()` settles only then. Muted films may
 * start without a click, and looping keeps them going however long the scenes are drawn.
 */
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

/**
 * The changes are laid over the clip one level deep: a nested object such as `effects` or `chroma`
 * is replaced as a whole. Callers who want to keep its other fields spread those of a fresh
 * `layer()` first.
 */
const layer = (changes: Partial<Clip> = {}): Clip => ({
  ...S.makeClip({ id: 'film', type: 'video' }, 0, LENGTH),
  ...changes,
});

const smaller = (clip: Clip, scale: number): Clip => ({ ...clip, transform: { ...clip.transform, scale } });

const mask = { ...layer().mask, type: 'circle' };

let films: HTMLVideoElement[];

/**
 * The clip's name is the index of its film, and a clip without a name gets the first. `project`
 * names its clips '0', '1', '2', so a film under a title is drawn from `films[1]`. With three
 * players, a scene can have three clips at most.
 */
const provider: FrameProvider = {
  getFrame: (clip) => films[Number(clip.name ?? 0)],
};

type Draw = (time: number) => void;

/** A project of one clip on each track, from the top; each clip has a film of its own. */
function project(...clips: Clip[]): Draw {
  // Built once when the scene is made, so the drawing function that gets timed does not pay for it
  // and hands over the same clips for every frame.
  const tracks = clips.map((clip, i) => ({
    ...S.makeTrack('video', ''),
    clips: [{ ...clip, name: `${i}` }],
  }));
  return (time) => {
    // All scenes share the one project in `S`, so the tracks are put back before each frame.
    // Otherwise the scene drawn last would still be there.
    S.project.tracks = tracks;
    Preview.renderFrame(time, provider);
  };
}

/** Goes through the transition once a second. */
function transition(look: string): Draw {
  const [a, b] = [layer(), layer({ name: '1' })];
  const track = S.makeTrack('video', '');
  return (time) => {
    Preview.ctx.reset();
    // The remainder is how far the transition has got: at 2.25 seconds it is 0.25. This calls the
    // transition directly instead of through `renderFrame`, which is why the surface is reset by
    // hand before.
    Preview._drawTransition(Preview.ctx, a, b, track, time, time % 1, look, provider, 1920, 1080);
  };
}

const motion = (type: string): Draw => project(layer({ fx: { type, intensity: 0.5 } }));
const filter = (preset: string): Draw => project(layer({ effects: { ...layer().effects, preset } }));
const particles = (type: string): Draw => project(layer({ overlayFx: { type, intensity: 0.5 } }));

const TITLE = 'WATCH THIS FILM\nABOUT MOUNTAINS\nSEEN FROM ABOVE\nIN FOUR MINUTES';

/** With all that a title may have. */
function title(): Clip {
  const text = TextClips.makeTextData({
    text: TITLE,
    size: 120,
    bold: true,
    stroke: '#000000',
    strokeW: 8,
    stroke2: '#e50914',
    stroke2W: 6,
    extrude: 0.1,
    shadowBlur: 0.2,
    light: { type: 'both' },
  });
  return { ...S.makeClip(null, 0, LENGTH), type: 'text', text };
}

const keying = (): Partial<Clip> => ({ chroma: { ...layer().chroma, enabled: true } });

/** Warmer, and with a look of the usual size. */
function grading(): Partial<Clip> {
  // The table passes the channels round: a colour of (1, 0.5, 0) becomes (0.5, 0, 1). Every call
  // adds another table, so this belongs in the making of a scene and not in its drawing.
  const lutId = ColorGrade.addLut(bake(([r, g, b]) => [g, b, r], 33));
  return { grade: { ...layer().grade, enabled: true, temp: 0.5, lutId } };
}

function widget(kind: string, settings = {}): Clip {
  const text = makeTextData(kind);
  const clip = { ...S.makeClip(null, 0, LENGTH), type: 'text' as const, text };
  // The kind fills in its own values first, if it has such a step, and the given settings come
  // after it so that they win.
  KINDS[kind].onAdd?.(clip);
  Object.assign(text.widget, settings);
  return clip;
}

/** Its sample runs while the frames are drawn. */
const chart = (kind: string): Draw => project(widget(kind, { cw: 1920, ch: 1080, intro: 0, stopAt: 12 }));

const ids = (rows: readonly { id: string }[]): string[] => rows.map(({ id }) => id);

const TRIES = 5;

/** The one whose frames take longest, each judged by its fastest round. */
function heaviest(names: Iterable<string>, scene: (name: string) => Draw): string {
  // A scene must take longer than the worst so far to replace it, so the first of two equals
  // stays. Without any names the result is an empty name.
  let worst = { name: '', ms: 0 };
  for (const name of names) {
    // Made before the clock starts: only drawing is judged. With rounds of 9, 6, 7, 6 and 8 ms the
    // scene counts as 6 ms.
    const draw = scene(name);
    let ms = Infinity;
    for (let i = 0; i < TRIES; i++) {
      const started = performance.now();
      for (const time of [0.25, 0.5, 0.75]) draw(time);
      // Drawing is only noted down until somebody asks for a pixel.
      Preview.ctx.getImageData(0, 0, 1, 1);
      ms = Math.min(ms, performance.now() - started);
    }
    if (ms > worst.ms) worst = { name, ms };
  }
  return worst.name;
}

const scenes = new Map<string, Draw>();

/** Gives the names of the scenes; the first one is a film drawn straight onto the surface. */
export async function prepare(address: string): Promise<string[]> {
  const canvas = Object.assign(document.createElement('canvas'), { width: 1920, height: 1080 });
  canvas.style.cssText = 'position: fixed; inset: 0; width: 100vw; z-index: 1000';
  document.body.append(canvas);
  Preview.canvas = canvas;
  Preview.ctx = canvas.getContext('2d', { alpha: false })!;
  TextClips.init();
  Widgets.init();
  // Must be there before the first call of `heaviest`, since that already draws scenes and the
  // provider reads from this list.
  films = await players(address, 3);
  S.newProject();
  ColorGrade.init();
  Chroma.init();
  S.media = [{ id: 'film', type: 'video', path: '/film.mp4', width: 1920, height: 1080 } as MediaItem];
  const look = heaviest(LOOKS.keys(), transition);
  const effect = heaviest(ids(Effects.motion), motion);
  const preset = heaviest(ids(Effects.presets), filter);
  const overlay = heaviest(ids(Effects.overlays), particles);
  const kind = heaviest(CHARTS, chart);
  const charts: readonly string[] = CHARTS;
  // Charts compete among themselves above and get a scene of their own, so they are left out here.
  // Each of the other widgets is tried over the same film.
  const others = Object.keys(KINDS).filter((id) => !charts.includes(id));
  const figure = heaviest(others, (id) => project(widget(id), layer()));
  // A Map keeps the order in which its entries were set, and the bench takes the first name as its
  // yardstick. New scenes therefore go after the plain film.
  scenes
    .set('', () => Preview.ctx.drawImage(films[0], 0, 0))
    .set('One film', project(layer()))
    .set('One film under a title of four lines', project(title(), layer()))
    .set(`One film under the heaviest widget (${figure})`, project(widget(figure), layer()))
    .set('Keying', project(layer(keying())))
    .set('Grading with a LUT', project(layer(grading())))
    .set('Keying and grading', project(layer({ ...keying(), ...grading() })))
    .set(
      'Three films, one masked, one blended',
      project(smaller(layer({ mask }), 0.9), layer({ blend: 'screen' }), layer()),
    )
    .set(`The heaviest transition (${look})`, transition(look))
    .set(`The heaviest motion effect (${effect})`, motion(effect))
    .set(`The heaviest filter (${preset})`, filter(preset))
    .set(`The heaviest particles (${overlay})`, particles(overlay))
    .set(`The heaviest chart (${kind})`, chart(kind));
  return [...scenes.keys()];
}

/** Gives the seconds that the frames took. */
export async function play(frames: number, scene: string, fast: boolean): Promise<number> {
  const draw = scenes.get(scene)!;
  Preview.fast = fast;
  const nextFrame = () => new Promise<number>((done) => requestAnimationFrame(done));
  const started = await nextFrame();
  let now = started;
  for (let i = 0; i < frames; i++) {
    // The scene gets the time that has really passed, so a slow one skips ahead instead of playing
    // slower. The first frame is drawn at 0, and after the last one another frame is awaited, so
    // 50 frames span 50 intervals: about 0.83 seconds at 60 Hz.
    draw((now - started) / 1000);
    now = await nextFrame();
  }
  return (now - started) / 1000;
}
