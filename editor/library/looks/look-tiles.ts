// What the panels of effects, transitions and sounds share: headings, tiles with a moving picture, and how these are applied.
import { byId, el, textEl } from '../../base/window/elements';
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import type { DescribedRow } from '../../preview/catalogue';
import { markApplied } from './applied-looks';
import { MiniPreview } from './mini-preview';
import type { Drawer } from './mini-preview/drawers';

/** `key` names the tile's picture; `isRecent` marks a tile among those used last. */
export function lookTile(
  row: DescribedRow,
  onClick: () => void,
  isRecent: boolean,
  key: string,
  draw: Drawer,
  animate: boolean,
): HTMLElement {
  const tile = el('button', 'tile look-tile');
  tile.dataset.look = key;
  tile.title = I18N.t(row.descKey);
  tile.append(textEl('span', 'tile-name', `${row.ico} ${I18N.t(row.nameKey)}`));
  if (isRecent) tile.append(textEl('span', 'tile-fav', '❤'));
  tile.addEventListener('click', onClick);
  try {
    MiniPreview.attach(tile, key, draw, animate);
  } catch (error) {
    console.warn(`The picture of ${key}:`, error);
  }
  return tile;
}

export function heading(text: string, addition = ''): HTMLElement {
  const head = textEl('h3', '', text);
  if (addition) head.append(' ', textEl('span', 'dim', addition));
  return head;
}

export const recentHeading = (): HTMLElement => heading(`❤ ${I18N.t('presets.recentlyUsed')}`);

/**
 * The tiles in use stay where they are, while those used last grow in number above them; `isAtTop` when something above
 * these is in use.
 */
export function fillGrid(id: string, children: HTMLElement[], isAtTop = false): void {
  const grid = byId(id);
  const pane = grid.parentElement!;
  // In another language every height changes, also above.
  const isSameText = grid.lang === I18N.lang;
  grid.lang = I18N.lang;
  const { scrollTop } = pane;
  const below = pane.scrollHeight - scrollTop;
  const focused = grid.querySelector<HTMLElement>(':focus-visible')?.dataset.look;
  grid.replaceChildren(...children);
  markApplied();
  if (isSameText) pane.scrollTop = isAtTop ? scrollTop : pane.scrollHeight - below;
  if (focused !== undefined) {
    const again = [...grid.querySelectorAll<HTMLElement>('[data-look]')];
    again.findLast(({ dataset }) => dataset.look === focused)?.focus({ preventScroll: true });
  }
}

/** One undo step for all clips together; none when `isDone` holds for each. */
export function changeClips(
  clips: Clip[],
  isDone: (clip: Clip) => boolean,
  change: (clip: Clip) => void,
): void {
  if (clips.every(isDone)) return;
  S.edit(() => clips.forEach(change));
  redraw('panel');
}
