// Lets a bar run across the whole frame.
import { KF } from '../../model/keyframes';
import { S } from '../../model/s';
import type { WidgetClip } from './types';

/** Share of the frame's width. */
const FULL = 0.94;

/** Moves the widget to the middle, and answers how wide it may be there, in px before its scale. */
export function spanFrame(clip: WidgetClip): number {
  const { text, transform } = clip;
  text.x = transform.x = 0;
  KF.clear(clip, 'x');
  return (FULL * S.canvasSize().w) / (transform.scale * transform.scaleX || 1);
}
