// Reads the digits in the frame that the preview shows, and learns them.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import { sourceTime } from '../../../playback/active';
import { inFile } from '../../../playback/frames';
import { Playback } from '../../../playback/playback';
import { isOfTime, shownFrame } from '../../../base/players/shown-frame';
import { shownTime } from '../../../playback/shown-time';
import { TextClips } from '../../../text/text-clips';
import type { WidgetClip } from '../../core/types';
import { DigitOCR } from '../../digits/digit-ocr';
import type { DigitReadResult, Picture } from '../../digits/types';
import { regionAt } from '../region/region';
import { isSpeedo, readingOf, settingsOf } from '../settings';
import { _targetAt, secondIn, isReadIn } from '../values/film-clips';
import { analyze } from './analyze';
import { crop } from './crop';
import { _renderDigit } from './font-digits';
import { _templates, learnedDigits } from './templates';

type Shown = { img: Picture; srcT: number } | { err: 'noRegion' | 'noVideo' | 'notReady' };

/** The digits as they are shown now, and the source second of that frame. */
export function _cropNow(clip: WidgetClip): Shown {
  const read = readingOf(clip.text.widget);
  if (!read) return { err: 'noRegion' };
  const target = _targetAt(read, shownTime());
  const media = target && S.mediaById(target.mediaId);
  if (!media || !isReadIn(target, read)) return { err: 'noVideo' };
  const entry = Playback._entryFor(target, media);
  const { video } = entry;
  const played = sourceTime(target, shownTime());
  if (!video?.videoWidth || !isOfTime(shownFrame(video, media.fps), inFile(entry, video, played)))
    return { err: 'notReady' };
  const srcT = secondIn(read, target, shownTime());
  const img = crop(video, video.videoWidth, video.videoHeight, regionAt(read, srcT));
  return img ? { img, srcT } : { err: 'noRegion' };
}

const refuse = (text: TextKey): void => U.toast(I18N.t(text), true);

/** Tells the user what is read in this frame. */
export async function testNow(clip: WidgetClip): Promise<DigitReadResult | null> {
  const shown = _cropNow(clip);
  if ('err' in shown) {
    refuse(`widget.err.${shown.err}`);
    return null;
  }
  const { data, w, h, wide } = shown.img;
  const result = DigitOCR.read(data, w, h, await _templates(clip.text.widget), wide);
  if (result.ok) U.toast(I18N.t('widget.testOk', { v: I18N.figures(result.text) }));
  else refuse('widget.testFail');
  return result;
}

/** Learns the digits of this frame from what the user has typed, and reads the film again with them. */
export async function teach({ id }: WidgetClip, typed: string): Promise<boolean> {
  const clip = S.findClip(id)?.clip;
  if (!isSpeedo(clip)) return false;
  if (!/\d/.test(typed)) return (refuse('widget.teachEmpty'), false);
  const shown = _cropNow(clip);
  if ('err' in shown) return (refuse(`widget.err.${shown.err}`), false);
  await TextClips.loadBundledFonts();
  const { data, w, h, wide } = shown.img;
  const { learned } = settingsOf(clip.text.widget);
  const lesson = DigitOCR.teach(data, w, h, typed, learned, _renderDigit, wide);
  if (!lesson.ok) return (refuse(lesson.why === 'count' ? 'widget.teachCount' : 'widget.teachVerify'), false);
  const now = S.findClip(id)?.clip;
  if (!isSpeedo(now)) return false;
  S.edit(() => (now.text.widget.learned = lesson.templates));
  U.toast(I18N.t('widget.teachOk', { d: learnedDigits(now.text.widget).join(' ') }));
  redraw('panel');
  void analyze(now);
  return true;
}
