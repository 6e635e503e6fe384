// The section of looks, the first in the panel of every widget: a click changes the whole look of the selected ones.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { el, textEl } from '../../base/window/elements';
import { finishHand } from '../../base/window/hand';
import { I18N } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { onRefresh } from '../../panels/kit/refresh';
import { _section } from '../../panels/kit/section';
import { targets } from '../../panels/kit/subject';
import type { CustomLook, WidgetClip } from '../core/types';
import { applyLook } from './apply';
import { attachWidget } from './picture';
import { customLooks } from './store';
import { _lookTile } from './tile';

function choose(kind: string, look: CustomLook | null): void {
  finishHand();
  // Zero means that none of the targets is of this kind. Nothing has changed then, so there is no
  // redraw and no message.
  if (applyLook(targets(), kind, look) === 0) return;
  redraw('panel');
  U.toast(I18N.t(look ? 'widget.myLookApplied' : 'widget.defaultLookApplied'));
}

/**
 * Its click passes null, which applyLook takes as the look of new widgets.
 */
function defaultTile(kind: string, isActive: boolean): HTMLElement {
  const tile = el('button', 'tile widget-tile');
  tile.title = I18N.t('widget.defaultLook');
  tile.classList.toggle('active', isActive);
  attachWidget(tile, kind);
  tile.append(textEl('span', 'tile-name', I18N.t('widget.defaultLookShort')));
  tile.addEventListener('click', () => choose(kind, null));
  return tile;
}

export function _lookSection(box: HTMLElement, clip: WidgetClip): void {
  const { kind } = clip.text.widget;
  const section = _section(box, `🎨 ${I18N.t('widget.looks')}`, 'Wygląd widżetu');
  const grid = el('div', 'tiles');
  // No JSON text is empty, so the first call of show builds the tiles in any case.
  let shown = '';
  // Runs at once and again at each refresh of the panel. It compares the active id and the looks
  // of this kind with what the tiles were built from, and replaces them only when something
  // differs.
  const show = (): void => {
    const looks = customLooks(kind);
    const { _styleId: active } = clip.text;
    // A tile under the pointer must stay.
    const next = JSON.stringify([active, looks]);
    if (next === shown) return;
    shown = next;
    const own = looks.map((look) =>
      _lookTile(look, { onPick: () => choose(kind, look), isActive: look.id === active }),
    );
    // The default tile is active only while the clip has no style id. If the clip still carries
    // the id of a removed look, no tile is active.
    grid.replaceChildren(defaultTile(kind, !active), ...own);
  };
  show();
  onRefresh(grid, show);
  section.append(grid);
  // The hint is chosen once, while the section is being built; show replaces only the tiles.
  _hint(section, I18N.t(customLooks(kind).length > 0 ? 'widget.looksHint' : 'widget.looksHintEmpty'));
}
