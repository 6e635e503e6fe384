// The dialog's settings: how the film is to be refreshed.
import type { RefreshParams } from '../../../common/bridge';
import { refreshParams } from '../../../common/refresh-params';
import { byId, setSlider } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { _edytowalnaWartosc } from '../../base/window/typed-value';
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

const params = (): RefreshParams =>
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

const offAtZero =
  (fmt: (value: number) => string) =>
  (value: number): string =>
    value ? fmt(value) : I18N.t('propOpt.noneSimple');

const SLIDERS = {
  rfDenoise: offAtZero(String),
  rfSharpen: offAtZero((value) => `${Math.round(value * 100)}%`),
};

function showValues(): void {
  for (const [id, fmt] of Object.entries(SLIDERS)) {
    const slider = byId<HTMLInputElement>(id);
    const value = slider.valueAsNumber;
    setSlider(slider, value);
    byId(`${id}Val`).textContent = fmt(value);
  }
}

export function wireSettings(): void {
  for (const [id, fmt] of Object.entries(SLIDERS)) {
    const slider = byId<HTMLInputElement>(id);
    slider.addEventListener('input', showValues);
    _edytowalnaWartosc(byId(`${id}Val`), {
      min: Number(slider.min),
      max: Number(slider.max),
      step: Number(slider.step),
      fmt,
      get: () => slider.valueAsNumber,
      zapisz: (value) => (slider.value = String(value)),
      odswiez: showValues,
    });
  }
}
