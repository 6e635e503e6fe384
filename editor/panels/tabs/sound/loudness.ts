// Evens out how loud clips are, and lines up cameras by what they heard.
import { redraw } from '../../../base/redraw';
import { textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { AudioEng } from '../../../sound/audio-eng';
import { decibels } from '../../../sound/clip-sound';
import { syncSelected } from '../../../timeline/edits/commands';
import { Loudness } from '../../../timeline/edits/loudness';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _btnRow } from '../../kit/simple';

export function sync(box: HTMLElement): void {
  const section = _section(box, `🔗 ${I18N.t('propSection.syncAudio')}`, 'Synchronizacja kamer');
  const look = S.selectedClips().length > 1 ? 'accent' : 'ghost';
  _btnRow(section, [[I18N.t('prop.btn.syncAudio'), () => void syncSelected(), look]]);
  _hint(section, I18N.t('propHint.syncAudio'));
}

/** Nobody sees less of the volume than this. */
const SAME_VOLUME = 0.005;

function note(clip: Clip): string {
  const db = I18N.figures(decibels(AudioEng.normDb(clip)).replace(/\.0$/, ''));
  const correction = I18N.t('prop.normalizedCorrection', { db });
  if (Math.abs(clip.volume - 1) <= SAME_VOLUME) return correction;
  return `${correction} · ${I18N.t('prop.normalizedPlusVolume', { v: Math.round(clip.volume * 100) })}`;
}

export function loudness(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `📶 ${I18N.t('propSection.normalize')}`, 'Normalizacja głośności');
  if (clip.audio.normalized) section.append(textEl('p', 'hint', note(clip)));
  _btnRow(section, [
    [I18N.t('prop.btn.equalizeLoudness'), () => void Loudness.normalizeSelected('loudness'), 'accent'],
    [I18N.t('prop.btn.normalizePeak'), () => void Loudness.normalizeSelected('peak')],
  ]);
  const reset = (): void => {
    step(() => Loudness.resetNormalization(clip));
    redraw('panel');
  };
  _btnRow(section, [[I18N.t('prop.btn.reset'), reset]]);
  _hint(section, I18N.t('propHint.normalizeExplain'));
}
