// Asks the hardware which films it can encode, with exactly the questions that an export asks.
import { Exporter } from '../../export/exporter';
import { I18N } from '../../i18n/i18n';
import { captureRows } from './probe-capture';
import { recordingCheck } from './probe-recording';
import { emptySection, FAULT, row, section } from './rows';
import { state, type DiagSection, type EncoderProbe, type Row } from './state';

const ROZDZ = [
  { w: 1920, h: 1080 },
  { w: 2560, h: 1440 },
  { w: 3840, h: 2160 },
];
const FPS = 30;
/** Bit/s of H.264; AV1 is asked for its share. */
const BITRATE = 12_000_000;

const FAMILIES = [
  { format: 'H.264', ask: Exporter._makeEncoder },
  { format: 'AV1', ask: Exporter._makeAv1Encoder },
] as const;

/** What the video encoder can do. Asks it only once; later calls get the same answer until `_koder` is emptied. */
async function _badajKoder(): Promise<EncoderProbe> {
  if (state._koder) return state._koder;
  const found: EncoderProbe = { brak: !('VideoEncoder' in window), rozdz: [] };
  if (!found.brak) {
    for (const { format, ask } of FAMILIES)
      for (const { w, h } of ROZDZ) {
        const config = await ask(w, h, FPS, BITRATE);
        found.rozdz.push({ format, w, h, codec: config?.codec ?? null });
      }
    found.nagrywanie = await recordingCheck();
  }
  state._koder = found;
  return found;
}

/** The report's section on hardware encoders and screen capture. */
export async function hardwareSection(): Promise<DiagSection> {
  const { brak, rozdz, nagrywanie } = await _badajKoder();
  if (brak) return emptySection('diag.secHw', 'diag.hwUnavailable');
  const films = rozdz.map(({ format, w, h, codec }): Row => [
    `${format}   ${w}×${h}`,
    codec
      ? `${I18N.t('diag.hwYes')} (${codec})`
      : FAULT + I18N.t(format === 'AV1' ? 'diag.hwNoAv1' : 'diag.hwNo'),
  ]);
  return section('diag.secHw', [...films, !!nagrywanie && row('diag.recHw', nagrywanie), ...captureRows()]);
}
