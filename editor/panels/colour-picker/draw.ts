// Shows the colour that is being picked, in the square, on the strips and as numbers.
import { rgba } from '../../base/values/colours';
import { settings } from '../../base/settings/settings';
import { _hsv2rgb, _rgb2hsl } from './conversions';
import { part } from './popup';
import { _hex } from './send';
import { state, type Pick } from './state';

export const MODE_KEY = 'zx-colorpick-mode';
const MODES = ['hex', 'rgb', 'hsl'] as const;
type Mode = (typeof MODES)[number];

/** Which numbers the user wants to see. */
export const _mode = (): Mode => MODES.find((mode) => mode === settings.getItem(MODE_KEY)) ?? 'hex';

const place = (name: string, left: number, top?: number): void => {
  const { style } = part(name).firstElementChild as HTMLElement;
  style.left = `${100 * left}%`;
  if (top !== undefined) style.top = `${100 * top}%`;
};

/** What stands in each number field. */
function numbers(pick: Pick): Record<string, string> {
  const [r, g, b] = _hsv2rgb(pick.h, pick.s, pick.v);
  const [, s, l] = _rgb2hsl(r, g, b);
  const whole = { r, g, b, h: pick.h, s: 100 * s, l: 100 * l, a: 100 * pick.a };
  const texts = Object.entries(whole).map(([key, value]) => [key, String(Math.round(value))]);
  return { hex: _hex(pick).toUpperCase(), ...Object.fromEntries(texts) };
}

/** With `all` the field that is being typed in is written too; `skip` never is. */
export function _sync(all = false, skip = ''): void {
  const pick = state._pick;
  if (!pick) return;
  const colour = `rgb(${_hsv2rgb(pick.h, pick.s, pick.v).map(Math.round).join()})`;
  part('square').style.backgroundColor = `rgb(${_hsv2rgb(pick.h, 1, 1).map(Math.round).join()})`;
  place('square', pick.s, 1 - pick.v);
  place('hue', pick.h / 360);
  place('alpha', pick.a);
  part('alpha').style.setProperty('--colour', colour);
  part('new').style.setProperty('--colour', rgba(_hex(pick)));
  const texts = numbers(pick);
  for (const field of part('fields').querySelectorAll('input')) {
    const { key } = field.dataset;
    if (key !== skip && (all || field !== document.activeElement)) field.value = texts[key!];
  }
}
