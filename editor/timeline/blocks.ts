// The block of a clip on its track's row.
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import type { Clip, MediaItem, TimelineTrack } from '../model/types';
import { hasSound } from '../sound/clip-sound';
import { badges } from './badges';
import { placeBlock } from './block-place';
import { pictureControls, soundControls } from './controls';
import { blockKinds } from './kinds';
import { blockLabel } from './label';
import { markers } from './markers';
import { awaitPictures } from './pictures';
import { keepRenaming } from './rename';

/** What gives the block its colours. */
function kindOf(clip: Clip, track: TimelineTrack, media: MediaItem | undefined): string {
  if (S.isCompound(clip)) return 'compound';
  if (clip.type === 'pwidget') {
    return blockKinds.get('pwidget')?.fault(clip) === 'missing' ? 'pwidget missing' : 'pwidget';
  }
  // not built yet: a colour of their own for widgets
  if (clip.type === 'bg' || clip.type === 'text') return clip.type;
  if (clip.type === 'shape' || clip.type === 'censor') return 'shape';
  if (track.type === 'audio') return 'audio';
  return media?.type ?? 'video';
}

function transitionBadge(clip: Clip): HTMLElement {
  const badge = U.el('div', 'clip-transition', '⇄');
  const key = `transition.${clip.transition.type}` as const;
  const name = I18N.t(key);
  // Without a text the id comes from a project file that knows more transitions.
  badge.title = I18N.t('prop.transitionPrefix') + (name === key ? '' : name);
  return badge;
}

function badgeRow(texts: string[]): HTMLElement {
  const row = U.el('div', 'clip-badges');
  row.append(
    ...texts.map((text) => {
      const badge = U.el('span');
      badge.textContent = text;
      return badge;
    }),
  );
  return row;
}

/** Everything but the block's pictures, which follow once it is in its row; later parts lie on top. */
export function _clipEl(clip: Clip, track: TimelineTrack): HTMLElement {
  const media = S.mediaById(clip.mediaId);
  const block = U.el('div', `clip ${kindOf(clip, track, media)}`);
  block.dataset.clip = clip.id;
  placeBlock(block, clip);
  if (S.selection.includes(clip.id)) block.classList.add('selected');

  const label = U.el('div', 'clip-label');
  label.textContent = blockLabel(clip, media);
  block.append(label);
  const chips = badges(clip);
  if (chips.length > 0) block.append(badgeRow(chips));
  block.append(U.el('div', 'clip-edge'), U.el('div', 'clip-edge end'), ...markers(clip));

  const audible = hasSound(media) && !S.isCompound(clip) && !clip.detached && clip.type !== 'text';
  const visible = track.type !== 'audio' && !clip.audioOnly;
  if (audible) block.append(...soundControls(clip));
  if (visible) block.append(...pictureControls(clip, audible));
  if (clip.transition.type !== 'none') block.append(transitionBadge(clip));
  awaitPictures(block, clip, track);
  keepRenaming(clip, block);
  return block;
}
