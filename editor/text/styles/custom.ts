// The looks that the user made by hand, kept over program starts.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { uid } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { isRecord } from '../../model/coerce';
import type { TextData } from '../../model/types';
import { _presetById, presetName } from '../presets/presets';
import { makeTextData } from '../record';
import { state } from '../state';
import type { CustomTextStyle } from '../types';
import { _styleOf } from './look';

const CUSTOM_KEY = 'zx-text-custom-styles';
/**
 * Saving cuts the list from its end: of 13 entries the last one, at index 12, is dropped.
 */
const CUSTOM_MAX = 12;

/** Newest first. */
export function customStyles(): CustomTextStyle[] {
  const list = storedJson(CUSTOM_KEY);
  if (!Array.isArray(list)) return [];
  // An entry without a string id or a style record is skipped, while one whose base isn't a string
  // stays, with null for it. The fields inside the style aren't checked here.
  return list
    .filter((entry) => isRecord(entry) && typeof entry.id === 'string' && isRecord(entry.style))
    .map(({ id, base, style }) => ({ id, base: typeof base === 'string' ? base : null, style }));
}

export const saveCustom = (list: CustomTextStyle[]): void =>
  settings.setItem(CUSTOM_KEY, JSON.stringify(list.slice(0, CUSTOM_MAX)));

/**
 * The style is a deep copy, so later edits of the clip don't reach it. Nothing is stored until the
 * entry goes through saveCustom.
 */
export const newStyle = (base: string | null, style: Partial<TextData>): CustomTextStyle => ({
  id: `u${uid()}`,
  base,
  style: _styleOf(style),
});

/**
 * Only the list changes: texts that wear the style keep their look and their _styleId.
 */
export function removeCustom(id: string): void {
  saveCustom(customStyles().filter((entry) => entry.id !== id));
  // The next change by hand then starts a new entry.
  if (state._seria?.entryId === id) state._seria = null;
}

/** A new text in this look, with the words of the preset that it began from. */
export const _customText = ({ id, base, style }: CustomTextStyle): TextData => ({
  ...makeTextData(_presetById(base) ?? _presetById('plain')!),
  ..._styleOf(style),
  _styleId: id,
});

/**
 * Without a base, or when its preset isn't found or has no name, the general name stands alone.
 */
export function customName({ base }: CustomTextStyle): string {
  const preset = _presetById(base);
  const name = preset && presetName(preset);
  const own = I18N.t('textClips.customStyle');
  return name ? `${own} — ${I18N.t('textClips.customBasedOn', { name })}` : own;
}
