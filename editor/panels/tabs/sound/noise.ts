// Takes the noise out of a clip's sound, and lets the user hear the difference.
import { I18N } from '../../../i18n/i18n';
import { CleanSound } from '../../../jobs/clean-sound/clean-sound';
import type { Clip } from '../../../model/types';
import { AudioEng } from '../../../sound/audio-eng';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _btnRow, _select, checkBox, type Option } from '../../kit/simple';
import type { Shown } from '../tab';

const modeOf = ({ audio }: Clip): string => audio.denoiseMode ?? 'std';

function compare(section: HTMLElement, { clip, media }: Shown): void {
  const { denoisePath } = clip.audio;
  if (!clip.audio.denoise || !denoisePath || !media) return;
  const original = (): void =>
    AudioEng.playCompare(AudioEng.srcPathFor(clip, media), clip.in, I18N.t('prop.compareOriginalLabel'));
  const clean = (): void => {
    const mode = AudioEng.denoiseModeName(modeOf(clip)) || I18N.t('prop.modeStandardFallback');
    const start = Math.max(0, clip.in - AudioEng.denoiseOff(clip));
    AudioEng.playCompare(denoisePath, start, I18N.t('prop.compareAfterDenoisePrefix') + mode);
  };
  _btnRow(section, [
    [I18N.t('prop.btn.original'), original],
    [I18N.t('prop.btn.afterDenoise'), clean, 'accent'],
  ]);
  _hint(section, I18N.t('propHint.denoiseWaveformExplain'));
}

export function noise(box: HTMLElement, shown: Shown): void {
  const { clip } = shown;
  const section = _section(box, `🤫 ${I18N.t('propSection.denoise')}`, 'Odszumianie');
  checkBox(
    section,
    I18N.t('prop.denoiseCheck'),
    () => clip.audio.denoise,
    (on) => void CleanSound.setDenoise(shown, on),
  );
  const modes = AudioEng.DENOISE_MODES.map(([id, name]): Option => [id, I18N.t(name)]);
  const choose = (mode: string): void => {
    // The job stores the mode once its sound is there.
    if (clip.audio.denoise) void CleanSound.setDenoise(shown, true, mode);
    else clip.audio.denoiseMode = mode;
  };
  _select(section, I18N.t('prop.mode'), modes, () => modeOf(clip), choose);
  compare(section, shown);
  _hint(section, I18N.t('propHint.denoiseModesExplain'));
}
