// The text styles as the properties panel offers them, without names: a click gives one to the selected texts.
import { Recent } from '../../base/settings/recent';
import { el } from '../../base/window/elements';
import { TextClips } from '../../text/text-clips';
import type { CustomTextStyle, TextPreset } from '../../text/types';
import { recentHeading } from '../looks/look-tiles';
import { _customTile, _tile, customHeading, groupedTiles } from './tiles';

/** `activeId` and `activeCustomId` are the shown text’s `_preset` and `_styleId`. */
export function styleGrid(
  activeId: string | undefined,
  onPick: (style: TextPreset | CustomTextStyle) => void,
  activeCustomId?: string,
): HTMLElement {
  // A pair is two texts: none can have its look.
  const singles = TextClips.presets.filter(({ parts }) => !parts);
  const own = TextClips.customStyles();
  const used = Recent.get('text').flatMap((id) => singles.find((preset) => preset.id === id) ?? []);
  const tile = (preset: TextPreset, isRecent = false): HTMLElement =>
    _tile(preset, {
      onPick: () => onPick(preset),
      isRecent,
      isActive: !activeCustomId && preset.id === activeId,
    });
  const grid = el('div', 'tiles text-styles');
  grid.append(
    ...(own.length > 0 ? [customHeading()] : []),
    ...own.map((entry) =>
      _customTile(entry, { onPick: () => onPick(entry), isActive: entry.id === activeCustomId }),
    ),
    ...(used.length > 0 ? [recentHeading(), ...used.map((preset) => tile(preset, true))] : []),
    ...groupedTiles(singles, (preset) => tile(preset)),
  );
  return grid;
}
