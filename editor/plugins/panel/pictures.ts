// Shows in the panel the pictures that a setting names.
import { own } from '../../../common/records';
import { el } from '../../base/window/elements';
import { isDrawing } from '../../media/kinds';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { Plugins } from '../plugins';
import type { Subject } from './subject';

/** Of the package or the library, to draw it; null when there is none. */
export function addressOf({ plugin }: Subject, value: unknown): string | null {
  if (typeof value === 'string') return Plugins.image(plugin.klucz, value)?.src ?? null;
  return mediaOf(value)?.url ?? null;
}

function mediaOf(value: unknown): MediaItem | null {
  const media = S.mediaById((own(value, 'mediaId') as string) ?? null);
  return media?.type === 'image' && !media.missing ? media : null;
}

/** For an element of the page. */
export function shownAddress(subject: Subject, value: unknown): string | null {
  const media = mediaOf(value);
  return media && isDrawing(media) ? media.thumb : addressOf(subject, value);
}

export function pictureElement(subject: Subject, value: unknown): HTMLImageElement | null {
  const address = shownAddress(subject, value);
  return address ? Object.assign(el('img'), { src: address, alt: '', draggable: false }) : null;
}

/** Empty when there is no picture. */
export function _miniatura(subject: Subject, value: unknown): HTMLElement {
  const box = el('span', 'pw-thumb');
  box.append(...[pictureElement(subject, value)].filter((picture) => picture !== null));
  return box;
}
