// Sets the colour that is being picked, from typed numbers or from another colour.
import { parseColor, type Rgba } from '../../base/values/colours';
import { clamp } from '../../base/values/numbers';
import { _hsl2rgb, _rgb2hsv, type Channels } from './conversions';
import { _mode, _sync } from './draw';
import { part } from './popup';
import { _emit } from './send';
import { state, type Pick } from './state';

/** Greys have no hue: the present one stays, so that its strip doesn't jump to red. */
function _keepHue(pick: Pick, ...[r, g, b]: Channels): void {
  const [h, s, v] = _rgb2hsv(r, g, b);
  Object.assign(pick, { h: s === 0 || v === 0 ? pick.h : h, s, v });
}

export function _setFromRgb(colour: Rgba | null, rewrite = true): void {
  const pick = state._pick;
  if (!pick || !colour) return;
  const [r, g, b, a] = colour;
  _keepHue(pick, r, g, b);
  if (!pick.noAlpha) pick.a = a;
  _sync(rewrite, rewrite ? '' : 'hex');
  _emit();
}

const typed = (key: string): string =>
  part('fields').querySelector<HTMLInputElement>(`[data-key="${key}"]`)!.value;

function setFromNumbers(pick: Pick): void {
  const mode = _mode();
  if (mode === 'hex') return;
  const values = [...mode].map((key) => Number(typed(key)));
  if (!values.every(Number.isFinite)) return;
  if (mode === 'rgb') {
    const [r, g, b] = values.map((value) => clamp(value, 0, 255));
    return _keepHue(pick, r, g, b);
  }
  const [h, s, l] = values;
  const hue = ((h % 360) + 360) % 360;
  const [, saturation, value] = _rgb2hsv(..._hsl2rgb(hue, clamp(s, 0, 100) / 100, clamp(l, 0, 100) / 100));
  Object.assign(pick, { h: hue, s: saturation, v: value });
}

/** After each key in a field; what is no colour yet changes nothing. */
export function _fromFields(key: string): void {
  const pick = state._pick;
  if (!pick) return;
  if (key === 'hex') return _setFromRgb(parseColor(typed(key)), false);
  if (key === 'a') pick.a = clamp(Number(typed(key)) || 0, 0, 100) / 100;
  else setFromNumbers(pick);
  _sync(false, key);
  _emit();
}
