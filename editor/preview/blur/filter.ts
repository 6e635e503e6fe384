// Filter texts as the surface needs them.
import { surfScale } from '../../base/surface';
import type { Ctx } from '../types';

const BLUR = /blur\(([\d.]+)px\)/g;
const NAMED = /url\(#(f-[a-z]+)\)/;

/**
 * The text for `g.filter`, with its blurs, given in project pixels, as long as the surface has them. A named filter
 * goes first: some browsers draw nothing at all when it follows another.
 */
export function surfFilter(g: Pick<Ctx, 'getTransform'>, text: string): string {
  const { named, rest } = splitNamed(text);
  const filter = named && rest !== 'none' ? `url(#${named}) ${rest}` : text;
  if (!filter.includes('blur(')) return filter;
  const unit = surfScale(g);
  return filter.replace(BLUR, (_, px: string) => `blur(${(Number(px) * unit).toFixed(2)}px)`);
}

/** Apart: the radius of all its blurs together, and what else the filter does. */
export function splitBlur(filter: string): { radius: number; rest: string } {
  let squares = 0;
  const rest = filter.replace(BLUR, (_, px: string) => {
    squares += Number(px) ** 2;
    return '';
  });
  return { radius: Math.sqrt(squares), rest: rest.trim() || 'none' };
}

/** What was opaque is so after the filter. */
export const keepsOpaque = (filter: string): boolean => !/blur|opacity|shadow/.test(filter);

/** Apart: the id of the costly filter that works on every pixel's neighbours, "" for none, and all others. */
export function splitNamed(filter: string): { named: string; rest: string } {
  return { named: NAMED.exec(filter)?.[1] ?? '', rest: filter.replace(NAMED, '').trim() || 'none' };
}
