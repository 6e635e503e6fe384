// Lets every colour field of the window hold a colour with transparency, "#rrggbbaa".
import { colorHex, opaqueHex, parseColor } from '../../base/values/colours';
import { clamp } from '../../base/values/numbers';

/** 0..255; fields without an entry are opaque. */
const alphas = new WeakMap<HTMLInputElement, number>();

const own = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!;
const plainValue = (field: HTMLInputElement): string => own.get!.call(field) as string;

/** `alpha` in 0..255. */
function _setAlpha(field: HTMLInputElement, alpha: number): void {
  const whole = Number.isFinite(alpha) ? clamp(Math.round(alpha), 0, 255) : 255;
  if (whole === 255) {
    alphas.delete(field);
    delete field.dataset.alpha;
    field.style.removeProperty('--swatch');
    return;
  }
  alphas.set(field, whole);
  field.dataset.alpha = String(whole);
  const [r, g, b] = parseColor(plainValue(field))!;
  field.style.setProperty('--swatch', `rgba(${r}, ${g}, ${b}, ${(whole / 255).toFixed(3)})`);
}

function read(field: HTMLInputElement): string {
  const alpha = alphas.get(field);
  if (alpha === undefined || field.hasAttribute('data-no-alpha')) return plainValue(field);
  const [r, g, b] = parseColor(plainValue(field))!;
  return colorHex(r, g, b, alpha / 255);
}

function write(field: HTMLInputElement, text: string): void {
  own.set!.call(field, opaqueHex(text, text));
  _setAlpha(field, 255 * (parseColor(text)?.[3] ?? 1));
}

/** Fields that any panel makes later can do it too. */
export function install(): void {
  Object.defineProperty(HTMLInputElement.prototype, 'value', {
    ...own,
    get(this: HTMLInputElement): string {
      return this.type === 'color' ? read(this) : plainValue(this);
    },
    set(this: HTMLInputElement, text: string) {
      if (this.type === 'color') write(this, text);
      else own.set!.call(this, text);
    },
  });
}
