// Finds the way that a film's pictures take to the host, and starts the host's side of it.
import type { ExportMode } from '../../../common/export-records';
import { zx } from '../../base/bridge';
import { AV1_BITRATE_FACTOR, CRF, faststartFor } from '../dialog/bitrate';
import { _makeAv1Encoder, _makeEncoder, _makePosredniEncoder } from './encoders';
import type { FilmEncoder } from './film-encoder';
import { secondsOf, type FilmPlan } from '../film-plan';
import type { FilmSound } from './film-sound';
import { hardwareEncoder } from './hardware-encoder';
import { softwareEncoder } from './software-encoder';
import type { StageTimes } from '../report';
import { state } from '../state';

/** `soundMixed` waits for the film's sound, without which ffmpeg can't begin. */
export async function startFilm(
  plan: FilmPlan,
  times: StageTimes,
  soundMixed: () => Promise<FilmSound>,
): Promise<{ encoder: FilmEncoder; sound: FilmSound }> {
  const { outPath, format, choice, w, h, fps } = plan;
  const { mode, config } = await choosePath(plan);
  state._tor = mode;
  const size = { width: w, height: h };
  const encoder = config ? hardwareEncoder(config, fps, times) : softwareEncoder(size, times);
  try {
    // Meanwhile the encoder gets ready.
    const sound = await soundMixed();
    await zx.exportStart({
      ...size,
      fps,
      outPath,
      audioPath: sound.path,
      crf: CRF,
      mode,
      format,
      videoBitrate: choice.manual ? choice.bitrate : 0,
      autoBitrate: choice.bitrate,
      av1Factor: AV1_BITRATE_FACTOR,
      rateMode: choice.mode,
      faststart: hasFaststart(plan),
    });
    return { encoder, sound };
  } catch (error) {
    encoder.stop();
    throw error;
  }
}

export const hasFaststart = (plan: FilmPlan): boolean => faststartFor(plan.choice.bitrate, secondsOf(plan));

async function choosePath({ format, choice, w, h, fps }: FilmPlan): Promise<{
  mode: ExportMode;
  config: VideoEncoderConfig | null;
}> {
  const make = format === 'av1' ? _makeAv1Encoder : _makeEncoder;
  const config = await make(w, h, fps, choice.bitrate, choice.mode);
  state._hwEnc = config !== null;
  if (config) return { mode: format === 'av1' ? 'av1hw' : 'h264', config };
  const between = format === 'av1' ? await _makePosredniEncoder(w, h, fps) : null;
  return { mode: between ? 'av1h264' : 'sw', config: between };
}
