// Encodes a screen recording by the hardware.
import type { RecordingOptions } from '../capture/options';

/** Frames of a capture track, as the browser counts them. */
export interface TrackCounts {
  total: number;
  delivered: number;
  discarded: number;
}

/** What a capture delivers when nothing is encoded. One that failed at its start has only `blad`. */
export interface DryCapture {
  /** Frames received, their seconds, and frames per second. */
  odebranych: number;
  trwalo: number;
  naSek: number;
  /** Milliseconds between frames. */
  lukaMediana: number;
  lukaMax: number;
  /** What the capture really is like. */
  ustawienia: Pick<MediaTrackSettings, 'width' | 'height' | 'frameRate'> | null;
  /** Counts of the captured track. */
  staty: TrackCounts | null;
  /** The error. */
  blad: string | null;
}

/** What the capture is asked for: everything, the least, without the hint, or the least with the hint. */
export type CaptureVariant = 'nasze' | 'minimalne' | 'oba' | 'hint';

export interface DryCaptureOptions {
  w: number;
  h: number;
  fps: number;
  hint: RecordingOptions['hint'];
  /** Seconds. */
  sekund: number;
  wariant: CaptureVariant;
}

interface ScreenEncoder {
  /** Why `wspierany` last refused; "" after it accepted. */
  _powod: string;
  /** The first configuration that the hardware takes. */
  wspierany(w: number, h: number, fps: number, bitrate: number): Promise<VideoEncoderConfig | null>;
  /** Never rejects. */
  suchaProba(options: DryCaptureOptions): Promise<Partial<DryCapture>>;
}

// not built yet
export const ScreenEnc = null as ScreenEncoder | null;
