// The bar above the picture while a widget is made.
import { byId, el, textEl } from '../../base/window/elements';
import { openTab } from '../../base/window/open-tab';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { TextClips } from '../../text/text-clips';
import { button } from '../manager/text-prompt';
import { Plugins } from '../plugins';
import { addLayer } from './enter';
import { close } from './leave';
import { newLayerId } from './names';
import { save } from './save';
import { openSettings } from './settings/window';
import { state, targetPlugin } from './state';
import { testOff, testOn } from './try-out';

function _dodajTekst(): void {
  const name = I18N.t('pwe.newText');
  const text = TextClips.makeTextData({ text: name, size: 90, bold: true });
  const { dur } = state._ed!.def.time;
  addLayer({ ...S.makeClip(null, 0, dur), id: newLayerId('napis'), text }, name);
  openTab('text');
}

function title(): HTMLElement {
  const { t } = I18N;
  const { def, target } = state._ed!;
  const made = el('span', 'pwe-title');
  const plugin = targetPlugin();
  const name = `${def.icon} ${Plugins.t(plugin, def.name, t('pwe.newName'))}`;
  made.append(
    `${state.testMode ? `▶ ${t('pwe.testing')}` : `✏️ ${t('pwe.editing')}`}: `,
    textEl('b', '', name),
  );
  if (target) made.append(textEl('span', 'dim', ` · ${plugin ? Plugins.name(plugin) : target.folder}`));
  return made;
}

/** The picture has the shape of the film. */
function otherShape(): HTMLElement[] {
  const [w, h] = state._ed!.def.canvas;
  const frame = S.canvasSize();
  if (Math.abs(w / h - frame.w / frame.h) < 0.01) return [];
  return [textEl('span', 'hint', I18N.t('pwe.otherShape', { w, h }))];
}

/** Builds the bar anew. */
export function _odswiezPasek(): void {
  const { t } = I18N;
  const bar = byId('pweBar');
  bar.hidden = !state.active;
  document.body.classList.toggle('pwe-active', state.active);
  byId<HTMLSelectElement>('previewRatio').disabled = state.active;
  if (!state.active) return bar.replaceChildren();
  const make = (label: string, tip: string, run: () => unknown, look = 'small'): HTMLElement =>
    Object.assign(button(label, run, look), { title: tip });
  const tools = state.testMode
    ? [make(`✎ ${t('pwe.backToEdit')}`, '', () => !state.isBusy() && testOff())]
    : [
        make(`⚙ ${t('pwe.settings')}`, t('pwe.settingsTip'), openSettings),
        make(`＋ ${t('pwe.addText')}`, t('pwe.addTextTip'), _dodajTekst),
        make(`▶ ${t('pwe.test')}`, t('pwe.testTip'), testOn),
      ];
  bar.replaceChildren(
    title(),
    ...otherShape(),
    ...tools,
    make(`💾 ${t('pwe.save')}`, t('pwe.saveTip'), save, 'small primary'),
    make(`✕ ${t('pwe.close')}`, t('pwe.closeTip'), close),
  );
}
