// What a clip is called, for the headline of the panel and for other editors of a single clip.
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import type { Clip, MediaItem } from '../model/types';
import { Shapes } from '../text/shapes/shapes';
import { panelKinds } from './kinds';

export interface ElementInfo {
  name: string;
  /** The kind of element, in words. */
  type: string;
  colour: string;
  icon: string;
}

const LOOKS = {
  text: { icon: '🅃', colour: 'hsl(275 75% 70%)' },
  censor: { icon: '⬛', colour: 'hsl(0 78% 66%)' },
  frame: { icon: '🖼️', colour: 'hsl(200 80% 62%)' },
  shape: { icon: '🔷', colour: 'hsl(200 80% 62%)' },
  bg: { icon: '🎨', colour: 'hsl(280 62% 66%)' },
  logo: { icon: '🏷️', colour: 'hsl(45 88% 60%)' },
  compound: { icon: '🎞️', colour: 'hsl(160 70% 58%)' },
  audio: { icon: '🎵', colour: 'hsl(205 82% 62%)' },
  gif: { icon: '🎞️', colour: 'hsl(168 72% 55%)' },
  video: { icon: '🎬', colour: 'hsl(168 72% 55%)' },
  image: { icon: '🖼️', colour: 'hsl(45 88% 60%)' },
};
type Kind = keyof typeof LOOKS;

function kindOf(clip: Clip, media?: MediaItem): Kind | null {
  if (clip.type === 'shape') return clip.shape?.kind === 'frame' ? 'frame' : 'shape';
  if (clip.type === 'text' || clip.type === 'censor' || clip.type === 'bg') return clip.type;
  if (clip._logo) return 'logo';
  if (S.isCompound(clip)) return 'compound';
  if (!media) return null;
  return clip.audioOnly ? 'audio' : media._gif ? 'gif' : media.type;
}

/** These three are the same in every language. */
const typeName = (kind: Kind): string =>
  kind === 'logo' || kind === 'audio' || kind === 'gif' ? kind : I18N.t(`prop.elType.${kind}`);

const NAME_LENGTH = 46;

function nameOf(clip: Clip, kind: Kind | null, media?: MediaItem): string {
  switch (kind) {
    case 'text': {
      const words = (clip.text?.content ?? '').replace(/\s+/g, ' ').trim();
      return words.slice(0, NAME_LENGTH) || I18N.t('prop.textFallback');
    }
    case 'censor':
      return I18N.t('prop.censorName');
    case 'frame':
    case 'shape':
      return Shapes.title(clip.shape);
    case 'bg':
      return I18N.t('prop.bgName');
    case 'logo':
      return media?.name ?? I18N.t('prop.logoFallback');
    case 'compound':
      return media?.name ?? I18N.t('prop.compoundClipFallback');
    default:
      return media?.name ?? I18N.t('prop.elementFallback');
  }
}

const WIDGET_COLOUR = 'hsl(36 92% 62%)';

/** Widgets say themselves what they are. */
function widgetInfo(clip: Clip): ElementInfo | null {
  const kind = clip.type === 'pwidget' ? 'pwidget' : clip.text?.widget ? 'widget' : null;
  const info = kind && panelKinds[kind]?.info(clip);
  return info ? { ...info, type: I18N.t(`prop.elType.${kind}`), colour: WIDGET_COLOUR } : null;
}

/** A name that the user gave the clip wins. */
export function _elementInfo(clip: Clip, media?: MediaItem): ElementInfo {
  const own = clip.name?.trim();
  const widget = widgetInfo(clip);
  if (widget) return { ...widget, name: own || widget.name };
  const kind = kindOf(clip, media);
  const name = own || nameOf(clip, kind, media);
  if (!kind) return { name, type: clip.type || '—', colour: 'var(--accent)', icon: '📎' };
  return { name, type: typeName(kind), ...LOOKS[kind] };
}
