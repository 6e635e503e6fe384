// Runs in the editor's page: plays a film that flashes and beeps each second, and takes the times of both.
import { S } from '../../editor/model/s';
import type { Clip, MediaItem } from '../../editor/model/types';
import { _activeAV } from '../../editor/playback/active';
import { Playback } from '../../editor/playback/playback';
import { Preview } from '../../editor/preview/preview';
import { AudioEng } from '../../editor/sound/audio-eng';

const LENGTH = 12;
/** Between the greys of two frames. */
const GREY_STEP = 60;
const film = { id: 'film', type: 'video', duration: 30, fps: 30, hasAudio: true } as MediaItem;

/** Clips one after the other, each written as its seconds and what is special about it. */
function row(...parts: [number, Partial<Clip>?][]): Clip[] {
  let start = 0;
  let source = 0.5;
  return parts.map(([duration, changes]) => {
    const clip: Clip = { ...S.makeClip(film, start, duration), in: source, ...changes };
    start += duration;
    if (!clip.freeze) source += duration * clip.speed;
    return clip;
  });
}

const PROJECTS: Record<string, { rows: Clip[][]; jump?: number }> = {
  'One film': { rows: [row([LENGTH])] },
  'Cuts, a still and other speeds': {
    rows: [row([1.7], [1.7], [1, { freeze: true }], [1.7], [2.4, { speed: 2 }], [3.5, { speed: 0.5 }])],
  },
  'Sound in a clip of its own': {
    rows: [row([LENGTH, { detached: true }]), row([LENGTH, { audioOnly: true }])],
  },
  'The same, with a jump': {
    rows: [row([LENGTH, { detached: true }]), row([LENGTH, { audioOnly: true }])],
    jump: 4.3,
  },
};

const wait = (ms: number): Promise<void> => new Promise((done) => setTimeout(done, ms));

const LOUD = 0.1;
const SILENCE_SECONDS = 0.15;
const BLOCK = 512;

/** Adds to `beeps` when each of them leaves the speakers, in milliseconds of the clock. */
async function listen(beeps: number[]): Promise<void> {
  const ctx = AudioEng.ensureCtx();
  // The page may load no code for a worklet. This older way tells all times with the same error.
  const listener = ctx.createScriptProcessor(BLOCK, 1, 1);
  const known = ctx.currentTime + 1;
  let error: number | undefined;
  let loudAt = -1;
  listener.addEventListener('audioprocess', ({ inputBuffer, playbackTime }) => {
    for (const [i, sample] of inputBuffer.getChannelData(0).entries()) {
      if (Math.abs(sample) < LOUD) continue;
      const now = playbackTime + i / ctx.sampleRate;
      if (now - loudAt > SILENCE_SECONDS) {
        error ??= now - known;
        const { contextTime = 0, performanceTime = 0 } = ctx.getOutputTimestamp();
        beeps.push(performanceTime + (now - error - contextTime) * 1000);
      }
      loudAt = now;
    }
  });
  AudioEng.master!.connect(listener).connect(ctx.destination);
  const beep = new OscillatorNode(ctx, { frequency: 1000 });
  beep.connect(AudioEng.master!);
  beep.start(known);
  beep.stop(known + 0.1);
  await wait(2000);
}

interface Seen {
  /** When each flash was drawn. */
  flashes: number[];
  /** How many of the film's own frames the longest picture stood. */
  longest: number;
}

/** The left half of the film flashes, the right half changes its grey with every frame. */
async function watch(jump?: number): Promise<Seen> {
  const flashes: number[] = [];
  let longest = 0;
  let wasBright = false;
  let lastGrey: number | undefined;
  let since = 0;
  let jumped = false;
  Playback.play();
  while (Playback.playing) {
    await new Promise(requestAnimationFrame);
    const now = performance.now();
    const [left, right] = [4, 12].map((x) => Preview.ctx.getImageData(x, 8, 1, 1).data[0]);
    const isBright = left > 128;
    const grey = Math.round(right / GREY_STEP);
    if (isBright && !wasBright) flashes.push(now);
    wasBright = isBright;
    const [{ clip } = {}] = _activeAV(S.playhead);
    const stands = grey === lastGrey && clip && !clip.freeze;
    if (stands) longest = Math.max(longest, ((now - since) / 1000) * film.fps * clip.speed);
    else since = now;
    lastGrey = grey;
    if (jump && !jumped && S.playhead > jump) {
      jumped = true;
      Playback.seek(jump + 2);
    }
  }
  return { flashes, longest };
}

export interface Result {
  /** Milliseconds by which each beep is heard after its flash. */
  late: number[];
  longest: number;
}

/** By the projects' names. */
export async function run(address: string): Promise<Record<string, Result>> {
  film.url = address;
  const canvas = Object.assign(document.createElement('canvas'), { width: 16, height: 16 });
  Preview.ctx = canvas.getContext('2d', { willReadFrequently: true })!;
  const beeps: number[] = [];
  await listen(beeps);
  const results: Record<string, Result> = {};
  for (const [name, { rows, jump }] of Object.entries(PROJECTS)) {
    S.newProject();
    S.media = [film];
    S.project.tracks = rows.map((clips, i) => ({ ...S.makeTrack(i ? 'audio' : 'video', ''), clips }));
    Playback.seek(0);
    await wait(1000);
    beeps.length = 0;
    const { flashes, longest } = await watch(jump);
    await wait(200);
    const nearest = (beep: number) =>
      flashes.map((flash) => beep - flash).sort((a, b) => Math.abs(a) - Math.abs(b))[0];
    results[name] = { late: beeps.map(nearest), longest };
  }
  return results;
}
