// Values and times as the user reads and types them.
import { I18N } from '../i18n/i18n';
import type { Clip } from '../model/types';
import { meta } from './properties';

/** In its shortest form, with the decimal sign of the language. */
export const num = (x: number, dec = 2): string => I18N.figures(Number(x.toFixed(dec)));

const NUMBER = /^[-+]?(\d+\.?\d*|\.\d+)/;

/** A unit behind the number doesn't matter; NaN without a number. */
export const parse = (text: string): number =>
  Number(NUMBER.exec(text.replace(/\s/g, '').replace(',', '.'))?.[0]);

export const unitStr = (u: string): string => (u === '' || u === '%' || u === '°' ? u : ` ${u}`);

export function fmtVal(p: string, v: number, clip?: Clip | null): string {
  const { k, u, dec } = meta(p, clip);
  return num(v * k, dec) + unitStr(u);
}

export const fmtTime = (t: number): string => `${num(t, 3)} s`;
