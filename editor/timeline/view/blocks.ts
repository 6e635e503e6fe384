// The block of a clip on its track's row.
import { el, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { hasSound } from '../../media/kinds';
import { Media } from '../../media/media';
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { Clip, MediaItem, TimelineTrack } from '../../model/types';
import { mediaOf } from '../../playback/frames';
import { Transitions } from '../../preview/transitions/transitions';
import { badges } from './badges';
import { placeBlock } from './block-place';
import { BESIDE_EDGE, pictureFades, placeTexts, soundFades, volumeLine } from '../gestures/controls';
import { blockKindOf } from '../kinds';
import { blockLabel } from './label';
import { markers } from './markers';
import { keepRenaming } from '../menus/rename';
import { timeToX } from './scale';
import { waveOf } from './waves';

/** In a narrower block no picture can be made out, and no edge be met. */
const WIDTH_FOR_PARTS = 16;
/** In a narrower block texts would be cut to nothing. */
const WIDTH_FOR_TEXT = 32;
/** In a narrower block the fade handles would lie on each other. */
const WIDTH_FOR_FADES = 2 * BESIDE_EDGE + 12;
/** The label of a wider block stays in view when its start doesn't; costly where it isn't needed. */
const WIDTH_TO_FOLLOW = 300;

/** What gives the block its colours. */
function kindOf(clip: Clip, track: TimelineTrack, media: MediaItem | undefined): string {
  if (S.isCompound(clip)) return 'compound';
  if (clip.type === 'pwidget') {
    return blockKindOf(clip)?.fault(clip) === 'missing' ? 'pwidget missing' : 'pwidget';
  }
  if (clip.text?.widget) return 'widget';
  if (clip.type === 'bg' || clip.type === 'text') return clip.type;
  if (clip.type === 'shape' || clip.type === 'censor' || clip.type === 'logic') return 'shape';
  if (media?.missing) return 'missing';
  if (track.type === 'audio') return 'audio';
  return media?.type ?? 'video';
}

/** By the picture's address: a copy spares reading the address again, which may hold the whole picture. */
const strips = new Map<string, HTMLElement>();
const MAX_STRIPS = 500;

function thumbnails(clip: Clip, media: MediaItem | undefined): Node[] {
  const address = media?.thumb && !S.isCompound(clip) ? Media.clipThumb(clip, media) : '';
  if (!address) return [];
  let strip = strips.get(address);
  if (!strip) {
    strip = el('div', 'clip-thumbs');
    // Without the characters that would end the address.
    strip.style.backgroundImage = `url("${address.replace(/["\\\n\r\f]/g, encodeURIComponent)}")`;
    if (strips.size >= MAX_STRIPS) strips.clear();
    strips.set(address, strip);
  }
  return [strip.cloneNode()];
}

function badgeRow(clip: Clip, wave: SVGElement | undefined): HTMLElement[] {
  const texts = badges(clip, !!wave?.querySelector('.wave-fade'));
  if (texts.length === 0) return [];
  const row = el('div', KF.hasAny(clip) ? 'clip-badges raised' : 'clip-badges');
  row.append(...texts.map((text) => textEl('div', '', text)));
  return [row];
}

function transitionBadge(clip: Clip): HTMLElement[] {
  const { type } = clip.transition;
  if (type === 'none') return [];
  const badge = textEl('div', 'clip-transition', '⇄');
  // The project file may come from a version with more transitions.
  const transition = Transitions.byId(type);
  badge.title = I18N.t('prop.transitionPrefix') + (transition ? Transitions.name(transition) : '');
  return [badge];
}

function isAudible(clip: Clip, media: MediaItem | undefined): boolean {
  const silent = S.isCompound(clip) || clip.detached || clip.freeze || clip.type === 'text';
  return hasSound(media) && !silent;
}

export const hasParts = ({ duration }: Clip): boolean => timeToX(duration) >= WIDTH_FOR_PARTS;

/** Later parts lie on top and get the presses. */
function fill(block: HTMLElement, clip: Clip, track: TimelineTrack, media: MediaItem | undefined): void {
  if (!hasParts(clip)) return;
  const width = timeToX(clip.duration);
  const edges = [el('div', 'clip-edge'), el('div', 'clip-edge end')];
  const pictures = thumbnails(clip, media);
  if (width < WIDTH_FOR_TEXT) {
    block.append(...(pictures.length > 0 ? pictures : waveOf(clip, track, media)), ...edges);
    return;
  }
  const audible = isAudible(clip, media);
  const wave = waveOf(clip, track, media);
  block.append(
    ...pictures,
    ...wave,
    textEl('div', 'clip-label', blockLabel(clip, media)),
    ...badgeRow(clip, wave[0]),
    ...edges,
    ...markers(clip),
    ...(audible ? [volumeLine(clip)] : []),
    ...transitionBadge(clip),
  );
  if (width >= WIDTH_FOR_FADES) {
    if (audible) block.append(...soundFades(clip));
    if (track.type !== 'audio' && !clip.audioOnly) block.append(...pictureFades(clip, audible));
  }
  placeTexts(block, clip);
  block.classList.toggle('long', width > WIDTH_TO_FOLLOW);
}

export function _clipEl(clip: Clip, track: TimelineTrack): HTMLElement {
  const media = mediaOf(clip);
  const selected = S.selection.includes(clip.id) ? ' selected' : '';
  const block = el('div', `clip ${kindOf(clip, track, media)}${selected}`);
  block.dataset.clip = clip.id;
  placeBlock(block, clip);
  fill(block, clip, track, media);
  keepRenaming(clip, block);
  return block;
}
