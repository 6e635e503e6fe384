// The picture that a clip shows at a time, after everything that changes its single pixels.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { sizeOf } from './drawable';
import { sources, stages, type ImageStage, type StageInput } from '../kinds';
import { _applyMask, maskAt } from '../masks/masks';
import { isOn, isOpaque } from './opaque';
import { state } from '../state';
import type { Drawable, FrameProvider } from '../types';

export interface SourcePicture {
  picture: Drawable;
  sw: number;
  sh: number;
  /** Source pixels on every side that hang over the frame when the rest is fitted into it. */
  margin: number;
  /** A full rectangle without a transparent pixel. */
  isOpaque: boolean;
}

/** Null when there is nothing to draw, or nothing yet. `ready` is a picture that was composed for the clip. */
export function sourcePicture(
  clip: Clip,
  time: number,
  provider: FrameProvider,
  ready?: Drawable,
): SourcePicture | null {
  const make = sources.get(clip.type);
  const isMedia = !ready && !make;
  const media = isMedia ? (S.mediaById(clip.mediaId) ?? provider.mediaFor?.(clip) ?? null) : null;
  const made = ready ? null : make?.(clip, time);
  const picture = ready ?? (make ? made?.picture : media && provider.getFrame(clip, media, time));
  if (!picture) return null;
  const { w, h } = sizeOf(picture);
  if (!w || !h) return null;
  const input = { clip, media, time, sw: w, sh: h };
  const staged = throughStages(picture, input);
  const margin = ((made?.margin ?? 0) * staged.sw) / w;
  return { ...staged, margin, isOpaque: isOpaque(clip, media) };
}

/** Fast preview does without. */
function throughStages(picture: Drawable, input: StageInput): Omit<SourcePicture, 'isOpaque' | 'margin'> {
  if (state._fastActive) return { picture, sw: input.sw, sh: input.sh };
  const { clip, media, time } = input;
  const pass = (stage?: ImageStage): void => {
    const changed = stage?.(picture, input);
    if (!changed) return;
    picture = changed;
    ({ w: input.sw, h: input.sh } = sizeOf(changed));
  };
  if (clip.imgBg?.enabled && media?.type === 'image') pass(stages.flatBackground);
  if (clip.chroma?.enabled || clip.bgRemove) pass(stages.keying);
  pass(stages.grade);
  const { sw, sh } = input;
  if (isOn(clip.mask)) picture = _applyMask(picture, sw, sh, maskAt(clip, time));
  return { picture, sw, sh };
}
