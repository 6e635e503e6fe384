// The tiles of text styles, in the text panel and in the properties panel.
import { onClick } from '../../base/window/pointer';
import { redraw } from '../../base/redraw';
import { el, textEl } from '../../base/window/elements';
import { U } from '../../base/u';
import { I18N, type TextKey } from '../../i18n/i18n';
import { TextClips } from '../../text/text-clips';
import type { CustomTextStyle, TextPreset } from '../../text/types';
import { heading } from '../looks/look-tiles';
import { attachPicture } from '../looks/tile-picture';
import { _drawSample, PREVIEW_H, PREVIEW_W, presetSample, sampleOf, type Sample } from './sample';

interface TileOptions {
  onPick: () => void;
  /** The name stands under the picture. */
  isNamed?: boolean;
  isRecent?: boolean;
  isActive?: boolean;
}

function styleTile(
  id: string,
  look: string,
  sample: Sample,
  name: string,
  { onPick, isNamed, isRecent, isActive }: TileOptions,
): HTMLElement {
  const tile = el('button', 'tile text-tile');
  tile.dataset.look = id;
  tile.ariaLabel = name;
  attachPicture(tile, id, look, {
    width: PREVIEW_W,
    height: PREVIEW_H,
    sharpness: 3,
    draw: (g, second) => _drawSample(g, sample, second),
    moves: Boolean(sample.motion),
  });
  if (isNamed) tile.append(textEl('span', 'tile-name', name));
  if (isRecent) tile.append(textEl('span', 'tile-fav', '❤'));
  tile.classList.toggle('active', Boolean(isActive));
  onClick(tile, onPick);
  return tile;
}

export function _tile(preset: TextPreset, options: TileOptions): HTMLElement {
  const name = TextClips.name(preset);
  const tile = styleTile(preset.id, '', presetSample(preset), name, options);
  tile.title = name;
  return tile;
}

export function _customTile(entry: CustomTextStyle, options: TileOptions): HTMLElement {
  const text = TextClips._customText(entry);
  const name = I18N.t('textClips.customStyle');
  const tile = styleTile(entry.id, TextClips._styleJSON(text), sampleOf(text, text), name, options);
  tile.title = `${TextClips.customName(entry)}\n${I18N.t('textClips.customRemoveTip')}`;
  tile.addEventListener('contextmenu', (event) => {
    event.preventDefault();
    TextClips.removeCustom(entry.id);
    tile.remove();
    U.toast(I18N.t('textClips.customRemoved'));
    redraw('library');
  });
  return tile;
}

export const customHeading = (): HTMLElement => heading(`🖌 ${I18N.t('textClips.customHead')}`);

/** Each group under its name. */
export function groupedTiles(
  presets: readonly TextPreset[],
  tile: (preset: TextPreset) => HTMLElement,
): HTMLElement[] {
  let group: string | undefined;
  return presets.flatMap((preset) => {
    if (preset.group === group) return [tile(preset)];
    group = preset.group;
    return [heading(I18N.t(`textGroup.${group}` as TextKey)), tile(preset)];
  });
}
