// The operations that call a job once for all clips.
import { I18N } from '../../i18n/i18n';
import { CleanSound } from '../../jobs/clean-sound/clean-sound';
import { hasSound } from '../../media/kinds';
import { strengthOf } from '../../model/clips/clip-span';
import { showsFilm } from '../../timeline/edits/groups';
import { StabFx } from '../../jobs/stab-fx';
import type { Strength } from '../../jobs/steady-film';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { AudioEng } from '../../sound/audio-eng';
import type { NormMode } from '../../sound/loudness';
import { isHeard } from '../../sound/mix/mix-jobs';
import { Loudness } from '../../timeline/edits/loudness';
import { step } from '../kit/gesture';
import { _clipKind } from '../kit/subject';
import type { Option } from '../kit/simple';
import { _setSpeed } from '../tabs/set-speed';
import type { RecipeJob } from './types';

/**
 * Goes by the clip's media, whatever the clip's own volume is.
 */
export const _hasSound = (clip: Clip): boolean => hasSound(S.mediaById(clip.mediaId));

/**
 * Fills in what the jobs share. The id is left out of the type because OPS adds it from the key in
 * JOBS.
 */
const job = (rest: Omit<RecipeJob, 'id' | 'g' | 't'>): Omit<RecipeJob, 'id'> => ({
  g: 'heavy',
  t: 'sel',
  ...rest,
});

/** A film and its detached sound are changed in turn; the other clips of each kind follow the first. */
function setSpeeds(clips: Clip[], speed: number): void {
  for (const kind of ['visual', 'audio']) {
    // Frozen clips are passed over, so with a frozen one selected ahead of a film, the film is the
    // one that leads.
    const first = clips.find((clip) => _clipKind(clip) === kind && !clip.freeze);
    if (first) _setSpeed(first, S.mediaById(first.mediaId), speed);
  }
}

/**
 * Strings, because valueFor compares choices as text; run and isDone turn them into numbers.
 */
const SPEEDS = ['0.25', '0.5', '0.75', '1', '1.5', '2', '3', '4'];

export const JOBS = {
  'do.denoise': job({
    def: '',
    slow: true,
    opts: () => [
      ['', I18N.t('recipes.optOff')],
      ...AudioEng.DENOISE_MODES.map(([id, name]): Option => [id, I18N.t(name)]),
    ],
    takes: _hasSound,
    // An empty mode means off: '' becomes false with no mode, while 'voice' becomes true with
    // 'voice'.
    run: ([clip], mode) => CleanSound.setDenoise({ clip }, mode !== '', mode || undefined),
    // For '' it is enough that denoising is off; the mode the clip may still hold is then ignored.
    // For 'voice' both the switch and the mode have to match.
    isDone: ({ audio }, mode) => audio.denoise === (mode !== '') && (!mode || audio.denoiseMode === mode),
  }),
  'do.normalize': job({
    def: 'loudness',
    slow: true,
    opts: () => [
      ['loudness', I18N.t('recipes.normLoudness')],
      ['peak', I18N.t('recipes.normPeak')],
      ['off', I18N.t('recipes.normReset')],
    ],
    // Resetting asks merely for sound in the media, while measuring also goes by isHeard, so a
    // clip can be fit for the one and not for the other.
    takes: (clip, mode) => (mode === 'off' ? _hasSound : isHeard)(clip),
    // The two branches find their clips differently: the reset is handed the first clip and
    // wrapped in a step here, while normalizeSelected gets just the mode.
    run: ([clip], mode) =>
      mode === 'off'
        ? step(() => Loudness.resetNormalization(clip))
        : Loudness.normalizeSelected(mode as NormMode),
    isDone: ({ audio }, mode) => audio.normalized === (mode !== 'off'),
  }),
  'do.stabilize': job({
    def: 'std',
    slow: true,
    opts: () => StabFx.LEVELS.map(({ id, name }) => [id, I18N.t(name)]),
    takes: showsFilm,
    run: ([clip], strength) => StabFx.setStrength({ clip }, strength as Strength),
    isDone: (clip, strength) => strengthOf(clip) === strength,
  }),
  'do.speed': job({
    def: '1',
    slow: false,
    opts: () => SPEEDS.map((speed) => [speed, I18N.figures(`${speed}×`)]),
    // Uses the same conditions by which setSpeeds picks its first clip, so a clip accepted here is
    // one that setSpeeds could lead with. Change both together.
    takes: (clip) => ['visual', 'audio'].includes(_clipKind(clip)) && !clip.freeze,
    run: (clips, speed) => setSpeeds(clips, Number(speed)),
    isDone: (clip, speed) => clip.speed === Number(speed),
  }),
};
