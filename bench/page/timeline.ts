// Redraws a large timeline in the editor's page.
import { S } from '../../editor/model/s';
import type { MediaItem, TrackType } from '../../editor/model/types';
import { Timeline } from '../../editor/timeline/timeline';

const TRACKS: TrackType[] = [
  ...Array<TrackType>(3).fill('text'),
  ...Array<TrackType>(6).fill('video'),
  ...Array<TrackType>(3).fill('audio'),
];
const CLIPS = 1000;
const CLIP_SECONDS = 4;
const ROUNDS = 30;

const film: MediaItem = {
  id: 'film',
  path: '',
  name: 'Holiday.mp4',
  type: 'video',
  duration: 600,
  width: 1920,
  height: 1080,
  fps: 30,
  hasAudio: true,
  url: '',
  thumb: document.createElement('canvas').toDataURL(),
  waveform: Float32Array.from({ length: 60_000 }, (_, i) => Math.abs(Math.sin(i / 9))),
};

function openLargeProject(): void {
  S.newProject();
  S.media = [film];
  S.project.tracks = TRACKS.map((type, t) => {
    const track = S.makeTrack(type, `Track ${t}`);
    for (let n = 0; t + n * TRACKS.length < CLIPS; n++) {
      track.clips.push(S.makeClip(type === 'text' ? null : film, n * CLIP_SECONDS, CLIP_SECONDS));
    }
    return track;
  });
}

/** As many plain boxes with a text. */
function drawBoxes(holder: HTMLElement): void {
  const boxes = Array.from({ length: CLIPS }, (_, i) => {
    const box = document.createElement('div');
    box.style.cssText = `position: absolute; left: ${i}px; width: 90px; overflow: hidden`;
    box.textContent = film.name;
    return box;
  });
  holder.replaceChildren(...boxes);
}

/** Median in ms until the page is laid out, waves and thumbnails included. */
async function time(draw: () => void): Promise<number> {
  const times: number[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    await new Promise(requestAnimationFrame);
    const started = performance.now();
    draw();
    await Promise.resolve();
    document.body.getBoundingClientRect();
    times.push(performance.now() - started);
  }
  return times.toSorted((a, b) => a - b)[ROUNDS >> 1]!;
}

export interface Result {
  boxes: number;
  redraw: number;
  wholeFilm: number;
}

export async function run(): Promise<Result> {
  const holder = document.createElement('div');
  holder.style.cssText = 'position: fixed; inset: 0; overflow: hidden';
  document.body.append(holder);
  const boxes = await time(() => drawBoxes(holder));
  holder.remove();

  Timeline.init();
  openLargeProject();
  Timeline.render();
  Timeline.els.scroll.scrollLeft = Timeline.timeToX(100);
  const redraw = await time(Timeline.render);
  Timeline.setZoom(Timeline.els.scroll.clientWidth / S.totalDuration());
  return { boxes, redraw, wholeFilm: await time(Timeline.render) };
}
