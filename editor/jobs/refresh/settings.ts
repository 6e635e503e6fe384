// The dialog's settings: how the film is to be refreshed.
import type { RefreshParams } from '../../../common/bridge';
import { refreshParams } from '../../../common/refresh-params';
import { byId, setSlider } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { I18N } from '../../i18n/i18n';
import { state } from './state';

const FIELDS = {
  denoise: 'rfDenoise',
  denoiseMode: 'rfDenoiseMode',
  sharpen: 'rfSharpen',
  scale: 'rfScale',
  deinterlace: 'rfDeint',
} satisfies Record<keyof RefreshParams, string>;

const names = Object.keys(FIELDS) as (keyof RefreshParams)[];
const control = (name: keyof RefreshParams) => byId<HTMLInputElement | HTMLSelectElement>(FIELDS[name]);

export const params = (): RefreshParams =>
  refreshParams(Object.fromEntries(names.map((name) => [name, control(name).value])));

/** Those last used. */
export function fillSettings(): void {
  const stored = refreshParams(storedJson(state.PREFS_KEY) as Partial<RefreshParams> | null);
  for (const name of names) control(name).value = String(stored[name]);
  showValues();
}

/** Answers the settings, which the dialog opens with the next time. */
export function keepSettings(): RefreshParams {
  const chosen = params();
  settings.setItem(state.PREFS_KEY, JSON.stringify(chosen));
  return chosen;
}

// not built yet: a click on a value lets it be typed, as in the properties panel
function showValues(): void {
  const texts = {
    rfDenoise: (value: number) => String(value),
    rfSharpen: (value: number) => `${Math.round(value * 100)}%`,
  };
  for (const [id, text] of Object.entries(texts)) {
    const slider = byId<HTMLInputElement>(id);
    const value = slider.valueAsNumber;
    setSlider(slider, value);
    byId(`${id}Val`).textContent = value ? text(value) : I18N.t('propOpt.noneSimple');
  }
}

export function wireSettings(): void {
  for (const id of [FIELDS.denoise, FIELDS.sharpen]) byId(id).addEventListener('input', showValues);
}
