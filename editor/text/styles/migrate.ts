// Takes over what an earlier version remembered: the user's changes to each preset.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { isRecord } from '../../model/coerce';
import { _presetById } from '../presets/presets';
import { makeTextData } from '../record';
import { customStyles, newStyle, saveCustom } from './custom';
import { _styleJSON } from './look';

const OLD_KEY = 'zx-text-styles';
const DONE_KEY = 'zx-text-custom-migrated';

/** Once; the changes to widgets stand in the same record but aren't texts' matter. */
export function migrateRemembered(): void {
  if (settings.getItem(DONE_KEY)) return;
  const old = storedJson(OLD_KEY);
  const list = customStyles();
  const looks = new Set(list.map(({ style }) => _styleJSON(style)));
  for (const [id, changes] of Object.entries(isRecord(old) ? old : {})) {
    const preset = _presetById(id);
    if (!preset || !isRecord(changes)) continue;
    const text = makeTextData(preset);
    const style = { ...text, ...changes };
    const look = _styleJSON(style);
    if (look === _styleJSON(text) || looks.has(look)) continue;
    looks.add(look);
    list.push(newStyle(id, style));
  }
  saveCustom(list);
  settings.setItem(DONE_KEY, '1');
}
