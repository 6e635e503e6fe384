// Gives the frame another shape: what stood inside it goes on to do so, and finds its way back.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { settleLook } from '../looks/remember';
import { isWidget } from './kinds';
import { holdOnFilms, isMoved } from './on-film';
import { originOf, settle } from './place';

/** What keys move stays as it is. A picture in the middle is whole in every frame, and backgrounds fill it. */
function isHeld(clip: Clip): boolean {
  if (isWidget(clip)) return true;
  const { type, text, transform, _turned } = clip;
  if (type === 'bg' || S.isCensor(clip) || isMoved(clip)) return false;
  return Boolean(text || _turned || transform.x || transform.y);
}

/** Within the edit: no picture, widget or title that was whole is cut off by the new frame. */
export function turnFrame(ratio: string): void {
  const { project } = S;
  if (ratio === project.ratio) return;
  const onFilms = holdOnFilms();
  const others = [...S.everyClip()].filter((clip) => !onFilms.has(clip) && isHeld(clip));
  const origins = others.map((clip) => originOf(clip));
  project.ratio = ratio;
  others.forEach((clip, i) => settle(clip, origins[i]));
  for (const follow of onFilms.values()) follow();
  for (const { clip } of S.selectedClips()) if (isWidget(clip)) settleLook(clip);
}
