// Runs in the editor's page: mixes clips as for an export, and shows what is heard.
import { U } from '../../editor/base/u';
import { S } from '../../editor/model/s';
import type { Clip, MediaItem } from '../../editor/model/types';
import { Media } from '../../editor/media/media';
import { Playback } from '../../editor/playback/playback';
import { Preview } from '../../editor/preview/preview';
import { AudioEng } from '../../editor/sound/audio-eng';

/** A clip by what is special about it. */
export interface MixedClip extends Partial<Omit<Clip, 'audio' | 'children'>> {
  /** The path of its file, also its media's id and name. */
  file?: string;
  audio?: Partial<Clip['audio']>;
  /** Sound filters and effects. */
  filters?: Partial<Clip['audio']['filters']>;
  children?: MixedClip[];
}

const RATE = 48_000;

let sound: AudioBuffer;

function toClip({ file, audio, filters, children, ...fields }: MixedClip): Clip {
  const clip = S.makeClip(file ? { id: file, type: 'audio' } : null, 0, 1);
  Object.assign(clip.audio, audio);
  Object.assign(clip.audio.filters, filters);
  return Object.assign(clip, fields, children && { children: children.map(toClip) });
}

const filesOf = (clips: MixedClip[]): string[] =>
  clips.flatMap(({ file, children = [] }) => [...(file ? [file] : []), ...filesOf(children)]);

/** Each list of clips is a track. Answers what the mix tells of itself. */
export async function mix(tracks: MixedClip[][], seconds: number, rangeStart?: number) {
  S.newProject();
  S.media = [...new Set(filesOf(tracks.flat()))].map(
    (path) => ({ id: path, path, type: 'audio', url: U.toFileURL(path) }) as MediaItem,
  );
  for (const item of S.media) item.missing = !(await zx.fileExists(item.path));
  S.project.tracks = tracks.map((clips) => ({ ...S.makeTrack('audio', ''), clips: clips.map(toClip) }));
  const before = JSON.stringify(S.project);
  const progress: number[] = [];
  sound = await AudioEng.renderMix(seconds, (done) => progress.push(done), rangeStart);
  if (JSON.stringify(S.project) !== before) throw new Error('The mix has changed the project');
  return { ...AudioEng.ostatniMiks, progress };
}

/** What is heard on one side between two seconds of the mix. */
export const heard = (from: number, to: number, side = 0): number[] =>
  Array.from(sound.getChannelData(side).subarray(Math.round(from * RATE), Math.round(to * RATE)));

function listenTo(source: AudioNode): AnalyserNode {
  const analyser = new AnalyserNode(source.context, { fftSize: 8192, smoothingTimeConstant: 0 });
  source.connect(analyser);
  return analyser;
}

function spectrum(analyser: AnalyserNode): Float32Array {
  const levels = new Float32Array(analyser.frequencyBinCount);
  analyser.getFloatFrequencyData(levels);
  return levels;
}

/** The strongest tone that the preview's player gives from this second of a file on, in Hz. */
export async function toneAt(path: string, second: number): Promise<number> {
  const { url } = (await Media.importPath(path, 'heard'))!;
  const ctx = AudioEng.ensureCtx();
  const player = new Audio(url);
  const analyser = listenTo(ctx.createMediaElementSource(player));
  player.currentTime = second;
  await player.play();
  let levels: Float32Array;
  do {
    await new Promise(requestAnimationFrame);
    levels = spectrum(analyser);
  } while (Math.max(...levels) < -30);
  player.pause();
  return (levels.indexOf(Math.max(...levels)) * ctx.sampleRate) / analyser.fftSize;
}

/** A player that catches up with the clock is off its pitch by so much. */
const REACH = [0.95, 1.05];

/**
 * Plays the mixed project in the preview, and beside it the mix. Answers by how many dB each of these tones is louder
 * in the preview. The loudest moment counts: on a busy machine sound drops out.
 */
export async function louderInPreview(tones: number[]): Promise<number[]> {
  Preview.ctx = document.createElement('canvas').getContext('2d')!;
  const ctx = AudioEng.ensureCtx();
  const film = new AudioBufferSourceNode(ctx, { buffer: sound });
  const sources = [AudioEng.master!, film].map((source) => ({
    analyser: listenTo(source),
    loudest: tones.map(() => -Infinity),
  }));
  Playback.seek(0);
  film.start();
  Playback.play();
  while (Playback.playing) {
    await new Promise(requestAnimationFrame);
    for (const { analyser, loudest } of sources) {
      const levels = spectrum(analyser);
      for (const [i, tone] of tones.entries()) {
        const [from, to] = REACH.map((part) => (part * tone * analyser.fftSize) / ctx.sampleRate);
        const power = levels.subarray(from, to).reduce((sum, level) => sum + 10 ** (level / 10), 0);
        loudest[i] = Math.max(loudest[i], 10 * Math.log10(power));
      }
    }
  }
  const [preview, mixed] = sources;
  AudioEng.master!.disconnect(preview.analyser);
  return tones.map((_, i) => preview.loudest[i] - mixed.loudest[i]);
}
