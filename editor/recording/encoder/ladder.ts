// Finds out how the graphics hardware would encode a recording: every mode at the full bit rate before a lower one.
import { H264_CODECS } from '../../export/encoding/encoders';
import { I18N } from '../../i18n/i18n';
import { state } from './state';

/** The export encodes the recording once more, which would double a wavering quality; and the screen doesn't wait. */
const WARIANTY = [
  { bitrateMode: 'constant', latencyMode: 'realtime' },
  { bitrateMode: 'variable', latencyMode: 'realtime' },
  { bitrateMode: 'constant', latencyMode: 'quality' },
  { bitrateMode: 'variable', latencyMode: 'quality' },
] as const;
/** Shares of the wanted bit rate. */
const UDZIALY_BITRATE = [1, 0.6, 0.35];
/** Bit/s. */
const LOWEST_STEP = 8_000_000;
const LEAST = 2_000_000;

export function bitrateSteps(wanted: number): number[] {
  const base = Math.max(LEAST, Math.round(wanted));
  const floor = Math.min(LOWEST_STEP, base);
  return [...new Set(UDZIALY_BITRATE.map((share) => Math.max(floor, Math.round(base * share))))];
}

const isSupported = (config: VideoEncoderConfig): Promise<boolean> =>
  VideoEncoder.isConfigSupported(config).then(
    ({ supported }) => supported === true,
    () => false,
  );

/** Answers the first configuration that the hardware takes. After null `_powod` says why. */
export async function wspierany(
  width: number,
  height: number,
  framerate: number,
  bitrate: number,
): Promise<VideoEncoderConfig | null> {
  state._powod = '';
  if (!globalThis.VideoEncoder) state._powod = I18N.t('diag.recHwNoCodecs');
  else if (!globalThis.MediaStreamTrackProcessor) state._powod = I18N.t('diag.recHwNoProcessor');
  if (state._powod) return null;
  for (const step of bitrateSteps(bitrate))
    for (const mode of WARIANTY)
      for (const codec of H264_CODECS) {
        const config: VideoEncoderConfig = {
          codec,
          width,
          height,
          framerate,
          bitrate: step,
          ...mode,
          avc: { format: 'annexb' },
          // Without it the browser encodes in software, too slowly for a screen.
          hardwareAcceleration: 'prefer-hardware',
        };
        if (await isSupported(config)) return config;
      }
  state._powod = I18N.t('diag.recHwRefused');
  return null;
}
