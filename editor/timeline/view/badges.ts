// The small chips on a clip's block that tell what has been changed on the clip.
import { I18N, type TextKey } from '../../i18n/i18n';
import { strengthOf, smoothOf } from '../../model/clips/clip-span';
import { KF } from '../../model/keyframes';
import type { Clip } from '../../model/types';
import { decibels, filtersActive, normDb } from '../../sound/clip-sound';
import { blockKindOf } from '../kinds';

/**
 * A Map knows only the keys put into it, so a mode such as 'constructor' finds nothing. For a mode
 * that isn't listed, or none at all, badges() falls back to the standard text.
 */
const DENOISE_TEXTS = new Map<string | undefined, TextKey>([
  ['strong', 'tl.badgeDenoiseStrong'],
  ['wind', 'tl.badgeDenoiseWind'],
  ['voice', 'tl.badgeDenoiseVoice'],
]);

/**
 * A clip whose type has no registered block kind yields false here, just as one without a fault
 * does, and badges() drops it. Any fault other than 'missing' is shown with the logic text.
 */
function fault(clip: Clip): string | false {
  const found = blockKindOf(clip)?.fault(clip);
  if (!found) return false;
  return `⚠ ${I18N.t(found === 'missing' ? 'pwidget.badgeMissing' : 'pwidget.badgeLogic')}`;
}

/** "2x", "1.25x" */
const speed = (factor: number): string => I18N.figures(`${Number(factor.toFixed(2))}x`);

/** In the order in which they are shown. The fades of a sound need none where its wave shows them. */
export function badges(clip: Clip, waveShowsFades = false): string[] {
  // t is taken off I18N and called on its own, so it must not rely on this.
  const { t } = I18N;
  const { audio, videoFade } = clip;
  const texts = [
    clip.groupId && '🔗',
    fault(clip),
    clip.speed && clip.speed !== 1 && speed(clip.speed),
    clip.reversed && `⏪${t('tl.badgeReverse')}`,
    strengthOf(clip) && `🎯${t('tl.badgeStab')}`,
    smoothOf(clip) > 0 && `🐢${t('tl.badgeSmooth')}`,
    audio.denoise && `🔇${t(DENOISE_TEXTS.get(audio.denoiseMode) ?? 'tl.badgeDenoiseStd')}`,
    audio.normalized && `🔊${t('tl.badgeNormalized')} ${I18N.figures(decibels(normDb(clip)))}`,
    filtersActive(clip) && `🎛${t('tl.badgeFilters')}`,
    clip.detached && t('tl.badgeNoAudio'),
    clip.audioOnly && '🎬→🎵',
    !waveShowsFades && (audio.fadeIn > 0 || audio.fadeOut > 0) && '⟋fade',
    (videoFade.in > 0 || videoFade.out > 0) && '⟋vid',
    clip.effects.preset && '✨',
    clip.fx.type !== 'none' && '🌀fx',
    clip.overlayFx.type !== 'none' && '❄',
    KF.hasAny(clip) && '◆anim',
    clip.chroma.enabled && '🟢key',
    clip.bgRemove && '🧍',
    clip.mask.type !== 'none' && `◐${t('tl.badgeMask')}`,
  ];
  // Each entry is either a text or something falsy, such as false, undefined, an empty string or a
  // speed of 0, and only texts remain. The array's order is thus the order on screen.
  return texts.filter((text) => !!text) as string[];
}
