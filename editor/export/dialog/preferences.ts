// Remembers the choices of the export dialog. The resolution belongs to the project, the range to the edit.
import { field } from '../../base/window/elements';
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { DEFAULT_FPS } from '../../base/values/numbers';
import { S } from '../../model/s';
import { projectFps } from '../../playback/shown-time';
import { Preview } from '../../preview/preview';
import { state } from '../state';

export const PREFS_KEY = 'zx-export-prefs';
const RATIO_KEY = 'zx-export-ratio';
const FPS_KEY = 'zx-export-fps';
const PREF_FIELDS = ['expOrient', 'expFps', 'expFormat', 'expQuality', 'expBrMode', 'expBitrate'] as const;

function savePrefs(): void {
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

/** Whether the project has another value than that of the last film. */
function isNews(key: string, value: string, usual: string): boolean {
  if (value === (settings.getItem(key) ?? usual)) return false;
  settings.setItem(key, value);
  return true;
}

/**
 * Orientation and frame rate follow the project whenever its own aren't those of the last film. Otherwise the choice
 * that was made for a portrait film would put black bars around the next landscape one, and a film of 60 frames a
 * second would lose every other one.
 */
export function followProject(): void {
  const { ratio } = S.project;
  const fps = String(projectFps());
  const isOtherRatio = isNews(RATIO_KEY, ratio, '16:9');
  const isOtherFps = isNews(FPS_KEY, fps, String(DEFAULT_FPS));
  if (isOtherRatio) field('expOrient').value = ratio === '9:16' ? 'portrait' : 'landscape';
  if (isOtherFps && isOffered(field('expFps'), fps)) field('expFps').value = fps;
  if (isOtherRatio || isOtherFps) savePrefs();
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
