// Runs in the editor's page: mixes projects of ten minutes.
import { zx } from '../../editor/base/bridge';
import { S } from '../../editor/model/s';
import type { Clip, MediaItem } from '../../editor/model/types';
import { AudioEng } from '../../editor/sound/audio-eng';

const SECONDS = 600;

const VOICE = { hp: 120, lp: 9000, deess: 0.3 };

/** Seven clips of a film in a row, with cleaned voices, over music. */
const usual = (film: MediaItem, music: MediaItem): Clip[][] => {
  const duration = SECONDS / 7;
  const pieces = Array.from({ length: 7 }, (_, i) => {
    const clip = { ...S.makeClip(film, i * duration, duration), in: SECONDS - (i + 1) * duration };
    Object.assign(clip.audio.filters, VOICE);
    return clip;
  });
  return [pieces, [S.makeClip(music, 0, SECONDS)]];
};

/** Eight clips of ten minutes at once. */
const full = (film: MediaItem, music: MediaItem): Clip[][] =>
  Array.from({ length: 8 }, (_, i) => [S.makeClip(i % 2 ? film : music, 0, SECONDS - i)]);

const PROJECTS = { 'Seven clips over music': usual, 'Eight clips at once': full };

async function mix(): Promise<number> {
  const start = performance.now();
  const sound = await AudioEng.renderMix(SECONDS);
  AudioEng.limitBuffer(sound);
  AudioEng.bufferToWav(sound);
  return (performance.now() - start) / 1000;
}

/** Seconds for each project, the second time with the sounds that the host has cut out before. */
export async function run(filmPath: string, musicPath: string): Promise<Record<string, number>> {
  const [film, music] = [filmPath, musicPath].map((path) => ({ id: path, path, type: 'audio' }) as MediaItem);
  S.newProject();
  S.media = [film, music];
  const seconds: Record<string, number> = {};
  for (const [name, rows] of Object.entries(PROJECTS)) {
    S.project.tracks = rows(film, music).map((clips) => ({ ...S.makeTrack('audio', ''), clips }));
    await zx.tempClean();
    seconds[name] = await mix();
    seconds[`${name}, again`] = await mix();
  }
  return seconds;
}
