// What the lists of ready-made backgrounds show.
import { I18N } from '../../i18n/i18n';
import { draw } from './draw';
import type { BgPreset } from './presets';

const W = 192;
const H = 108;

/** The pictures of the tiles, by preset. */
const _kafle = new Map<string, string>();

export const name = ({ id }: BgPreset): string => I18N.t(`bgPreset.${id}`);

/** The value of the style `background` that shows the preset. */
export function tileCss({ id, spec }: BgPreset): string {
  let css = _kafle.get(id);
  if (!css) {
    const canvas = Object.assign(document.createElement('canvas'), { width: W, height: H });
    draw(canvas.getContext('2d')!, { bg: spec }, W, H);
    css = `url(${canvas.toDataURL()}) center / cover`;
    _kafle.set(id, css);
  }
  return css;
}
