// The tiles of plugin widgets, below those of the program's own: a click puts one into the film at the playhead.
import { onClick } from '../../base/window/pointer';
import type { WidgetDefinition } from '../../../common/bridge';
import { own } from '../../../common/records';
import { el, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { fillGrid, heading } from '../../library/looks/look-tiles';
import { attachPicture } from '../../library/looks/tile-picture';
import type { Ctx } from '../../preview/types';
import { type MenuItem, showMenu } from '../../timeline/menus/menu';
import { add } from '../clip/add';
import { thumbnail } from '../clip/thumbnail';
import { LONGEST_MS } from '../clip/too-slow';
import { editWidget } from '../maker/edit-widget';
import { deleteDevWidget } from '../manager/delete-created';
import { type Plugin, Plugins } from '../plugins';
import { isUsable } from '../registry/state';

/**
 * The size in which tiles are drawn, before `sharpness` multiplies the canvas's pixels. `draw`
 * fits pictures into the same numbers, so both must change together.
 */
const [W, H] = [168, 96];

/** Plugins of which one tile took so long that the others must not hold up the window too. */
const tooSlow = new WeakSet<Plugin>();

/**
 * The time can only be taken after `thumbnail` returns, so the first slow widget is still drawn in
 * full. It puts its plugin into `tooSlow`, and the plugin's later tiles stay without a drawn
 * picture. The set is keyed by the plugin object: a new object for the same plugin gets another
 * try.
 */
function drawWidget(g: Ctx, plugin: Plugin, def: WidgetDefinition): void {
  if (tooSlow.has(plugin)) return;
  const begun = performance.now();
  thumbnail(g, plugin, def, W, H);
  if (performance.now() - begun > LONGEST_MS) tooSlow.add(plugin);
}

/** The author's picture, else the widget as it comes. */
function draw(g: Ctx, plugin: Plugin, def: WidgetDefinition): void {
  const picture = Plugins.image(plugin.klucz, `previews/${def.id}.png`);
  if (!picture) return drawWidget(g, plugin, def);
  // The smaller factor shows the whole picture, centred. One of 336 by 96 gets k = min(0.5, 1) =
  // 0.5, so it is drawn 168 by 48 with 24 px free above and below.
  const k = Math.min(W / picture.naturalWidth, H / picture.naturalHeight);
  const [w, h] = [k * picture.naturalWidth, k * picture.naturalHeight];
  g.drawImage(picture, (W - w) / 2, (H - h) / 2, w, h);
}

/** Of a widget that the user has made. */
const menuOf = (plugin: Plugin, { id, name }: WidgetDefinition): MenuItem[] => [
  { head: Plugins.t(plugin, name, id) },
  { label: `✏️ ${I18N.t('pwe.editWidget')}`, action: () => void editWidget(plugin, id) },
  { sep: true },
  {
    label: `🗑 ${I18N.t('plugins.deleteWidget')}`,
    danger: true,
    action: () => void deleteDevWidget(plugin, id),
  },
];

function tile(plugin: Plugin, def: WidgetDefinition): HTMLElement {
  const { klucz, manifest, zrodlo } = plugin;
  const description = Plugins.t(plugin, def.description);
  const made = el('button', 'tile widget-tile');
  const id = `${klucz}/${def.id}`;
  made.dataset.look = id;
  made.title = description;
  // Others change without a new version: those that are being made, and the copies that projects bring.
  const state = zrodlo === 'installed' ? manifest.version : Plugins.rev;
  // Part of the picture's state below, so a tile drawn before its plugin was loaded differs from
  // one drawn after.
  const isLoaded = Plugins._loaded.has(klucz);
  // The third argument sums up what the picture depends on, such as "en 1.0.0 true". Anything else
  // that comes to change the drawing has to go into it too.
  attachPicture(made, id, `${I18N.lang} ${state} ${isLoaded}`, {
    width: W,
    height: H,
    sharpness: 2,
    draw(g) {
      // Drawing runs the plugin's widget, which may throw; then only this picture is lost, and the
      // tile keeps its name and its click.
      try {
        draw(g, plugin, def);
      } catch (error) {
        console.warn(`The picture of ${id}:`, error);
      }
    },
  });
  made.append(
    textEl('span', 'tile-name', `${def.icon} ${Plugins.t(plugin, def.name, def.id)}`),
    textEl('span', 'tile-text', description),
  );
  onClick(made, () => add(klucz, def.id));
  if (zrodlo === 'dev')
    made.addEventListener('contextmenu', (event) => {
      // Keeps the browser's own menu away, and the event from handlers further up that could open
      // another one.
      event.preventDefault();
      event.stopPropagation();
      showMenu(event, menuOf(plugin, def));
    });
  return made;
}

const BADGES = { dev: 'plugins.badgeDev', embedded: 'plugins.badgeEmbedded' } as const;

/**
 * Gives a flat list, the heading followed by its tiles, because `renderTiles` puts all groups into
 * one grid. The manifest's order decides, not that of `widgets`.
 */
function group(plugin: Plugin): HTMLElement[] {
  const { manifest, widgets, zrodlo } = plugin;
  const tiles = (manifest.widgets ?? []).flatMap((id) => {
    // Ids come from the manifest and may have no definition. `own` ignores inherited members, so
    // an id like "toString" gives no tile.
    const def = own(widgets, id) as WidgetDefinition | undefined;
    return def ? [tile(plugin, def)] : [];
  });
  // A plugin without tiles must not leave a lone heading.
  if (tiles.length === 0) return [];
  const badge = zrodlo === 'dev' || zrodlo === 'embedded' ? ` · ${I18N.t(BADGES[zrodlo])}` : '';
  return [heading(`🧩 ${Plugins.name(plugin)}`, `${manifest.version}${badge}`), ...tiles];
}

export function renderTiles(): void {
  fillGrid('pluginTiles', Plugins.list.filter(isUsable).flatMap(group));
}

/**
 * Call it once: each call registers `renderTiles` again. It draws nothing itself, so the first
 * tiles come with a reload, a change of language or a direct call of `renderTiles`.
 */
export function initPluginTiles(): void {
  Plugins.onReload.push(renderTiles);
  I18N.onChange(renderTiles);
}
