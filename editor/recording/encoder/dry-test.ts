// Counts the frames that a screen capture delivers when nothing is done with them.
import { I18N } from '../../i18n/i18n';
import type { RecordingOptions } from '../capture/options';
import { addGap, countsOf, frameReader, summary, type Gaps, type TrackCounts } from './track-frames';

/** One that failed at its start has only `blad`. */
export interface DryCapture extends Gaps {
  sekund: number;
  wariant: CaptureVariant;
  minimalne: boolean;
  /** Frames received, their seconds, and frames per second. */
  odebranych: number;
  trwalo: number;
  naSek: number;
  /** What the capture really is like. */
  ustawienia: Pick<MediaTrackSettings, 'width' | 'height' | 'frameRate'> | null;
  /** Counts of the captured track. */
  staty: TrackCounts | null;
  blad: string | null;
}

/** What the capture is asked for beside the screen. */
const VARIANTS = {
  nasze: { fps: true, size: true, hint: true },
  minimalne: { fps: false, size: false, hint: false },
  oba: { fps: true, size: true, hint: false },
  hint: { fps: false, size: false, hint: true },
  fps: { fps: true, size: false, hint: false },
  wymiary: { fps: false, size: true, hint: false },
};
export type CaptureVariant = keyof typeof VARIANTS;

interface DryCaptureOptions {
  w: number;
  h: number;
  fps: number;
  hint?: RecordingOptions['hint'];
  sekund?: number;
  wariant?: CaptureVariant;
  minimalne?: boolean;
}

const USUAL_SECONDS = 5;

async function openScreen({ w, h, fps, hint }: DryCaptureOptions, wariant: CaptureVariant) {
  const asks = VARIANTS[wariant];
  const stream = await navigator.mediaDevices.getDisplayMedia({
    audio: false,
    video: {
      displaySurface: 'monitor',
      ...(asks.fps && { frameRate: { ideal: fps, max: fps } }),
      ...(asks.size && { width: { ideal: w }, height: { ideal: h } }),
    },
  });
  if (asks.hint && hint) stream.getVideoTracks()[0].contentHint = hint;
  return stream;
}

/** Captures the screen for some seconds. Never rejects. */
export async function suchaProba(o: DryCaptureOptions): Promise<Partial<DryCapture>> {
  const sekund = Math.max(0.01, Number(o.sekund) || USUAL_SECONDS);
  const wariant = o.wariant ?? (o.minimalne ? 'minimalne' : 'nasze');
  const result = { sekund, wariant, minimalne: wariant === 'minimalne' };
  if (!globalThis.MediaStreamTrackProcessor) return { ...result, blad: I18N.t('diag.recHwNoProcessor') };
  let stream: MediaStream | undefined;
  try {
    stream = await openScreen(o, wariant);
    return { ...result, ...(await count(stream.getVideoTracks()[0], sekund)) };
  } catch (error) {
    return { ...result, blad: (error as Error).message };
  } finally {
    for (const track of stream?.getTracks() ?? []) track.stop();
  }
}

async function count(track: MediaStreamTrack, seconds: number) {
  const ustawienia = track.getSettings();
  const reader = frameReader(track);
  const gaps: number[] = [];
  const start = performance.now();
  let last = 0;
  let odebranych = 0;
  let blad: string | null = null;
  // A screen that stands still sends nothing to end with.
  const end = setTimeout(() => void reader.cancel(), seconds * 1000);
  try {
    for (let next = await reader.read(); !next.done; next = await reader.read()) {
      next.value.close();
      const now = performance.now();
      if (odebranych > 0) addGap(gaps, now - last);
      last = now;
      odebranych++;
    }
  } catch (error) {
    blad = (error as Error).message;
  }
  clearTimeout(end);
  const trwalo = Math.max(0.001, (performance.now() - start) / 1000);
  const staty = countsOf(track);
  return { ustawienia, staty, odebranych, trwalo, naSek: odebranych / trwalo, ...summary(gaps), blad };
}
