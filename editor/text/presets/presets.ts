// The ready-made looks of texts, in the order of the text panel.
import { I18N, type TextKey } from '../../i18n/i18n';
import type { TextPart, TextPreset } from '../types';
import { animated } from './animated';
import { basic } from './basic';
import { creative } from './creative';
import { film } from './film';
import { joined, type LookLines, type Looks } from './looks';
import { occasion } from './occasion';
import { pairs } from './pairs';
import { social } from './social';
import { spectacular } from './spectacular';
import { wow } from './wow';

/**
 * The order of these keys is the order of the groups, since Object.entries keeps it, and each key
 * also becomes the `group` of its presets. The pairs are added separately because their looks have
 * two parts.
 */
const GROUPS: Record<string, Looks> = {
  basic,
  spectacular,
  social,
  film,
  occasion,
  creative,
  wow,
  animated,
};

/**
 * The cast keeps the type checker from noticing an id without a text, so a new look needs its
 * `textPreset.` entry added by hand.
 */
const listed = (id: string, group: string): TextPreset => ({
  id,
  group,
  nameKey: `textPreset.${id}` as TextKey,
});

const withWords = (contentId: string, lines: LookLines): TextPart => ({
  textKey: `textPresetContent.${contentId}` as TextKey,
  ...joined(lines),
});

export const presets: readonly TextPreset[] = [
  ...Object.entries(GROUPS).flatMap(([group, looks]) =>
    Object.entries(looks).map(([id, lines]) => ({ ...listed(id, group), ...withWords(id, lines) })),
  ),
  ...Object.entries(pairs).map(([id, { title, subtitle }]): TextPreset => ({
    ...listed(id, 'pairs'),
    parts: [withWords(`${id}T`, title), withWords(`${id}S`, subtitle)],
  })),
];

/**
 * Ids must be unique across groups: of two equal ones the later would win here, while both stay in
 * the list.
 */
const byId = new Map(presets.map((preset) => [preset.id, preset]));

/** Also finds the halves of a pair, "pairNews.title" and "pairNews.sub": as copies that carry this id. */
export function _presetById(id: string | null | undefined): TextPreset | null {
  if (!id) return null;
  const preset = byId.get(id);
  if (preset) return preset;
  // Splits only at a dot before a closing "title" or "sub": "pairNews.sub" gives "pairNews" and
  // "sub". Other ids stay whole, which leaves `half` undefined and leads to null below.
  const [pairId, half] = id.split(/\.(?=title$|sub$)/);
  const part = byId.get(pairId)?.parts?.[half === 'title' ? 0 : 1];
  // The copy leaves the shared part without an id, and makeTextData stores the new id as
  // `_preset`, so the half can be looked up again.
  return half && part ? { ...part, id } : null;
}

/** Empty for the halves of pairs. */
export const presetName = ({ nameKey }: TextPreset): string => (nameKey ? I18N.t(nameKey) : '');
