// The menu of a tile in the media library.
import { zx } from '../../base/bridge';
import { I18N } from '../../i18n/i18n';
import { Refresh } from '../../jobs/refresh/refresh';
import type { MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { showMenu, type MenuItem } from '../../timeline/menus/menu';
import { Timeline } from '../../timeline/timeline';
import { showPreview } from './media-viewer';
import { remove } from './usage';

const SEPARATOR: MenuItem = { sep: true };

function entries(item: MediaItem): MenuItem[] {
  const isPicture = item.type !== 'audio';
  const onDisk = item.path && !item.missing;
  return [
    ...(isPicture ? [{ label: I18N.t('ctxMedia.show'), action: () => showPreview(item) }, SEPARATOR] : []),
    {
      label: I18N.t('ctxMedia.insertAtPlayhead'),
      action: () => Timeline.insertMediaAt(item, Playback.editTime()),
    },
    ...(isPicture
      ? [
          {
            label: I18N.t('ctxMedia.insertOverlayAtPlayhead'),
            action: () => Timeline.insertOverlayAt(item, Playback.editTime()),
          },
        ]
      : []),
    { label: I18N.t('ctxMedia.insertAtStart'), action: () => Timeline.insertMediaAt(item, 0) },
    { label: I18N.t('ctxMedia.appendEnd'), action: () => Timeline.appendMedia(item) },
    ...(item.type === 'video' && onDisk
      ? [SEPARATOR, { label: I18N.t('ctxMedia.refresh'), action: () => Refresh.open(item) }]
      : []),
    SEPARATOR,
    ...(onDisk
      ? [{ label: I18N.t('ctxMedia.showInFolder'), action: () => void zx.showInFolder(item.path) }]
      : []),
    { label: I18N.t('ctxMedia.remove'), action: () => remove(item.id), danger: true },
  ];
}

export const openMediaMenu = (event: MouseEvent, item: MediaItem): void => showMenu(event, entries(item));
