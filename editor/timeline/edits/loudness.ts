// Evens out how loud the selected clips are.
import type { SoundLevels } from '../../../common/media-records';
import { zx } from '../../base/bridge';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { hasSound } from '../../media/kinds';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { Playback } from '../../playback/playback';
import { decibels } from '../../sound/clip-sound';
import { _analysisSource, correction, type NormMode } from '../../sound/loudness';
import { isHeard } from '../../sound/mix/mix-jobs';
import { watchCuts } from '../placing/pieces';
import { fitClips, sayWhyNot, unlockedSelection } from './groups';

/** dB that don't show in what the user reads. */
const SAME = 0.05;

/** "+3.0 dB", or "+3.0 … +6.0 dB" when the clips needed different ones. */
function rangeText(corrections: number[]): string {
  const [least, most] = [Math.min(...corrections), Math.max(...corrections)];
  const ends = most - least < SAME ? [least] : [least, most];
  return I18N.figures(`${ends.map(decibels).join(' … ')} dB`);
}

/** By the clips' ids, without those that have no sound of their own. */
async function measure(chosen: Clip[]): Promise<Map<string, SoundLevels | null>> {
  const { project } = S;
  const measured = new Map<string, SoundLevels | null>();
  for (const [i, clip] of chosen.entries()) {
    if (S.project !== project) break;
    U.toast(I18N.t('audio.analyzingProgress', { i: i + 1, n: chosen.length }));
    const source = await _analysisSource(clip);
    if (!source) continue;
    const { path, ...stretch } = source;
    measured.set(clip.id, await zx.audioLevels(path, stretch).catch(() => null));
  }
  return measured;
}

/** In one undo step, once all of the selected clips are measured. */
async function normalizeSelected(mode: NormMode = 'loudness'): Promise<void> {
  const chosen = unlockedSelection()
    .map(({ clip }) => clip)
    .filter(isHeard);
  if (chosen.length === 0) {
    const isMuted = unlockedSelection().some(({ clip }) => clip.volume === 0);
    return sayWhyNot(isMuted ? 'audio.normalizeAllSilent' : 'audio.selectClipsWithSound');
  }
  if (Playback.playing) Playback.pause();

  const pieces = watchCuts(chosen);
  // Those that are cut meanwhile are measured whole, and stay as loud on both sides of the cut.
  const measured = await Media.beforeEdit(measure(chosen.map((clip) => ({ ...clip }))));
  if (!measured || pieces().size === 0) return;
  const clips = [...pieces()].filter(([clip, id]) => measured.has(id) && isHeard(clip));
  const ids = new Set(clips.map(([, id]) => id));
  const corrections = new Map<string, number>();
  for (const id of ids) {
    const levels = measured.get(id);
    const db = levels ? correction(levels, mode) : null;
    if (db !== null) corrections.set(id, db);
  }
  if (corrections.size === 0) {
    const isSilence = [...measured.values()].some((levels) => levels !== null);
    return U.toast(I18N.t(isSilence ? 'audio.normalizeAllSilent' : 'audio.normalizeFailed'), true);
  }

  S.edit(() => {
    for (const [clip, id] of clips) {
      const db = corrections.get(id);
      if (db === undefined) continue;
      clip.volume = 1;
      Object.assign(clip.audio, { gain: 10 ** (db / 20), normalized: true, normMode: mode });
    }
  });
  Playback.refreshGains();
  redraw('panel');
  const done = I18N.t(mode === 'loudness' ? 'audio.loudnessEqualizedN' : 'audio.peaksNormalizedN', {
    n: corrections.size,
    range: rangeText([...corrections.values()]),
  });
  const silent = ids.size - corrections.size;
  U.toast(silent > 0 ? `${done} ${I18N.t('audio.normalizeSkippedSilent', { n: silent })}` : done);
}

/** On the selected clips with sound, else on the given one; the caller holds the edit. */
function resetNormalization(clip: Clip): void {
  const hasOwnSound = ({ mediaId }: Clip) => hasSound(S.mediaById(mediaId));
  for (const { audio } of fitClips(clip, hasOwnSound)) Object.assign(audio, { gain: 1, normalized: false });
  Playback.refreshGains();
}

export const Loudness = { normalizeSelected, resetNormalization };
