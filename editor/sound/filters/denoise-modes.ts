// The ways to take the noise out of a clip's sound.
import type { DenoiseMode } from '../../../common/media-records';
import { I18N, type TextKey } from '../../i18n/i18n';

/** In the order in which they are offered. */
export const DENOISE_MODES: readonly (readonly [DenoiseMode, TextKey])[] = [
  ['std', 'audio.denoiseModeStd'],
  ['strong', 'audio.denoiseModeStrong'],
  ['wind', 'audio.denoiseModeWind'],
  ['voice', 'audio.denoiseModeVoice'],
  ['gate', 'audio.denoiseModeGate'],
  ['voiceonly', 'audio.denoiseModeVoiceOnly'],
];

/** Projects of other versions may have modes that aren't known here. */
export function denoiseModeName(id: string): string {
  const name = DENOISE_MODES.find(([mode]) => mode === id)?.[1];
  return name ? I18N.t(name) : id;
}
