// Takes the noise out of a clip's sound, and lets the user hear the difference.
import { redraw } from '../../../base/redraw';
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

/** By clip id: modes whose sound is still being made. The job stores a mode with its sound. */
const wishes = new Map<string, { mode: string }>();

async function changeMode(shown: Shown, mode: string): Promise<void> {
  const { id } = shown.clip;
  const wish = { mode };
  wishes.set(id, wish);
  await CleanSound.setDenoise(shown, true, mode);
  // The user may have chosen another one meanwhile.
  if (wishes.get(id) === wish) wishes.delete(id);
  redraw('panel');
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
    if (clip.audio.denoise) void changeMode(shown, mode);
    else clip.audio.denoiseMode = mode;
  };
  _select(section, I18N.t('prop.mode'), modes, () => wishes.get(clip.id)?.mode ?? modeOf(clip), choose);
  compare(section, shown);
  _hint(section, I18N.t('propHint.denoiseModesExplain'));
}
