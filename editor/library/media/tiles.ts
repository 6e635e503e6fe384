// The tiles of the media library.
import { el, nameAfter, textEl } from '../../base/window/elements';
import { icon, type IconName } from '../../base/window/icons';
import { durShort } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import type { MediaItem } from '../../model/types';
import { dragMedia } from '../../timeline/gestures/drop';
import { Timeline } from '../../timeline/timeline';
import { audition, showPlaying } from './audition';
import { openMediaMenu } from './media-menu';
import { showPreview } from './media-viewer';
import { state } from '../state';
import { remove } from './usage';
import { wavePicture } from '../sounds/wave-picture';

/** The whole path matters: two files of one name may come from different folders. */
function tooltip({ missing, name, path }: MediaItem): string {
  if (missing) return `${I18N.t('media.fileMissing', { name: path })}\n${I18N.t('media.missingHint')}`;
  return path ? `${name}\n${I18N.t('media.pathTooltip', { path })}` : name;
}

function placeholder(item: MediaItem): Element {
  if (item.missing) return icon('triangle-alert');
  if (item.type === 'audio') return wavePicture(item) ?? icon('music');
  return icon('clapperboard');
}

function picture(item: MediaItem): HTMLElement {
  const box = el('div', 'tile-pic');
  if (item.thumb) box.style.backgroundImage = `url("${item.thumb}")`;
  else box.append(placeholder(item));
  return box;
}

/** Short sounds would read "0:00". */
const lengthText = ({ duration }: MediaItem): string => durShort(Math.max(1, duration));

const badge = (className: string, text: string): HTMLElement =>
  textEl('span', `tile-badge ${className}`, text);

/** A small button on a tile, whose use is no use of the tile. */
export function tileButton(
  className: string,
  name: IconName,
  title: string,
  run: (button: HTMLElement) => void,
): HTMLElement {
  const button = el('button', `tile-btn ${className}`);
  button.title = title;
  button.append(icon(name));
  for (const type of ['mousedown', 'dblclick', 'contextmenu'])
    button.addEventListener(type, (event) => event.stopPropagation());
  button.addEventListener('click', (event) => {
    event.stopPropagation();
    run(button);
  });
  // Draggable by itself, so that pulling at it doesn't drag the tile.
  button.draggable = true;
  button.addEventListener('dragstart', (event) => {
    event.preventDefault();
    event.stopPropagation();
  });
  return button;
}

function previewButton(item: MediaItem): HTMLElement {
  if (item.type !== 'audio')
    return tileButton('show', 'eye', I18N.t('media.showTooltip'), () => showPreview(item));
  const play = tileButton('show play', 'play', I18N.t('media.listenTooltip'), (button) =>
    audition(item, button),
  );
  showPlaying(play, state._audId === item.id);
  return play;
}

/** `refreshUsage` marks the tiles of media that are on the timeline. */
export function _mediaTile(item: MediaItem): HTMLElement {
  const tile = el('div', `tile media-tile ${item.type}`);
  tile.classList.toggle('missing', item.missing === true);
  tile.dataset.id = item.id;
  tile.title = tooltip(item);

  const used = badge('used-mark', `✓ ${I18N.t('media.usedBadge')}`);
  used.title = I18N.t('media.usedTooltip');
  const name = textEl('span', 'tile-name', item.missing ? `⚠ ${item.name}` : item.name);
  const pic = picture(item);
  pic.append(used, badge('length', item.type === 'image' ? 'IMG' : lengthText(item)));
  pic.append(tileButton('remove', 'x', I18N.t('media.removeTooltip'), () => remove(item.id)));
  if (!item.missing) pic.append(previewButton(item));
  tile.append(pic, name);
  nameAfter(item.name, tile.querySelectorAll('button'));

  dragMedia(tile, item);
  tile.addEventListener('dblclick', () => Timeline.dblclickMedia(item));
  tile.tabIndex = 0;
  tile.addEventListener('keydown', (press) => {
    if (press.key === 'Enter' && press.target === tile) Timeline.dblclickMedia(item);
  });
  tile.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    openMediaMenu(event, item);
  });
  return tile;
}
