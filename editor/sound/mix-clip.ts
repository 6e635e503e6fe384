// Adds the sound of a clip to the film's mix, piece by piece, so that a long film doesn't fill the memory.
import { clamp } from '../base/numbers';
import { endOf } from '../model/clip-span';
import type { AudioFilters } from '../model/types';
import { _buildChain, _connectChain } from './chain';
import { playClip } from './clip-playback';
import { hasFilters } from './filters';
import type { AudioJob } from './mix-jobs';
import { addSound, levelChanges } from './mix-level';
import { setPhases } from './nodes';
import { openSegment, RATE, type Stereo } from './segment-file';

/** What of a job lies in the range that is mixed. */
export interface Part {
  /** Seconds of the mix. */
  from: number;
  to: number;
  /** Seconds of the clip's source. */
  a: number;
  b: number;
  speed: number;
}

/** Seconds of the source. */
const SHORTEST = 0.01;
/** Frames that are mixed at a time. */
const PIECE = 30 * RATE;
/** Frames after which the largest room and the last echo have died away. */
const RINGING = 5 * RATE;

/** Null when nothing of the job is heard in the `length` seconds from `rangeStart` on. */
export function partInRange(
  { clip, start, duration }: AudioJob,
  rangeStart: number,
  length: number,
): Part | null {
  const speed = clip.speed || 1;
  const begin = start - rangeStart;
  const from = Math.max(0, begin);
  const to = Math.min(length, begin + duration);
  const a = (clip.in || 0) + (from - begin) * speed;
  const b = a + (to - from) * speed;
  return clip.freeze || b - a <= SHORTEST ? null : { from, to, a, b, speed };
}

/** `source` holds the part's sound from its second `off` on. Each piece is made when `inTurn` lets it. */
export async function mixClip(
  mix: AudioBuffer,
  { clip, uncut }: AudioJob,
  { from, a, b, speed }: Part,
  source: { path: string; off: number },
  inTurn: (job: () => Promise<void>) => Promise<void>,
): Promise<void> {
  const file = await openSegment(source.path);
  const begin = clamp((a - source.off) * RATE, 0, file.frames);
  const end = Math.min(begin + (b - a) * RATE, file.frames);
  const dry = playClip(file, begin, end, from * RATE, speed);

  const local = clip.start - uncut.start + (a - (clip.in || 0)) / speed;
  const fadedAt = from + (end - begin) / speed / RATE + endOf(uncut) - endOf(clip);
  const levels = levelChanges(uncut, local, from, Math.min(mix.duration, fadedAt));

  const { filters } = clip.audio;
  const ringing = hasFilters(filters) ? RINGING : 0;
  const last = Math.min(mix.length, dry.to + ringing);
  const pieces = [];
  for (let start = dry.from; start < last; start += PIECE)
    pieces.push(
      inTurn(async () => {
        const stop = Math.min(start + PIECE, last);
        // What still rings from before belongs to the piece.
        const early = Math.max(dry.from, start - ringing);
        const sound = await dry.read(early, Math.min(stop, dry.to));
        const heard = ringing ? await filter(sound, filters, early, stop - early) : sound;
        addSound(mix, start, heard.map((side) => side.subarray(start - early)) as Stereo, levels);
      }),
    );
  await Promise.all(pieces);
}

/** `length` frames of a sound that begins at frame `start` of the mix, after the clip's filters and effects. */
async function filter(sound: Stereo, filters: AudioFilters, start: number, length: number): Promise<Stereo> {
  const graph = new OfflineAudioContext(2, length, RATE);
  const buffer = new AudioBuffer({ length: sound[0].length, numberOfChannels: 2, sampleRate: RATE });
  for (const [side, samples] of sound.entries()) buffer.copyToChannel(samples, side);
  const source = new AudioBufferSourceNode(graph, { buffer });
  const chain = _buildChain(graph, filters);
  // Effects that sway do so in step through the whole film, also over a cut.
  setPhases(chain, start / RATE);
  _connectChain(source, chain).connect(graph.destination);
  source.start();
  const heard = await graph.startRendering();
  return [heard.getChannelData(0), heard.getChannelData(1)];
}
