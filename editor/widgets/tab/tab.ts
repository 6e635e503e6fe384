// The tab of widgets: a click on a tile puts one into the film at the playhead.
import { onClick } from '../../base/window/pointer';
import { el, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { fillGrid, heading } from '../../library/looks/look-tiles';
import { forgetStills } from '../../library/looks/tile-picture';
import { refreshControls } from '../../panels/kit/refresh';
import { add } from '../core/insert';
import { available, GROUPS } from '../core/kinds';
import type { CustomLook } from '../core/types';
import { LIST, type WidgetId } from '../list';
import { attachWidget } from '../looks/picture';
import { customLooks, onLooks } from '../looks/store';
import { _lookTile } from '../looks/tile';

function kindTile(id: WidgetId): HTMLElement {
  const description = I18N.t(`widget.${id}Desc`);
  const tile = el('button', 'tile widget-tile');
  tile.dataset.look = id;
  tile.title = description;
  attachWidget(tile, id);
  tile.append(
    textEl('span', 'tile-name', `${LIST[id].ico} ${I18N.t(`widget.${id}`)}`),
    textEl('span', 'tile-text', description),
  );
  onClick(tile, () => add(id));
  return tile;
}

function ownLooks(looks: CustomLook[]): HTMLElement[] {
  if (looks.length === 0) return [];
  const strip = el('div', 'tiles');
  const tip = I18N.t('widget.myLookInsertTip');
  // The look goes along with its kind, so the new widget is made from that look and not from the
  // plain defaults.
  strip.append(...looks.map((look) => _lookTile(look, { onPick: () => add(look.kind, look), tip })));
  return [heading(`🖌 ${I18N.t('widget.myLooksHead')}`), strip];
}

/**
 * Set by the first renderList and not cleared again. Until then, changed looks and loaded fonts
 * build no tiles for a list that hasn't been drawn.
 */
let isShown = false;

export function renderList(): void {
  isShown = true;
  const ids = Object.keys(LIST) as WidgetId[];
  const groups = Object.entries(GROUPS).flatMap(([group, icon]) => {
    // A kind whose group is no key of GROUPS gets no tile; a group without kinds loses its heading
    // too.
    const tiles = ids.filter((id) => LIST[id].group === group).map(kindTile);
    const title = heading(`${icon} ${I18N.t(`widget.group.${group}`)}`);
    return tiles.length > 0 ? [title, ...tiles] : [];
  });
  // Looks of kinds that aren't available are dropped before ownLooks, so its heading disappears
  // when none remain.
  fillGrid('widgetList', [...ownLooks(customLooks().filter(({ kind }) => available(kind))), ...groups]);
}

const refresh = (): void => {
  if (isShown) renderList();
};

export function initTab(): void {
  onLooks.push(refresh, refreshControls);
  // Tiles may have been pictured before a font arrived. The kept stills have to go first, or the
  // redrawn list could show them again.
  document.fonts.addEventListener('loadingdone', () => {
    forgetStills();
    refresh();
  });
}
