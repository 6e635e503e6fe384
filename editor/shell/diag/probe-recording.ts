// Tells whether the hardware would encode the next screen recording, and what it would take instead.
import { I18N } from '../../i18n/i18n';
import { recordingSize, type RecordingOptions } from '../../recording/capture/options';
import { ScreenEnc } from '../../recording/encoder/screen-enc';
import { ScreenRec } from '../../recording/capture/screen-rec';
import { FAULT, megabits } from './rows';

const USUAL_FPS = 30;
const FULL_HD = { w: 1920, h: 1080 };
const MESSAGE_LENGTH = 200;

interface RecordingSettings {
  w: number;
  h: number;
  fps: number;
  quality: RecordingOptions['quality'];
  /** Bit/s. */
  bitrate: number;
}

/** The settings of the next screen recording. */
export function _ustawieniaNagrywania(): RecordingSettings {
  const options = ScreenRec.prefs();
  const { w, h } = recordingSize(options);
  return withBitrate({ w, h, fps: options.fps, quality: options.quality });
}

/**
 * The bit rate follows from size, frame rate and quality, so it has to be worked out anew when one
 * of them changes. A candidate spread from `wanted` still carries the old `bitrate`; this
 * overwrites it.
 */
const withBitrate = (wanted: Omit<RecordingSettings, 'bitrate'>): RecordingSettings => ({
  ...wanted,
  bitrate: ScreenRec.bitrate(wanted.w, wanted.h, wanted.fps, wanted.quality),
});

const sizeText = ({ w, h, fps }: Pick<RecordingSettings, 'w' | 'h' | 'fps'>): string =>
  `${w}×${h} @ ${fps} fps`;

const rateText = (bitrate: number): string => `${megabits(bitrate, 0)} Mbit/s`;

/** The value of the report's row. */
export async function recordingCheck(): Promise<string> {
  try {
    const wanted = _ustawieniaNagrywania();
    const wantedText = `${sizeText(wanted)}, ${rateText(wanted.bitrate)}`;
    // Null stands for a refusal. The question uses the very numbers that `wantedText` prints, so
    // the row shows what was really asked.
    const config = await ScreenEnc.wspierany(wanted.w, wanted.h, wanted.fps, wanted.bitrate);
    if (config) {
      const way = `${config.bitrateMode}/${config.latencyMode}`;
      const accepted = [config.codec, way, rateText(config.bitrate!)].join(', ');
      return `${I18N.t('diag.hwYes')} (${accepted})  •  ${wantedText}`;
    }
    // The next questions overwrite it.
    const reason = ScreenEnc._powod || I18N.t('diag.recHwRefused');
    const opis = await _alternatywyNagrywania(wanted);
    const advice = opis ? I18N.t('diag.recHwWorks', { opis }) : I18N.t('diag.recHwWorksNone');
    return `${FAULT}${reason}  •  ${wantedText}  •  ${advice}`;
  } catch (error) {
    // Cut to 200 characters, so that a long error cannot fill the report. Catching here also keeps
    // the other rows: a throw would otherwise end the whole hardware section.
    return FAULT + (error as Error).message.slice(0, MESSAGE_LENGTH);
  }
}

/** The first lower setting that the hardware takes; "" for none. */
async function _alternatywyNagrywania(wanted: RecordingSettings): Promise<string> {
  const isFast = wanted.fps > USUAL_FPS;
  const isLarge = wanted.h > FULL_HD.h;
  // Ordered from the smallest sacrifice as this code ranks it: frame rate first, then size, then
  // both. For 2560×1440 @ 60 it tries 2560×1440 @ 30, 1920×1080 @ 60 and 1920×1080 @ 30. For
  // 1920×1080 @ 30 all three entries are false and the answer is "".
  const lower = [
    isFast && { ...wanted, fps: USUAL_FPS },
    isLarge && { ...wanted, ...FULL_HD },
    isFast && isLarge && { ...wanted, ...FULL_HD, fps: USUAL_FPS },
  ];
  for (const candidate of lower) {
    if (!candidate) continue;
    const { w, h, fps, bitrate } = withBitrate(candidate);
    // Asked in turn, not in parallel, so nothing is asked after the first acceptance. `candidate`
    // still has the bit rate of `wanted`, which does no harm because `sizeText` does not read it.
    if (await ScreenEnc.wspierany(w, h, fps, bitrate)) return sizeText(candidate);
  }
  return '';
}
