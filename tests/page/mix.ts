// Runs in the editor's page: mixes clips as for an export, and shows what is heard.
import { S } from '../../editor/model/s';
import type { Clip, MediaItem } from '../../editor/model/types';
import { Media } from '../../editor/media/media';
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
    (path) => ({ id: path, path, type: 'audio' }) as MediaItem,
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

/** The strongest tone that the preview's player gives from this second of a file on, in Hz. */
export async function toneAt(path: string, second: number): Promise<number> {
  const { url } = (await Media.importPath(path, 'heard'))!;
  const ctx = AudioEng.ensureCtx();
  const player = new Audio(url);
  const analyser = new AnalyserNode(ctx, { fftSize: 8192, smoothingTimeConstant: 0 });
  ctx.createMediaElementSource(player).connect(analyser);
  player.currentTime = second;
  await player.play();
  const levels = new Float32Array(analyser.frequencyBinCount);
  do {
    await new Promise(requestAnimationFrame);
    analyser.getFloatFrequencyData(levels);
  } while (Math.max(...levels) < -30);
  player.pause();
  return (levels.indexOf(Math.max(...levels)) * ctx.sampleRate) / analyser.fftSize;
}
