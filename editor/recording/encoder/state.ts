// What the encoder of screen recordings remembers.
import type { TrackCounts } from './track-frames';

/** A recording that runs. Times are milliseconds of the clock. */
export interface Encoding {
  fps: number;
  /** The captured track. */
  tor: MediaStreamTrack;
  /** Frames of another size are scaled to this one: the encoder takes no other. */
  skaluj: { w: number; h: number };
  skalowanych: number;
  /** Scales them. */
  scaler?: OffscreenCanvasRenderingContext2D;
  /** Reads the frames. */
  czytnik: ReadableStreamDefaultReader<VideoFrame>;
  koder: VideoEncoder;
  /** The newest picture of the screen. */
  ostatnia: VideoFrame | null;
  /** It has not been encoded yet. */
  nowa: boolean;
  start: number;
  /** Frames that the encoder got: new pictures, and repeated ones. */
  wyslanych: number;
  prawdziwych: number;
  duplikatow: number;

  /** Frames that came from the screen, the time of the last one, and the gaps between them. */
  odebranych: number;
  ostatniOdbior: number;
  luki: number[];
  statyToru: TrackCounts | null;
  /** Most frames that ever waited in the encoder. */
  kolejkaMax: number;

  /** Of the clock that feeds the encoder: its last tick, the longest wait for one, and how many came far too late. */
  licznik?: ReturnType<typeof setInterval>;
  ostatniTik: number;
  tikMax: number;
  tikowSpoznionych: number;

  /** Encoded chunks that the host has not got yet. */
  paczka: Uint8Array[];
  paczkaBajtow: number;
  ostatniaPaczka: number;
  bajtow: number;
  /** The last delivery to the host; the next waits for it. */
  zapis: Promise<void>;
  /** One was refused. What follows would not fit to what came before. */
  isInterrupted: boolean;

  /** The first thing that went wrong. */
  blad: Error | null;
  onFault: () => void;
  /** No more frames are taken. */
  koniec: boolean;
  /** Length in seconds, once it has ended. */
  sekund: number;
}

export const state = {
  /** Why the hardware refused the last question. */
  _powod: '',
  _s: null as Encoding | null,
};

/** Ends the recording: what was encoded until then is kept. */
export function fault(s: Encoding, error: unknown): void {
  if (s.blad) return;
  s.blad = error instanceof Error ? error : new Error(String(error));
  s.onFault();
}
