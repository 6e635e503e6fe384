// The tile of a look that the user made.
import { U } from '../../base/u';
import { el } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { ico, name } from '../core/kinds';
import type { CustomLook } from '../core/types';
import { attachWidget } from './picture';
import { removeLook } from './store';

interface TileOptions {
  onPick: () => void;
  isActive?: boolean;
  /** What a click does. */
  tip?: string;
}

export function _lookTile(look: CustomLook, { onPick, isActive, tip }: TileOptions): HTMLElement {
  const { t } = I18N;
  const tile = el('button', 'tile widget-tile');
  tile.dataset.look = look.id;
  tile.classList.toggle('active', Boolean(isActive));
  // The tip is optional; filter drops it when it is missing, so the title has no empty line.
  const lines = [
    `${ico(look.kind)} ${name(look.kind)} — ${t('widget.myLook')}`,
    tip,
    t('textClips.customRemoveTip'),
  ];
  tile.title = lines.filter(Boolean).join('\n');
  attachWidget(tile, look.kind, look);
  tile.addEventListener('click', onPick);
  // The right button removes the look without asking. preventDefault keeps the browser's menu
  // away, and the tile goes at once because the listeners in onLooks hear of the change only after
  // a delay.
  tile.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    removeLook(look.id);
    tile.remove();
    U.toast(t('widget.myLookRemoved'));
  });
  return tile;
}
