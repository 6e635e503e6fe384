// What is written on a clip's block.
import { I18N } from '../../i18n/i18n';
import { isCompound } from '../../model/clips/clips';
import type { Clip, MediaItem } from '../../model/types';
import { Frames } from '../../text/frames/frames';
import { Shapes } from '../../text/shapes/shapes';
import { blockKindOf, layers } from '../kinds';

/** What the block shows until the user gives the clip a name. */
export function automaticLabel(clip: Clip, media: MediaItem | undefined): string {
  const kind = blockKindOf(clip);
  if (kind) return kind.label(clip);
  if (clip.type === 'text') return `🅃 ${clip.text?.content || I18N.t('tl.textFallback')}`;
  if (clip.type === 'censor') return I18N.t('tl.censorLabel');
  if (clip.type === 'shape') return `${Frames.isFrame(clip.shape) ? '🖼️' : '🔷'} ${Shapes.title(clip.shape)}`;
  if (clip.type === 'bg') return I18N.t('tl.bgLabel');
  if (isCompound(clip)) return `⧉ ${I18N.t('tl.compoundLabel')} (${clip.children.length})`;
  if (clip._logo) return `🏷️ ${media?.name ?? I18N.t('tl.logoFallback')}`;
  return media?.name ?? '—';
}

export function blockLabel(clip: Clip, media: MediaItem | undefined): string {
  const label = clip.name?.trim() || automaticLabel(clip, media);
  const layer = layers.nameOf(clip) ?? '';
  const whole = label.endsWith(layer) ? label : `${label} · ${layer}`;
  return clip.freeze ? `❄ ${whole}` : whole;
}
