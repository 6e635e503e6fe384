// Takes the frames out of a captured track, and measures the gaps between them.

declare global {
  /** For the page too, not only for its workers. */
  var MediaStreamTrackProcessor:
    | (new (init: { track: MediaStreamTrack; maxBufferSize?: number }) => {
        readonly readable: ReadableStream<VideoFrame>;
      })
    | undefined;
}

/** Frames of a track, as the browser counts them. */
export interface TrackCounts {
  total: number;
  delivered: number;
  discarded: number;
}

export interface Gaps {
  /** Milliseconds. */
  lukaMediana: number;
  lukaMax: number;
}

/** Frames that wait for their reader, so that a short stall of the window costs none. */
const WAITING_FRAMES = 4;
/** A long recording must not fill the memory. */
const GAPS_MAX = 2000;

export const frameReader = (track: MediaStreamTrack): ReadableStreamDefaultReader<VideoFrame> =>
  new globalThis.MediaStreamTrackProcessor!({ track, maxBufferSize: WAITING_FRAMES }).readable.getReader();

/** Of a picture or a sound; the caller closes it. Undefined when none comes within `ms`. */
export async function firstFrame(track: MediaStreamTrack, ms: number): Promise<VideoFrame | undefined> {
  const reader = frameReader(track);
  const end = setTimeout(() => void reader.cancel(), ms);
  const { value } = await reader.read();
  clearTimeout(end);
  void reader.cancel();
  return value;
}

/** Null where the browser doesn't count. Once the track has ended the counts may be gone. */
export function countsOf(track: MediaStreamTrack): TrackCounts | null {
  const { stats } = track as { stats?: Record<`${keyof TrackCounts}Frames`, number> };
  if (!stats) return null;
  const { totalFrames: total, deliveredFrames: delivered, discardedFrames: discarded } = stats;
  return { total, delivered, discarded };
}

export function addGap(gaps: number[], gap: number): void {
  gaps.push(gap);
  if (gaps.length > GAPS_MAX) gaps.shift();
}

export function summary(gaps: number[]): Gaps {
  const sorted = gaps.toSorted((a, b) => a - b);
  return { lukaMediana: sorted[Math.floor(sorted.length / 2)] ?? 0, lukaMax: sorted.at(-1) ?? 0 };
}
