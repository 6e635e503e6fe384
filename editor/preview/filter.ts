// Filter texts as the surface needs them.
import { surfScale } from '../base/surface';
import type { Ctx } from './types';

const BLUR = /blur\(([\d.]+)px\)/g;
const NAMED = /url\(#f-[a-z]+\)/g;

/** The text for `g.filter`, with its blurs, given in project pixels, as long as the surface has them. */
export function surfFilter(g: Pick<Ctx, 'getTransform'>, filter: string): string {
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

/** Leaves out the costly filters that work on every pixel's neighbours. */
export const withoutNamed = (filter: string): string => filter.replace(NAMED, '').trim() || 'none';
