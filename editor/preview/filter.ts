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

/** Leaves out the costly filters that work on every pixel's neighbours. */
export const withoutNamed = (filter: string): string => filter.replace(NAMED, '').trim() || 'none';
