// Sends the film's pictures to the host as JPEGs, which ffmpeg encodes: the way without hardware.
import { FRAMES_AT_ONCE, jpegFrames } from '../../../desktop/page/encode-jpeg';
import { I18N } from '../../i18n/i18n';
import type { FilmEncoder } from './film-encoder';
import type { StageTimes } from '../report';
import { _straznik } from '../frames/stage-limit';

export function jpegEncoder(times: StageTimes): FilmEncoder {
  const frames = jpegFrames();
  const inTime = (work: Promise<void>) => _straznik(work, I18N.t('export.stageWrite'));
  return {
    surfaces: FRAMES_AT_ONCE + 1,
    async add(surface, frame) {
      const began = performance.now();
      await inTime(frames.ready());
      const free = performance.now();
      times.wysylka += free - began;
      await inTime(frames.add(surface, frame));
      times.transport += performance.now() - free;
    },
    finish: () => inTime(frames.finish()),
    stop: frames.stop,
  };
}
