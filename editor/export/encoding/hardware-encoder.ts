// Encodes the film's pictures on the graphics hardware and sends the chunks to the host.
import { zx } from '../../base/bridge';
import { I18N } from '../../i18n/i18n';
import { awakeTime } from '../awake-time';
import { cancelled } from '../cancel';
import { drawnFrames } from '../frames/send-frames';
import { _straznik, stuck, STRAZNIK_MS } from '../frames/stage-limit';
import type { StageTimes } from '../report';
import { state } from '../state';
import type { FilmEncoder } from './film-encoder';

/** Frames that may wait in the encoder. */
const QUEUE_MAX = { fast: 16, normal: 4 };
/** Chunks that the host may not have taken yet. */
const ZAPISY_MAX = 12;
const POLL_MS = 2;
const KEYFRAME_SECONDS = 2;
const SECOND = 1_000_000;

const pause = (): Promise<void> => new Promise((done) => setTimeout(done, POLL_MS));

export function hardwareEncoder(config: VideoEncoderConfig, fps: number, times: StageTimes): FilmEncoder {
  let failure: Error | undefined;
  let writes = 0;
  const fail = (error: Error): void => void (failure ??= error);

  function send(chunk: EncodedVideoChunk): void {
    const bytes = new Uint8Array(chunk.byteLength);
    chunk.copyTo(bytes);
    writes++;
    zx.exportFrame(bytes)
      .catch(fail)
      .finally(() => writes--);
  }

  const encoder = new VideoEncoder({ output: send, error: fail });

  const isEncoderFull = (): boolean =>
    encoder.encodeQueueSize > (state._fast ? QUEUE_MAX.fast : QUEUE_MAX.normal);

  const load = (): string => `${encoder.encodeQueueSize} ${writes}`;

  /** Waits while `isBusy`; rejects when nothing has moved for too long. */
  async function settle(isBusy: () => boolean): Promise<void> {
    let [seen, since] = [load(), awakeTime()];
    while (isBusy()) {
      await pause();
      if (failure) throw failure;
      if (state._cancel) throw cancelled();
      if (load() !== seen) [seen, since] = [load(), awakeTime()];
      else if (awakeTime() - since > STRAZNIK_MS)
        throw stuck(I18N.t(isEncoderFull() ? 'export.stageEncode' : 'export.stageWrite'));
    }
  }

  let encoded = 0;
  const frames = drawnFrames(config, (made) => {
    const picture = new VideoFrame(made, {
      timestamp: Math.round((encoded * SECOND) / fps),
      duration: Math.round(SECOND / fps),
    });
    made.close();
    // Not earlier: browsers take hardware away from encoders that wait, as they would for the sound of a long film.
    if (encoder.state === 'unconfigured') encoder.configure(config);
    // After a failure, or the end.
    if (encoder.state === 'configured')
      encoder.encode(picture, { keyFrame: encoded % (fps * KEYFRAME_SECONDS) === 0 });
    picture.close();
    encoded++;
  });

  return {
    async add(frame, drawn) {
      if (failure) throw failure;
      const began = performance.now();
      await _straznik(frames.ready(), I18N.t('export.stageEncode'));
      frames.add(frame, drawn);
      const given = performance.now();
      times.klatkaVf += given - began;
      await settle(() => isEncoderFull() || writes > ZAPISY_MAX);
      times.koder += performance.now() - given;
    },
    async finish() {
      await _straznik(frames.finish(), I18N.t('export.stageEncode'));
      // An encoder that has failed only says that it is closed.
      if (failure) throw failure;
      await _straznik(encoder.flush(), I18N.t('export.stageEncode'));
      await settle(() => writes > 0);
      if (failure) throw failure;
    },
    stop() {
      frames.stop();
      if (encoder.state !== 'closed') encoder.close();
    },
  };
}
