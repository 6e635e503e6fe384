// How values are written, and the steps of a grid.
import { clamp } from '../../../base/values/numbers';
import { I18N } from '../../../i18n/i18n';
import type { ChartSettings } from '../settings';
import type { Ready } from '../types';
import { oncePerData } from './once';

/** They cost much to make. */
const formats = new Map<string, Intl.NumberFormat>();

function formatOf(compact: boolean, decimals: number): Intl.NumberFormat {
  const key = `${I18N.lang} ${compact} ${decimals}`;
  let format = formats.get(key);
  if (!format) {
    format = new Intl.NumberFormat(I18N.lang, {
      ...(compact
        ? { notation: 'compact', maximumFractionDigits: decimals }
        : { minimumFractionDigits: decimals, maximumFractionDigits: decimals }),
      // No "-0".
      signDisplay: 'negative',
    });
    formats.set(key, format);
  }
  return format;
}

/** The largest value of the film, whatever its sign. */
const farthest = oncePerData(({ V }) =>
  V.reduce((most, row) => row.reduce((most, v) => Math.max(most, Math.abs(v)), most), 1e-9),
);

/** Values below 1 show two of their digits. */
const autoDecimals = (d: Ready): number =>
  d.ints ? 0 : Math.max(1, 1 - Math.floor(Math.log10(farthest(d))));

const written = (value: number, { compact, prefix, suffix }: ChartSettings, decimals: number): string =>
  prefix + formatOf(compact, decimals).format(value) + suffix;

/** In the language of the interface. */
export function fmt(value: number, w: ChartSettings, d: Ready): string {
  const asked = Number(w.decimals);
  if (w.compact) return written(value, w, 1);
  return written(value, w, Number.isNaN(asked) ? autoDecimals(d) : Math.round(clamp(asked, 0, 3)));
}

/** With the decimals that the steps of a grid need. */
export const fmtStep = (value: number, w: ChartSettings, step: number): string =>
  written(value, w, w.compact ? 2 : (String(Number(step.toPrecision(2))).split('.')[1]?.length ?? 0));

/** A share of the whole in percent. While it runs it keeps its decimals. */
export function fmtShare(share: number, isRunning: boolean): string {
  const percent = Math.round(1000 * share) / 10;
  return `${formatOf(false, isRunning || percent % 1 !== 0 ? 1 : 0).format(percent)}%`;
}

/** Values as long as any in the film can become; a chart leaves room for the widest of them. */
export function longestValues(w: ChartSettings, d: Ready): string[] {
  const digits = Math.max(0, Math.floor(Math.log10(farthest(d))));
  // "1.2M" is shorter than "999.9K".
  const lengths = w.compact ? Array.from({ length: digits + 1 }, (_, i) => i) : [digits];
  const sign = d.V.some((row) => row.some((v) => v < 0)) ? -1 : 1;
  return lengths.map((length) => fmt(sign * 8.8888 * 10 ** length, w, d));
}

/** A round step of which about `n` make up the maximum. */
export function nice(max: number, n = 4): number {
  const raw = Math.max(1e-9, max / n);
  const power = 10 ** Math.floor(Math.log10(raw));
  // What comes out of a division may lie a little above.
  const step = [1, 2, 2.5, 5].find((step) => step * (1 + 1e-9) >= raw / power) ?? 10;
  return step * power;
}
