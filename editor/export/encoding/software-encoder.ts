// Gives the film's pictures to ffmpeg, which encodes them: the way without hardware.
import { I18N } from '../../i18n/i18n';
import { drawnFrames } from '../frames/send-frames';
import { _straznik } from '../frames/stage-limit';
import type { StageTimes } from '../report';
import type { FilmEncoder } from './film-encoder';

export function softwareEncoder(size: { width: number; height: number }, times: StageTimes): FilmEncoder {
  const frames = drawnFrames(size);
  const inTime = (work: Promise<void>) => _straznik(work, I18N.t('export.stageWrite'));
  return {
    async add(frame, drawn) {
      const began = performance.now();
      await inTime(frames.ready());
      const free = performance.now();
      times.wysylka += free - began;
      frames.add(frame, drawn);
      times.transport += performance.now() - free;
    },
    finish: () => inTime(frames.finish()),
    stop: frames.stop,
  };
}
