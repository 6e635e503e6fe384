// Redraws a large timeline in the editor's page.
import { S } from '../../editor/model/s';
import type { MediaItem, TrackType } from '../../editor/model/types';
import { Timeline } from '../../editor/timeline/timeline';
import { timeToX } from '../../editor/timeline/view/scale';
import { fastest } from './fastest';

/**
 * Twelve tracks from the top: indices 0 to 2 hold text, 3 to 8 video and 9 to 11 audio. `run`
 * relies on index 5 being a video track.
 */
const TRACKS: TrackType[] = [
  ...Array<TrackType>(3).fill('text'),
  ...Array<TrackType>(6).fill('video'),
  ...Array<TrackType>(3).fill('audio'),
];
const CLIPS = 1000;
const CLIP_SECONDS = 4;
const ROUNDS = 30;

/** Noise, whose address is as long as that of a real picture. */
function drawThumbnail(): string {
  const canvas = Object.assign(document.createElement('canvas'), { width: 160, height: 90 });
  const g = canvas.getContext('2d')!;
  for (let i = 0; i < 2000; i++) {
    // Fixed factors scatter the boxes, so each run draws the same picture: box 3 gets hue 51 and
    // stands at 53, 21. So much detail compresses badly, which makes the address long.
    g.fillStyle = `hsl(${(i * 137) % 360} 60% 50%)`;
    g.fillRect((i * 71) % 160, (i * 37) % 90, 9, 7);
  }
  return canvas.toDataURL('image/jpeg');
}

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
  thumb: drawThumbnail(),
  waveform: Float32Array.from({ length: 60_000 }, (_, i) => Math.abs(Math.sin(i / 9))),
};

function openLargeProject(): void {
  S.newProject();
  S.media = [film];
  S.project.tracks = TRACKS.map((type, t) => {
    const track = S.makeTrack(type, `Track ${t}`);
    // Deals the clips out in turn until there are 1000 in all. As 1000 is 83 times 12 and 4 more,
    // tracks 0 to 3 get 84 clips and the others 83, without gaps between them.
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

/** Another zoom changes every block. */
function zoomTo(pxPerSec: number): void {
  Timeline.pxPerSec = pxPerSec;
  Timeline.render();
}

type Measured = 'boxes' | 'edit' | 'everything' | 'wholeFilm' | 'allSelected';

export async function run(): Promise<Record<Measured, number>> {
  const holder = document.createElement('div');
  holder.style.cssText = 'position: fixed; inset: 0; overflow: hidden';
  document.body.append(holder);
  const boxes = await fastest(ROUNDS, () => drawBoxes(holder));
  // Gone before the timeline is measured, or its thousand boxes would take part in the layouts
  // that follow.
  holder.remove();

  Timeline.init();
  openLargeProject();
  Timeline.render();
  // Clip 25 of a track starts at 25 × 4 = 100 seconds, so this brings the clip that is renamed
  // below into view. It comes after the first render, because there must be something to scroll.
  Timeline.els.scroll.scrollLeft = timeToX(100);
  const clip = S.project.tracks[5].clips[25];
  const edit = await fastest(ROUNDS, (round) => {
    clip.name = `Take ${round}`;
    Timeline.render();
  });
  const everything = await fastest(ROUNDS, (round) => zoomTo(40 + (round % 2)));
  // The zoom at which the whole project just fits: 336 seconds in a view of 1344 px give 4 px a
  // second. The rounds switch between that and 0.1 less.
  const toFit = Timeline.els.scroll.clientWidth / S.totalDuration();
  const wholeFilm = await fastest(ROUNDS, (round) => zoomTo(toFit - (round % 2) / 10));
  // The same zooms as for `everything`, so that the difference between the two figures comes from
  // the selection.
  S.select(S.project.tracks.flatMap(({ clips }) => clips.map(({ id }) => id)));
  const allSelected = await fastest(ROUNDS, (round) => zoomTo(40 + (round % 2)));
  return { boxes, edit, everything, wholeFilm, allSelected };
}
