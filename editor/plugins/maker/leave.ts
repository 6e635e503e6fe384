// Closes the widget editor: the user's film is open again as it was.
import { own } from '../../../common/records';
import type { WidgetDefinition } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { U } from '../../base/u';
import { closeDialog } from '../../base/window/dialogs/dialogs';
import { openTab } from '../../base/window/open-tab';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { clipsOf } from '../../model/texts';
import type { Clip } from '../../model/types';
import { addSoundOf, canDetach } from '../../timeline/edits/detach';
import { textTrackFor } from '../../timeline/placing/free-text-track';
import { addClip, removeClip } from '../../timeline/placing/track-clips';
import type { Plugin } from '../plugins';
import { forgetPackagePictures } from './package-pictures';
import { type EditRecord, inTurn, madePlugins, state } from './state';
import { openBefore } from './switch';
import { filledInstance, testOff } from './try-out';

/** Without a question. */
export function forceExit(): void {
  if (!state.active) return;
  testOff();
  state.active = false;
  openBefore();
  forgetPackagePictures();
  // Its controls would change the film.
  closeDialog('pweModal');
}

/** False when the user wants to go on with what isn't saved. */
export const mayClose = async (): Promise<boolean> =>
  !state.active ||
  state._ed!.zmiany === 0 ||
  zx.confirmLoss(I18N.t('pwe.closeUnsaved'), I18N.t('plugins.close'));

export const close = (): Promise<void> => inTurn(closeOnce);

async function closeOnce(): Promise<void> {
  if (!state.active || state.isBusy() || !(await mayClose())) return;
  const ed = state._ed!;
  const made = ed.wymiana && ed.zapisano && savedWidget(ed);
  // It would show above the censors what these hide.
  const isCensored = made && replacedBy(ed, made).some(({ _hides }) => _hides);
  const replaces = made && !isCensored && (await U.confirm(I18N.t('pwe.replaceQuestion')));
  forceExit();
  if (isCensored) U.toast(I18N.t('pwe.staysCensored'), true);
  if (replaces) _wymienZaznaczenie(ed, made);
}

interface SavedWidget {
  plugin: Plugin;
  def: WidgetDefinition;
}

function savedWidget({ target }: EditRecord): SavedWidget | null {
  const plugin = madePlugins().find(({ folder }) => folder === target?.folder);
  const def = own(plugin?.widgets, target?.widgetId ?? '') as WidgetDefinition | undefined;
  return plugin && def ? { plugin, def } : null;
}

/** The clips of the film that it shows. */
function replacedBy({ wymiana }: EditRecord, { def }: SavedWidget): Clip[] {
  const ids = def.layers.map(({ id }) => wymiana!.ids.get(id));
  return clipsOf(S.film().tracks).filter(({ id }) => ids.includes(id));
}

/** Puts the saved widget where the clips lie that it was made from. */
function _wymienZaznaczenie(ed: EditRecord, { plugin, def }: SavedWidget): void {
  const { ids, t0 } = ed.wymiana!;
  const clip = filledInstance(plugin, def, t0, ed);
  S.edit(() => {
    // What the widget doesn't show stays in the film, like pictures that no plugin takes.
    for (const { id } of def.layers) {
      const entry = S.findClip(ids.get(id) ?? '');
      if (!entry || entry.track.locked) continue;
      // Films inside widgets are silent.
      if (canDetach(entry.clip)) addSoundOf(entry);
      removeClip(entry);
    }
    addClip(textTrackFor(clip), clip);
  });
  S.select([clip.id]);
  openTab('pwidget');
  U.toast(`🧩 ${I18N.t('pwe.replaced')}`);
}
