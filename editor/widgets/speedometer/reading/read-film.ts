// Goes through a film and reads the digits in the marked place.
import { reason } from '../../../base/failure';
import { longJob } from '../../../base/window/long-job';
import { I18N } from '../../../i18n/i18n';
import { SeqDec } from '../../../media/seqdec/seqdec';
import { S } from '../../../model/s';
import type { MediaItem } from '../../../model/types';
import type { Pieces } from '../../../timeline/placing/pieces';
import type { WidgetClip } from '../../core/types';
import { DigitOCR } from '../../digits/digit-ocr';
import { regionAt } from '../region/region';
import { state } from '../state';
import type { SpeedoReading } from '../types';
import { sameMoment } from '../values/film-clips';
import { crop } from './crop';
import { _frames } from './frames';
import type { Result } from './plan';
import type { FilmJob } from './ranges';
import { _templates } from './templates';

export interface Order {
  clip: WidgetClip;
  /** What has become of it. */
  pieces: Pieces;
  /** As it was when the reading began. */
  read: SpeedoReading;
  /** The size of the film's file then. */
  bytes: number;
  /** Of the file in whose seconds the readings count. */
  variant: string;
  media: MediaItem;
  jobs: FilmJob[];
  /** Only what has changed is read. */
  isPartial: boolean;
}

export interface Found {
  /** Of all jobs that came to a picture. */
  results: Result[];
  /** What the user is told when it didn't get to the end. */
  failure: string | null;
}

/** More is a mistake. */
const HIGHEST = 9999;
const NEWS_EVERY = 10;
/** The panel is shown before the fonts are drawn, which takes a while. */
const FIRST_MS = 30;

export async function readFilm({
  clip,
  pieces,
  read,
  variant,
  media,
  jobs,
  isPartial,
}: Order): Promise<Found> {
  const { project } = S;
  const isOver = (): boolean => state._cancel || S.project !== project || pieces().size === 0;
  const all = jobs.reduce((sum, { seconds }) => sum + seconds.length, 0);
  const results: Result[] = [];
  let failure: string | null = null;
  try {
    const title = I18N.t(isPartial ? 'widget.analyzingPart' : 'widget.analyzing');
    await longJob({ title }, async ({ signal, set }) => {
      signal.addEventListener('abort', () => (state._cancel = true));
      await new Promise((later) => setTimeout(later, FIRST_MS));
      const templates = await _templates(clip.text.widget);
      let done = 0;
      for (const job of jobs) {
        if (isOver()) break;
        const { path, seconds } = job;
        const v: Result['v'] = seconds.map(() => null);
        const places = seconds.map((second) => sameMoment(second, variant, job.variant));
        const isBackwards = places[0] > places.at(-1)!;
        if (isBackwards) places.reverse();
        let reached = 0;
        try {
          await _frames({ path, media, isOver }, places, (picture, width, height, i) => {
            const at = isBackwards ? v.length - 1 - i : i;
            const digits = crop(picture, width, height, regionAt(read, seconds[at]));
            const result = digits && DigitOCR.read(digits.data, digits.w, digits.h, templates, digits.wide);
            if (result?.ok && result.value <= HIGHEST) v[at] = result.value;
            reached = i + 1;
            if (++done % NEWS_EVERY === 0) set((100 * done) / all);
          });
          // Its end may lack pictures.
          if (!isOver()) reached = v.length;
        } finally {
          // Cut short, one that runs backwards lacks its beginning.
          if (isBackwards ? reached === v.length : reached > 0) results.push({ job, v: v.slice(0, reached) });
        }
      }
    });
  } catch (error) {
    console.warn('widżet — odczyt:', error);
    failure = reason(error);
  }
  // It is kept for reports on exports.
  if (!S.isExporting()) SeqDec.zbierzZdarzenia();
  return { results, failure };
}
