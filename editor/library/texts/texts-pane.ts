// The panel of text styles: a click puts a title into the film, and each tile can be dragged onto a track.
import { Recent } from '../../base/settings/recent';
import { I18N } from '../../i18n/i18n';
import type { Spot } from '../../sound/sfx/sfx';
import { TextClips } from '../../text/text-clips';
import type { CustomTextStyle, TextPreset } from '../../text/types';
import { dragOntoTrack } from '../../timeline/gestures/drop';
import { fillGrid, heading, recentHeading } from '../looks/look-tiles';
import { forgetStills } from '../looks/tile-picture';
import { addToTimeline } from './insert';
import { _customTile, _tile, customHeading, groupedTiles } from './tiles';

function presetTile(preset: TextPreset, isRecent = false): HTMLElement {
  const insert = (spot?: Spot): void => {
    addToTimeline(preset, undefined, spot);
    Recent.push('text', preset.id);
    renderPresetList();
  };
  const tile = _tile(preset, { onPick: () => insert(), isNamed: true, isRecent });
  dragOntoTrack(tile, insert);
  return tile;
}

function ownTile(entry: CustomTextStyle): HTMLElement {
  const base = TextClips._presetById(entry.base) ?? TextClips.presets[0];
  const insert = (spot?: Spot): void => addToTimeline(base, entry, spot);
  const tile = _customTile(entry, { onPick: () => insert(), isNamed: true });
  dragOntoTrack(tile, insert);
  return tile;
}

/** The own styles that the panel shows, once it shows something. */
let shown: string | null = null;

function renderPresetList(): void {
  const own = TextClips.customStyles();
  const recent = Recent.get('text');
  const used = recent.flatMap((id) => TextClips.presets.find((preset) => preset.id === id) ?? []);
  shown = JSON.stringify(own);
  fillGrid('textPresets', [
    ...(own.length > 0 ? [customHeading(), ...own.map(ownTile)] : []),
    ...(recent.length > 0
      ? [
          recentHeading(),
          ...used.map((preset) => presetTile(preset, true)),
          heading(I18N.t('textClips.allStyles')),
        ]
      : []),
    ...groupedTiles(TextClips.presets, (preset) => presetTile(preset)),
  ]);
}

/** After changes that may have touched the own styles. */
function refresh(): void {
  if (shown !== null && JSON.stringify(TextClips.customStyles()) !== shown) renderPresetList();
}

function init(): void {
  document.fonts.addEventListener('loadingdone', () => {
    forgetStills();
    if (shown !== null) renderPresetList();
  });
}

export const TextsPane = { init, renderPresetList, refresh };
