// Adds the sound of a clip to the film's mix, piece by piece, so that a long film doesn't fill the memory.
import { clamp } from '../../base/values/numbers';
import { endOf } from '../../model/clips/clip-span';
import type { AudioFilters } from '../../model/types';
import { _buildChain, _connectChain } from '../filters/chain';
import { playClip } from './clip-playback';
import { hasFilters } from '../filters/filters';
import type { AudioJob, JobPart } from './mix-jobs';
import { addSound, levelChanges } from './mix-level';
import { setPhases } from '../filters/nodes';
import { RATE } from '../rate';
import { openSegment, type Stereo } from './segment-file';

/** Frames of the source that are mixed at a time. */
const PIECE = 30 * RATE;
/** Frames after which the largest room and the last echo have died away. */
const RINGING = 5 * RATE;

/** `source` holds the part's sound from its second `off` on. Each piece is made when `inTurn` lets it. */
export async function mixClip(
  mix: AudioBuffer,
  { clip, uncut }: AudioJob,
  { from, a, b, speed, age }: JobPart,
  source: { path: string; off: number },
  inTurn: (job: () => Promise<void>) => Promise<void>,
): Promise<void> {
  const file = await openSegment(source.path);
  const begin = clamp((a - source.off) * RATE, 0, file.frames);
  const end = Math.min(begin + (b - a) * RATE, file.frames);
  const dry = playClip(file, begin, end, from * RATE, speed);

  const heard = (end - begin) / RATE / speed;
  // A compound clip may end before the child does: the child's fade-out then doesn't end with what is heard.
  const fadedAt = Math.min(mix.duration, from + heard + endOf(uncut) - endOf(clip));
  const levels = levelChanges(uncut, age, from, fadedAt);

  const { filters } = clip.audio;
  const ringing = hasFilters(filters) ? RINGING : 0;
  const last = Math.min(mix.length, dry.to + ringing);
  const length = Math.ceil(PIECE / Math.max(1, speed));
  const pieces = [];
  for (let start = dry.from; start < last; start += length)
    pieces.push(
      inTurn(async () => {
        const stop = Math.min(start + length, last);
        // What still rings from before belongs to the piece.
        const early = Math.max(dry.from, start - ringing);
        const sound = await dry.read(early, Math.min(stop, dry.to));
        const result = ringing ? await filter(sound, filters, early, stop - early) : sound;
        addSound(mix, start, result.map((side) => side.subarray(start - early)) as Stereo, levels);
      }),
    );
  await Promise.all(pieces);
}

/** `length` frames of a sound that begins at frame `start` of the mix, after the clip's filters and effects. */
async function filter(sound: Stereo, filters: AudioFilters, start: number, length: number): Promise<Stereo> {
  const graph = new OfflineAudioContext(2, length, RATE);
  // As long as the whole: at the end of a source the browser stops what still rings.
  const buffer = new AudioBuffer({ length, numberOfChannels: 2, sampleRate: RATE });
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
