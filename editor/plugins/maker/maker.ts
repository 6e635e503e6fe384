// The widget editor: selected clips become the layers of a widget, and the whole editor serves to make it.
import { onRedraw, redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { blockKinds, layers } from '../../timeline/kinds';
import { isPicture } from '../../timeline/edits/layers';
import { pluginRows } from '../../timeline/menus/clip-menu';
import { linkOwners } from '../../timeline/placing/track-clips';
import { resolve } from '../clip/resolve';
import { Plugins } from '../plugins';
import { _odswiezPasek } from './bar';
import { editInstance } from './edit-widget';
import { createFromSelection } from './from-selection';
import { forceExit, mayClose } from './leave';
import { _etykieta } from './names';
import { mediaFor } from './package-pictures';
import { save } from './save';
import { wireSettings } from './settings/window';
import { markerOf, state } from './state';
import { renewLogic } from './try-out';

/** A copied layer moves and behaves as the first one does. */
function copyLayer(from: string, to: string): void {
  const { def, layers: markers } = state._ed!;
  const marker = markers.get(from);
  if (!marker || markers.has(to)) return;
  markers.set(to, structuredClone(marker));
  const copies = <T extends { layer: string }>(list: T[]): T[] =>
    list.filter(({ layer }) => layer === from).map((one) => ({ ...structuredClone(one), layer: to }));
  def.bindings.push(...copies(def.bindings));
  def.states.push(...copies(def.states));
}

/** The open project consists of layers. */
const isEditing = (): boolean => state.active && !state.testMode;

function wire(): void {
  Playback.mediaFor = mediaFor;
  onRedraw('maker', _odswiezPasek);
  layers.nameOf = (clip) => (isEditing() ? markerOf(clip).name : null);
  S.on('change', () => {
    if (isEditing()) state._ed!.zmiany++;
  });
  linkOwners.push((clip, from, to) => {
    if (isEditing() && clip.id === to) copyLayer(from, to);
  });
  blockKinds.set('logic', { label: _etykieta, fault: () => null, moments: () => [], tab: 'video' });
  pluginRows.unshift(
    {
      label: 'ctx.pwEdit',
      tip: 'ctxTip.pwEdit',
      when: ({ clip }) => resolve(clip)?.plugin.zrodlo === 'dev',
      run: ({ clip }) => void editInstance(clip),
    },
    {
      label: 'ctx.pwCreate',
      tip: 'ctxTip.pwCreate',
      when: (clicked) => !state.active && isPicture(clicked) && clicked.clip.type !== 'pwidget',
      run: () => void createFromSelection(),
    },
  );
  I18N.onChange(() => redraw('maker'));
  wireSettings();
  Plugins.onReload.push(() => void renewLogic());
}

export const PWidgetEditor = Object.assign(state, { wire, save, mayClose, forceExit });
