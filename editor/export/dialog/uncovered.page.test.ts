import { beforeAll, expect, test, vi } from 'vitest';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { deepClone } from '../../base/values/deep-clone';
import { addCensor } from '../../library/stickers/insert';
import { endOf, inAfter, mediaSecond } from '../../model/clips/clip-span';
import { noAnimation } from '../../model/clips/clips';
import { setPathIfExists } from '../../model/paths';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { _runSet } from '../../panels/kit/run-set';
import { showClips } from '../../panels/kit/subject';
import { open as openRecipes } from '../../panels/recipes/dialog';
import { Recipes } from '../../panels/recipes/recipes';
import recipes from '../../panels/recipes/recipes.html?raw';
import { fillScreen } from '../../panels/tabs/picture/fit';
import { run as runChosen } from '../../panels/recipes/run';
import { _setSpeed } from '../../panels/tabs/set-speed';
import { Censored } from '../../preview/censored/censored';
import { Preview } from '../../preview/preview';
import type { FrameProvider } from '../../preview/types';
import { Playback } from '../../playback/playback';
import { TextClips } from '../../text/text-clips';
import { Compound } from '../../timeline/edits/compound';
import { snapToPrevious } from '../../timeline/edits/commands';
import { resolveOverlapRipple } from '../../timeline/placing/overlap';
import { Timeline } from '../../timeline/timeline';
import { setSource } from '../../widgets/lens/pick';
import { add } from '../../widgets/core/insert';
import { Widgets } from '../../widgets/widgets';
import type { FilmPlan } from '../film-plan';
import { acceptsUncovered } from './uncovered';

/** The film's clip on the timeline, and the second of its file at which it begins. */
const [START, LENGTH, IN] = [2, 4, 5];
const [W, H] = [192, 108];

/** Whether the face goes from left to right in its film, or stands. */
let walks = false;
/** From the frame's middle, in parts of its width. */
const faceAt = (second: number): number => (walks ? (second - IN) / 10 - 0.2 : -0.2);

const surface = (): CanvasRenderingContext2D =>
  Object.assign(document.createElement('canvas'), { width: W, height: H }).getContext('2d', {
    willReadFrequently: true,
  })!;

/** Grey films; one of them shows a face in magenta. */
const provider: FrameProvider = {
  getFrame(clip, media, time) {
    const g = surface();
    g.fillStyle = '#777';
    g.fillRect(0, 0, W, H);
    g.fillStyle = '#f0f';
    const x = faceAt(mediaSecond(clip, inAfter(clip, time - clip.start)));
    if (media.id === 'film') g.fillRect((0.5 + x) * W - 8, H / 2 - 8, 16, 16);
    return g.canvas;
  },
};

function showsFace(): boolean {
  const g = surface();
  const isMagenta = (time: number): boolean => {
    Preview.renderFrame(time, provider, g);
    const { data } = g.getImageData(0, 0, W, H);
    return data.some((red, i) => i % 4 === 0 && Math.min(red, data[i + 2]) - data[i + 1] > 30);
  };
  const frames = Array.from({ length: Math.ceil(10 * S.totalDuration()) }, (_, i) => (i + 0.5) / 10);
  return frames.some(isMagenta);
}

interface Scene {
  film: Clip;
  censor: Clip;
}

function edit(change: () => void): void {
  S.edit(() => change());
}

const trackOf = ({ id }: Clip) => S.findClip(id)!.track;
const select = (...clips: Clip[]): void => S.select(clips.map(({ id }) => id));

function layCensor(time: number, shape = 'black-rect'): Clip {
  S.playhead = time;
  addCensor(shape);
  return S.selectedClips()[0].clip;
}

/** The censor lies over the face, for as long as the film lasts. */
function scene(isWalking = false, look: Partial<Clip> = {}, type = 'video'): Scene {
  walks = isWalking;
  S.newProject();
  const media = { type, duration: 60, width: 1920, height: 1080, fps: 30 };
  S.media = ['film', 'other'].map((id) => ({ ...media, id, path: `/${id}.mp4` }) as MediaItem);
  const film = { ...S.makeClip(S.media[0], START, LENGTH), in: IN, ...look };
  edit(() => S.project.tracks[2].clips.push(film));
  const censor = layCensor(START);
  edit(() => {
    Object.assign(censor.transform, { x: 1920 * faceAt(IN), scale: 0.6 });
    const key = (t: number) => ({ t, v: 1920 * faceAt(IN + t), e: 'linear' as const });
    if (walks) censor.kf.x = [key(0), key(LENGTH)];
  });
  return { film, censor };
}

const zoom = { fx: { type: 'kenburns', intensity: 0.3 } };
const zoomedStill = (): Scene => scene(false, { ...zoom, freeze: true });
/** Its working file holds only one moment. */
const standing = (): Scene =>
  scene(false, { ...zoom, in: 0, reversed: true, reverse: { path: '/r.mp4', srcIn: IN, srcDur: 0 } });

/** It grows out from under its censor, which was laid when it did so already. */
const growingPhoto = (): Scene =>
  scene(
    false,
    {
      kf: {
        scale: [
          { t: 0, v: 1 },
          { t: LENGTH, v: 2 },
        ],
      },
    },
    'image',
  );

/** As the tracker leaves it. */
function trembling(): Scene {
  const clips = scene();
  const { kf, transform } = clips.censor;
  const key = (_: unknown, i: number) => ({
    t: i / 10,
    v: transform.x + 9 * Math.sin(i),
    e: 'linear' as const,
  });
  edit(() => (kf.x = Array.from({ length: 10 * LENGTH }, key)));
  return clips;
}

/** The film itself moves, and the censor follows it. */
function following(): Scene {
  const clips = scene();
  edit(() => {
    clips.film.kf.x = [
      { t: 0, v: 0, e: 'linear' },
      { t: LENGTH, v: 800 },
    ];
  });
  edit(() => (clips.censor.follow = clips.film.id));
  return clips;
}

/** Into the film or out of it. */
const joined =
  (type: string, isBefore: boolean) =>
  ({ film }: Scene): void =>
    edit(() => {
      const other = S.makeClip(S.mediaById('other')!, isBefore ? 0 : endOf(film), START);
      (isBefore ? other : film).transition = { type, duration: 1 };
      trackOf(film).clips.push(other);
    });

type Edit = (clips: Scene) => unknown;

const set =
  (path: string, value: unknown) =>
  (clips: object): void =>
    edit(() => void expect(setPathIfExists(clips, path, value)).toBe(true));

/** As the timeline's commands do it, with the film selected and the playhead in its middle. */
const command =
  (run: () => void): Edit =>
  ({ film }) => {
    select(film);
    S.playhead = START + LENGTH / 2;
    run();
  };

async function runRecipe({ film, censor }: Scene): Promise<void> {
  select(film, censor);
  openRecipes();
  Recipes.activeId = Recipes.list.find(({ steps }) => steps.some(({ op }) => op === 'animIn.type'))!.id;
  await runChosen();
}

function fadeTogether({ film, censor }: Scene): void {
  Compound.wrapAsClip(S.findClip(censor.id)!);
  showClips([S.findClip(film.id)!, ...S.selectedClips()]);
  edit(() => _runSet((seconds) => (film.videoFade.in = seconds), 1));
}

/** There is room for it below the censor. */
function magnifyFace(): void {
  edit(() => S.project.tracks.splice(1, 0, S.makeTrack('text', '')));
  S.playhead = START;
  setSource(add('lens')!.id, { x: 960 + 1920 * faceAt(IN) - 60, y: 480, w: 120, h: 120 });
}

function layBlurredCopyBelow({ film }: Scene): void {
  const copy = { ...deepClone(film), id: 'copy' };
  copy.effects.blur = 20;
  copy.transform.scale = 1.8;
  edit(() => {
    film.transform.scale = 0.5;
    S.project.tracks.push({ ...S.makeTrack('video', ''), clips: [copy] });
  });
}

/** Another piece of the film comes next. `isFlipped`: with its face on the other side, and a censor there. */
function addPiece({ film, censor }: Scene, isFlipped = false): Scene {
  const piece = { ...S.makeClip(S.mediaById('film')!, endOf(film), LENGTH), in: IN + LENGTH };
  piece.transform.flipH = isFlipped;
  edit(() => trackOf(film).clips.push(piece));
  if (!isFlipped) return { film: piece, censor };
  const other = layCensor(piece.start);
  edit(() => Object.assign(other.transform, { x: -censor.transform.x, scale: 0.6 }));
  edit(() => (other.duration = LENGTH));
  return { film: piece, censor: other };
}

function addTitle(): Clip {
  const title = S.makeClip(null, START, LENGTH);
  edit(() => S.project.tracks.unshift({ ...S.makeTrack('text', ''), clips: [{ ...title, type: 'text' }] }));
  return S.project.tracks[0].clips[0];
}

/** As the timeline does it with the mouse. */
function dragTo(start: number, ...clips: Clip[]): void {
  S.beginGesture();
  for (const clip of clips) {
    clip.start = start;
    resolveOverlapRipple(trackOf(clip), clip);
  }
  S.endGesture(clips);
}

const copyTo = (start: number, ...clips: Clip[]): Clip[] => {
  select(...clips);
  Timeline.copySelected();
  S.playhead = start;
  Timeline.pasteAtPlayhead();
  return S.selectedClips().map(({ clip }: { clip: Clip }) => clip);
};

/** From the panel, which shows the first of them, with the playhead on that. */
function setInAll(path: string, value: unknown, ...clips: Clip[]): void {
  select(...clips);
  S.playhead = clips[0].start + 1;
  showClips(clips.map((clip) => S.findClip(clip.id)!));
  edit(() => _runSet((chosen) => void setPathIfExists(clips[0], path, chosen), value));
}

beforeAll(() => {
  document.body.innerHTML = `<div id="toast"></div><div id="exportModal"><p id="expProgressText"></p></div>${recipes}`;
  vi.spyOn(U, 'toast').mockReturnValue();
  Censored.init();
  TextClips.init();
  Widgets.init();
});

const isAsked = async (): Promise<boolean> => (await Censored.findUncovered(0, S.totalDuration())).length > 0;

test.each<[what: string, change: Edit, from?: () => Scene]>([
  ['nothing', () => {}],
  [
    'film and censor moved together',
    ({ film, censor }) => edit(() => [film, censor].forEach((clip) => (clip.start += 0.75))),
  ],
  ['the film cut', command(Timeline.splitAtPlayhead)],
  ['the film graded', set('film.effects.brightness', 1.5)],
  ['a zoomed still cut', command(Timeline.splitAtPlayhead), zoomedStill],
  [
    'an entrance without end, from a file',
    ({ film }) => edit(() => Object.assign(film.animIn, { type: 'fade', duration: 1e12 })),
  ],
  ['a crossfade from another film', joined('fade', true)],
  ['a slide to another film', joined('slide-left', false)],
  ['a censor that ends two frames before its film', set('censor.duration', LENGTH - 0.07)],
  ['a recipe that fades both', runRecipe],
  ['a fade of the film that the panel copies to the censor, a compound clip', fadeTogether],
  ['a magnifier over the face', magnifyFace],
  ['a censor made large enough for a photo that grows', set('censor.transform.scale', 2.5), growingPhoto],
  [
    'a censor laid over the middle of a growing photo, and brought to the face at its end',
    ({ censor }) => {
      select(censor);
      Timeline.deleteSelected();
      const other = layCensor(START);
      S.playhead = START + LENGTH;
      edit(() => Object.assign(other.transform, { x: 1.6 * 1920 * faceAt(IN), scaleX: 3 }));
    },
    growingPhoto,
  ],
  [
    'a censor changed and changed back while nobody saw it',
    (clips) => {
      const { x } = clips.censor.transform;
      S.playhead = 0;
      for (const place of [500, x]) set('censor.transform.x', place)(clips);
    },
  ],
  [
    'a copy of the censor for a second face',
    ({ censor }) => {
      const [copy] = copyTo(censor.start, censor);
      edit(() => (copy.transform.x = 500));
    },
  ],
  [
    'film and censor pasted over another piece that has its own',
    (clips) => {
      const { film } = addPiece(clips, true);
      copyTo(film.start, clips.film, clips.censor);
    },
  ],
  [
    'the frame turned and turned back while another film lies between them in the middle',
    () => {
      edit(() => Widgets.turnFrame('9:16'));
      S.mediaById('other')!.width = 1600;
      const other = S.makeClip(S.mediaById('other')!, START + 1, 2);
      edit(() => S.project.tracks[1].clips.push(other));
      edit(() => Widgets.turnFrame('16:9'));
    },
  ],
  ['the followed film cut', command(Timeline.splitAtPlayhead), following],
  ['the followed film trimmed at its start', command(() => Timeline.trimToPlayhead('L')), following],
  [
    'the followed film and its follower nested',
    ({ film, censor }) => {
      select(film, censor);
      Compound.convertSelected();
    },
    following,
  ],
])('the face stays hidden, and nothing is asked: %s', async (_what, change, from = scene) => {
  await change(from());
  expect([showsFace(), await isAsked()]).toEqual([false, false]);
});

test.each<[what: string, change: Edit, from?: () => Scene]>([
  ['the film moved', ({ film }) => edit(() => (film.start += 0.75))],
  ['the film longer', set('film.duration', LENGTH + 1)],
  [
    'the film begun earlier',
    ({ film }) => edit(() => Object.assign(film, { start: START - 1, in: IN - 1, duration: LENGTH + 1 })),
  ],
  [
    'the film longer, under a censor that begins two frames late',
    (clips) => {
      edit(() => Object.assign(clips.censor, { start: START + 0.07, duration: LENGTH - 0.07 }));
      set('film.duration', LENGTH + 1)(clips);
    },
  ],
  ['gaps removed', ({ film }) => Timeline.removeGaps(trackOf(film))],
  ['gaps removed before a zoomed still', ({ film }) => Timeline.removeGaps(trackOf(film)), zoomedStill],
  ['a zoomed film moved that has run backwards to its beginning', set('film.start', START + 1), standing],
  [
    'a still that plays again, and longer',
    (clips) => {
      set('film.freeze', false)(clips);
      set('film.duration', LENGTH + 1)(clips);
    },
    () => scene(false, { freeze: true }),
  ],
  ['the film slower', ({ film }) => _setSpeed(film, undefined, 0.5)],
  ['a copy of the film', command(Timeline.duplicateSelected)],
  [
    'the censor deleted where the film had left it',
    ({ film, censor }) => {
      edit(() => (film.start += LENGTH));
      select(censor);
      Timeline.deleteSelected();
    },
  ],
  ['the film slides in', set('film.animIn.type', 'slide-left')],
  ['the film flips in, which shows the face in a few frames', set('film.animIn.type', 'flip-h')],
  ['the film drifts out, which does so too', set('film.animOut.type', 'drift')],
  [
    'a censor over a film that flips in already',
    () => {},
    () => scene(false, { animIn: { ...noAnimation(), type: 'flip-h' } }),
  ],
  [
    'a censor over a film that begins with a zoom hit already',
    () => {},
    () => scene(false, { fx: { type: 'zoomhit', intensity: 0.5 } }),
  ],
  ...['kenburns', 'punchin', 'zoomhit', 'mirror', 'glitch'].map((type): [string, Edit] => [
    `the motion effect "${type}"`,
    set('film.fx.type', type),
  ]),
  [
    'keyframes that zoom the film',
    ({ film }) =>
      edit(() => {
        film.kf.scale = [
          { t: 0, v: 1 },
          { t: LENGTH, v: 2 },
        ];
      }),
  ],
  [
    'a zoom at the end of the film, and the censor corrected before that',
    (clips) => {
      edit(() => {
        clips.film.kf.scale = [
          { t: 0.7 * LENGTH, v: 1 },
          { t: LENGTH, v: 2 },
        ];
      });
      S.playhead = START;
      set('censor.transform.rotation', 2)(clips);
    },
    trembling,
  ],
  [
    'one piece of the film enlarged, and the censor brought back to the face there',
    (clips) => {
      command(Timeline.splitAtPlayhead)(clips);
      const [, piece] = trackOf(clips.film).clips;
      set('transform.scale', 2)(piece);
      set('censor.transform.x', 2 * clips.censor.transform.x)(clips);
      set('censor.transform.scale', 1.2)(clips);
    },
  ],
  ['the film enlarged', set('film.transform.scale', 1.5)],
  ['the film flipped', set('film.transform.flipH', true)],
  [
    'the film upright',
    ({ film }) => {
      edit(() => (S.project.ratio = '9:16'));
      fillScreen(film);
    },
  ],
  ...[['9:16'], ['1:1', '16:9']].map((ratios): [string, Edit] => [
    `the film enlarged, and the frame turned to ${ratios}`,
    (clips) => {
      set('film.transform.scale', 1.5)(clips);
      for (const ratio of ratios) edit(() => Widgets.turnFrame(ratio));
    },
  ]),
  ['a censor over a photo that grows already', () => {}, growingPhoto],
  [
    'a censor over a photo that is about to grow quickly',
    () => {},
    () => scene(false, { fx: { type: 'punchin', intensity: 1 } }, 'image'),
  ],
  [
    'keys that nobody saw move the censor',
    ({ censor }) => {
      S.playhead = 0;
      edit(() => (censor.kf.x = [{ t: 0, v: 500 }]));
    },
  ],
  [
    'all cut and pasted later, with the film locked',
    ({ film }) => {
      trackOf(film).locked = true;
      S.select([...S.everyClip()].map(({ id }) => id));
      Timeline.cutSelected();
      S.playhead = START + 1;
      Timeline.pasteAtPlayhead();
    },
  ],
  ['a fade of the censor', set('censor.videoFade.in', 1)],
  ['an animation of the censor', set('censor.animIn.type', 'fade')],
  [
    'a short fade of a censor that begins where another film ends',
    (clips) => {
      layBetween(clips, START, 1.03, 0);
      edit(() => Object.assign(clips.censor, { start: START + 1.03, duration: LENGTH + 0.97 }));
      set('censor.videoFade.in', 0.15)(clips);
    },
  ],
  ['a censor that can be seen through', set('censor.transform.opacity', 0.5)],
  ['a blurred copy below', layBlurredCopyBelow],
  [
    'the film above the censor',
    ({ film }) =>
      edit(() => {
        const track = trackOf(film);
        S.project.tracks = [track, ...S.project.tracks.filter((other) => other !== track)];
      }),
  ],
  ['the film a layer up', command(() => Timeline.moveLayer(-1))],
  [
    'the censor a layer down',
    ({ censor }) => {
      select(censor);
      Timeline.moveLayer(1);
    },
  ],
  [
    'the censor dragged a layer down',
    ({ film, censor }) => {
      S.beginGesture();
      const track = trackOf(censor);
      track.clips = [];
      S.project.tracks.splice(S.project.tracks.indexOf(trackOf(film)) + 1, 0, {
        ...S.makeTrack('text', ''),
        clips: [censor],
      });
      S.endGesture([censor]);
    },
  ],
  [
    'the censor a layer up, over a film that it had not hidden, and that moved',
    ({ film, censor }) => {
      select(censor);
      Timeline.moveLayer(1);
      edit(() => delete film._hides);
      Timeline.moveLayer(-1);
      edit(() => (film.start += 0.75));
    },
  ],
  ['the censor\u2019s track hidden', ({ censor }) => edit(() => (trackOf(censor).hidden = true))],
  ['a tracked film faster', ({ film }) => _setSpeed(film, undefined, 2), () => scene(true)],
  [
    'a tracked film backwards',
    ({ film }) =>
      edit(() =>
        Object.assign(film, {
          in: 0,
          reversed: true,
          reverse: { path: '/r.mp4', srcIn: IN, srcDur: LENGTH },
        }),
      ),
    () => scene(true),
  ],
  [
    'a tracked film that leaves its censor, and begins under another one',
    ({ film }) => {
      edit(() => (film.start += LENGTH));
      const other = layCensor(film.start);
      edit(() => Object.assign(other.transform, { x: 1920 * faceAt(IN), scale: 0.6 }));
    },
    () => scene(true),
  ],
  ['a tracked film with a frozen frame', command(Timeline.freezeFrame), () => scene(true)],
  ['a double click on the censor', ({ censor }) => snapToPrevious(censor, trackOf(censor))],
  ['gaps removed between censors', ({ censor }) => Timeline.removeGaps(trackOf(censor))],
  [
    'a copy of the censor that pushes the next one',
    (clips) => {
      addPiece(clips, true);
      select(clips.censor);
      Timeline.duplicateSelected();
    },
  ],
  [
    'a censor dragged over the next one, both of them selected',
    (clips) => {
      const next = addPiece(clips, true);
      select(clips.censor, next.censor);
      dragTo(next.film.start, clips.censor);
    },
  ],
  [
    'censor and title pasted over the next piece, and that zoomed',
    (clips) => {
      const { film } = addPiece(clips);
      copyTo(film.start, clips.censor, addTitle());
      set('transform.scale', 1.5)(film);
    },
  ],
  [
    'two censors moved by the panel, one of them unseen',
    (clips) => setInAll('transform.x', 0, clips.censor, addPiece(clips, true).censor),
  ],
  [
    'an unseen censor made as small as a selected title',
    (clips) => {
      select(clips.censor, addTitle());
      S.playhead = 0;
      set('censor.transform.scale', 0.3)(clips);
    },
  ],
  [
    'another piece of the film put under a long censor, and zoomed',
    (clips) => {
      set('censor.duration', 2 * LENGTH)(clips);
      set('transform.scale', 1.5)(addPiece(clips).film);
    },
  ],
])('the face shows, and it is asked: %s', async (_what, change, from = scene) => {
  await change(from());
  expect([showsFace(), await isAsked()]).toEqual([true, true]);
});

/** The film goes on without its censors, and this one comes after it. */
function leaveBehind({ film, censor }: Scene): void {
  edit(() => (film.start += LENGTH));
  edit(() => (censor.start += LENGTH));
}

/** The film lasts longer than the censor, which is laid over it anew, and another one lies between them for a while. */
function layBetween({ film, censor }: Scene, start: number, duration: number, earlier = 1.05): void {
  select(censor);
  Timeline.deleteSelected();
  edit(() => {
    Object.assign(film, { start: START - earlier, duration: LENGTH + 2 });
    S.project.tracks[1].clips.push(S.makeClip(S.mediaById('other')!, start, duration));
  });
  edit(() => S.project.tracks[0].clips.push(censor));
}

test.each<[isAsked: boolean, what: string, change: Edit]>([
  ...[START, START + 2].map((start): [boolean, string, Edit] => [
    true,
    `a film under the censor that another one hides for two seconds from ${start} s on`,
    (clips) => {
      layBetween(clips, start, 2);
      set('film.transform.x', 500)(clips);
    },
  ]),
  [
    false,
    'a film that gives way to another one within the first frame of the censor',
    (clips) => layBetween(clips, START + 0.01, LENGTH, 1.00004),
  ],
  [
    false,
    'a censor taken off on purpose',
    ({ censor }) => {
      select(censor);
      Timeline.deleteSelected();
    },
  ],
  [
    false,
    'a copy of it all, in which the censor is trimmed like that',
    (clips) => {
      const { film } = addPiece(clips);
      set('censor.duration', LENGTH + 2)(clips);
      const copies = copyTo(20, clips.censor, clips.film, film);
      set('transform.scale', 1.5)(copies[2]);
      set('duration', LENGTH)(copies[0]);
    },
  ],
  [
    false,
    'the film cut where it is looked at, and its censor a little later',
    (clips) => {
      dragTo(3, clips.censor);
      S.playhead = 2.4;
      select(clips.film);
      Timeline.splitAtPlayhead();
    },
  ],
  [
    false,
    'the censor taken off a piece in the middle of a tracked film',
    () => {
      const { film, censor } = scene(true);
      select(film, censor);
      for (const time of [START + 1.5, START + 2]) {
        S.playhead = time;
        Timeline.splitAtPlayhead();
      }
      select(trackOf(censor).clips[1]);
      Timeline.deleteSelected();
    },
  ],
  [
    false,
    'a censor deleted where a photo has grown out from under it',
    () => {
      const { censor } = growingPhoto();
      S.playhead = START + LENGTH;
      select(censor);
      Timeline.deleteSelected();
    },
  ],
  [
    false,
    'a censor deleted with a film that it never lay over',
    (clips) => {
      joined('none', false)(clips);
      select(clips.censor, trackOf(clips.film).clips[1]);
      Timeline.deleteSelected();
    },
  ],
  [
    false,
    'a censor moved away while the last frame is seen',
    (clips) => {
      S.playhead = S.totalDuration();
      set('censor.transform.x', 500)(clips);
    },
  ],
  [
    false,
    'a censor that passes over a photo',
    () => {
      const { censor } = scene(false, {}, 'image');
      edit(() => {
        censor.kf.x = [
          { t: 0, v: -500 },
          { t: LENGTH, v: 500 },
        ];
      });
    },
  ],
  [
    false,
    'a censor deleted with a title',
    ({ censor }) => {
      select(censor, addTitle());
      Timeline.deleteSelected();
    },
  ],
  [false, 'a censor dragged away with a title', ({ censor }) => dragTo(20, censor, addTitle())],
  ...(
    [
      ['enlarged', 'transform.scale', 0.8],
      ['given another shape', 'censor.shape', 'black-circle'],
    ] as const
  ).map(([what, path, value]): [boolean, string, Edit] => [
    false,
    `two censors ${what}`,
    (clips) => setInAll(path, value, clips.censor, addPiece(clips, true).censor),
  ]),
  [
    false,
    'two censors deleted',
    (clips) => {
      select(clips.censor, addPiece(clips, true).censor);
      Timeline.deleteSelected();
    },
  ],
  [
    false,
    'another film put under a long censor, and fitted',
    (clips) => {
      set('censor.duration', 2 * LENGTH)(clips);
      joined('none', false)(clips);
      fillScreen(trackOf(clips.film).clips[1]);
    },
  ],
  ...(
    [
      ['zoomed', 'transform.scale', 1.5],
      ['moved a little', 'start', START + LENGTH + 0.5],
    ] as const
  ).map(([what, path, value]): [boolean, string, Edit] => [
    false,
    `a censor trimmed to its own piece after it had reached into the next, which was ${what}`,
    (clips) => {
      const { film } = addPiece(clips);
      set('censor.duration', LENGTH + 2)(clips);
      set(path, value)(film);
      set('censor.duration', LENGTH)(clips);
    },
  ]),
  [false, 'a round censor in the place of an angular one', set('censor.censor.shape', 'black-circle')],
  [
    false,
    'a censor that begins while its film still slides in',
    (clips) => {
      joined('slide-left', true)(clips);
      edit(() => Object.assign(clips.censor, { start: START + 0.4, duration: LENGTH - 0.4 }));
    },
  ],
  [
    true,
    'a censor that an undo brings back before the film moves',
    ({ film, censor }) => {
      select(censor);
      Timeline.deleteSelected();
      S.undo();
      edit(() => (S.findClip(film.id)!.clip.start += 1));
    },
  ],
  [
    true,
    'one of two censors forgotten',
    (clips) => {
      const other = layCensor(START);
      edit(() => (other.transform.x = 500));
      leaveBehind(clips);
    },
  ],
  [
    true,
    'a censor forgotten over which another one had lain for a moment',
    (clips) => {
      const other = layCensor(START);
      edit(() => Object.assign(other.transform, { x: 500, scale: 0.6 }));
      const { x } = clips.censor.transform;
      edit(() => (clips.censor.transform.x = 500));
      edit(() => (clips.censor.transform.x = x));
      leaveBehind(clips);
    },
  ],
  [
    true,
    'the second of two censors that come one after the other, once the first was taken off',
    ({ film, censor }) => {
      edit(() => (censor.duration = 1));
      const other = layCensor(START + 2);
      edit(() => (other.duration = 1));
      select(censor);
      Timeline.deleteSelected();
      edit(() => (film.start += LENGTH));
    },
  ],
  [
    true,
    'a censor that only looks different while the film moves away little by little',
    (clips) => {
      set('film.transform.x', 50)(clips);
      set('censor.censor.shape', 'pixel-rect')(clips);
      set('film.transform.x', 75)(clips);
    },
  ],
  [
    false,
    'another censor in the place of a forgotten one',
    ({ film, censor }) => {
      edit(() => (film.start += LENGTH));
      const other = layCensor(film.start, 'pixel-circle');
      edit(() => (other.transform.x = censor.transform.x + 20));
    },
  ],
  [
    true,
    'a project from before films knew what is hidden in them',
    ({ film }) => {
      delete film._hides;
      Censored.noteOlder();
      film.start += 1;
    },
  ],
])('asked: %s, %s', async (wanted, _what, change) => {
  await change(scene());
  expect(await isAsked()).toBe(wanted);
});

const questions = vi.spyOn(zx, 'confirmLoss');
const seek = vi.spyOn(Playback, 'seek').mockReturnValue();
vi.spyOn(Timeline, 'scrollToPlayhead').mockReturnValue();

/** What the export of these seconds asks; null for nothing. The user then exports anyway, or looks at the first place. */
async function askedFor(t0: number, t1: number, isAnyway = false): Promise<string | null> {
  questions.mockClear().mockResolvedValue(isAnyway);
  const isExported = await acceptsUncovered({ t0, t1 } as FilmPlan);
  const question = questions.mock.lastCall?.[0] ?? null;
  expect(isExported).toBe(isAnyway || question === null);
  return question;
}

/** Another file of so many bytes. */
function putInPlace(bytes: number): void {
  const media = S.mediaById('film')!;
  media._key = `${media.path}:${bytes}:${Math.random()}`;
}

test('whether censors still fit a replaced or stabilised film is asked until it is exported so', async () => {
  const clips = scene();
  putInPlace(100);
  // As when an older project is opened.
  Censored.noteOlder();
  command(Timeline.splitAtPlayhead)(clips);
  putInPlace(100);
  expect(await askedFor(0, 99)).toBeNull();

  putInPlace(200);
  const question = /^A film under a censor was replaced.*:\n • 0:02\n • 0:04$/;
  expect(await askedFor(0, 99)).toMatch(question);
  expect(await askedFor(0, 3, true)).toMatch(/:\n • 0:02$/);
  expect(await askedFor(0, 99, true)).toMatch(/:\n • 0:04$/);
  expect(await askedFor(0, 99)).toBeNull();
  S.undo();
  expect(await askedFor(0, 99)).toBeNull();

  const { clip: film } = S.findClip(clips.film.id)!;
  const stab = { path: '/steady.mp4', srcIn: IN, srcDur: LENGTH };
  edit(() => Object.assign(film, { stabilized: true, stab, in: 0 }));
  expect(await askedFor(0, 99, true)).toMatch(/:\n • 0:02$/);
  edit(() => Object.assign(film, { stabilized: false, stab: null, in: IN }));
  expect(await askedFor(0, 99)).toBeNull();
});

test.each<[what: string, isAsked: boolean, change: Edit]>([
  ['laid anew', false, ({ censor }) => edit(() => censor.kf.x.forEach((key) => (key.v += 50)))],
  [
    'deleted',
    false,
    ({ censor }) => {
      select(censor);
      Timeline.deleteSelected();
    },
  ],
  ['trimmed', true, set('censor.duration', LENGTH - 1)],
  ['given another shape', true, set('censor.censor.shape', 'blur-circle')],
  [
    'cut',
    true,
    ({ censor }) => {
      select(censor);
      S.playhead = START + 1;
      Timeline.splitAtPlayhead();
    },
  ],
])('a censor over a film that was replaced is %s; asked: %s', async (_what, isAsked, change) => {
  const clips = scene(true);
  putInPlace(100);
  Censored.noteOlder();
  putInPlace(200);
  await change(clips);
  expect((await askedFor(0, 99)) !== null).toBe(isAsked);
});

test('the user is led to the first place, or exports anyway, and is not asked for other parts of the film', async () => {
  const { film } = scene();
  edit(() => (film.start += 1));
  expect(await askedFor(0, START + LENGTH)).toBeNull();
  expect(await askedFor(0, 99)).toBe('In one place a censor no longer covers what it hid:\n • 0:06');
  expect(seek.mock.lastCall![0]).toBeCloseTo(START + LENGTH);
  expect(document.getElementById('expProgressText')!.textContent).toMatch(/^Preparing… \d\d%$/);
  expect(S.selection).toEqual([film.id]);
  await askedFor(0, 99, true);
});
