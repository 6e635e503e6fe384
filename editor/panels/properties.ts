// The panel that edits the selected clips.
import { byId } from '../base/elements';
import { onRedraw } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';

function render(): void {
  byId('propTabs').replaceChildren();
  // not built yet: the tabs of a selected clip
  byId('propContent').replaceChildren(U.el('p', 'empty', I18N.t('prop.emptyState')));
}

function init(): void {
  onRedraw('panel', render);
}

export const Properties = { init, render };
