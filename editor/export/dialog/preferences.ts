// Remembers the choices of the export dialog. The resolution belongs to the project, the range to the edit.
import { field } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { S } from '../../model/s';
import { Preview } from '../../preview/preview';
import { state } from '../state';

export const PREFS_KEY = 'zx-export-prefs';
const RATIO_KEY = 'zx-export-ratio';
const PREF_FIELDS = ['expOrient', 'expFps', 'expFormat', 'expQuality', 'expBrMode', 'expBitrate'] as const;

export function savePrefs(): void {
  settings.setItem(
    PREFS_KEY,
    JSON.stringify(Object.fromEntries(PREF_FIELDS.map((id) => [id, field(id).value]))),
  );
}

export function loadPrefs(): void {
  if (!state._prefsWired) wirePrefs();
  state._prefsWired = true;
  const stored = storedJson(PREFS_KEY) as Record<string, unknown> | null;
  if (!stored) return;
  for (const id of PREF_FIELDS) {
    const control = field(id);
    const value = stored[id];
    if (typeof value === 'string' && isOffered(control, value)) control.value = value;
  }
  // Shows and hides the rows that depend on them.
  for (const id of ['expFormat', 'expBrMode']) field(id).dispatchEvent(new Event('change'));
}

/**
 * The orientation follows the project whenever its ratio isn't that of the last film. Otherwise the choice that was
 * made for a portrait film would put black bars around the next landscape one.
 */
export function followRatio(): void {
  const { ratio } = S.project;
  if (ratio === (settings.getItem(RATIO_KEY) ?? '16:9')) return;
  settings.setItem(RATIO_KEY, ratio);
  field('expOrient').value = ratio === '9:16' ? 'portrait' : 'landscape';
  savePrefs();
}

const isOffered = (control: HTMLInputElement | HTMLSelectElement, value: string): boolean =>
  control instanceof HTMLInputElement || [...control.options].some((option) => option.value === value);

function wirePrefs(): void {
  for (const id of PREF_FIELDS) field(id).addEventListener('change', savePrefs);
  field('expRes').addEventListener('change', () => {
    S.project.res = Number(field('expRes').value);
    S.saveDefaults(S.project.ratio, S.project.fps, S.project.res);
    Preview.resize();
  });
}
