// Plans the copies of sources in which an export seeks quickly: a keyframe every few frames, only of what it reads.
import type { SourceRange } from '../../common/bridge';

/** Seconds on each side of what the clips show: for transitions and rounding. */
const PROXY_ZAPAS_S = 1;
/** Ranges that lie closer than these seconds share a piece. */
const PROXY_SKLEJ_S = 4;
/** From this share of the film on the whole is copied: it takes as long, and serves the next export too. */
const PROXY_CALOSC_UDZIAL = 0.6;

/** Takes back what calculating with fractions of seconds leaves behind the point. */
const ROUNDING = 1e-6;

/** Second x of the source is second x - a of the piece, frame k of the source its first. */
export interface PlannedPiece extends SourceRange {
  k: number;
  n: number;
  /** For ffmpeg's "-ss" and "-t". */
  ss: number;
  t: number;
}

/** `fps` may be an exact fraction like "30000/1001"; frame 0 is shown at second `begin`. Null: copy the whole film. */
export function planKopiiRoboczej(
  zakresy: SourceRange[] | null | undefined,
  duration: number,
  fps: number | string,
  begin = 0,
): PlannedPiece[] | null {
  const rate = typeof fps === 'string' ? ulamek(fps) || Number.parseFloat(fps) : fps;
  if (!Array.isArray(zakresy) || !(duration > 0) || !(rate > 0)) return null;
  const ranges = joined(widened(zakresy, duration));
  const covered = ranges.reduce((sum, { a, b }) => sum + b - a, 0);
  if (covered >= PROXY_CALOSC_UDZIAL * duration) return null;

  const frames = Math.max(1, Math.round((duration - begin) * rate));
  const pieces = ranges.flatMap(({ a, b }) => {
    const k = Math.max(0, Math.floor((a - begin) * rate + ROUNDING));
    const n = Math.min(frames, Math.ceil((b - begin) * rate - ROUNDING)) - k;
    const [first, end] = [k, k + n].map((frame) => begin + frame / rate);
    return n > 0 ? [{ k, n, a: first, b: end, ss: justBefore(first, rate), t: n / rate }] : [];
  });
  return pieces.length ? pieces : null;
}

/** Where to cut so that this frame is the first: it may lie a hair earlier, and ffmpeg would drop it. */
export const justBefore = (frameTime: number, rate: number): number => Math.max(0, frameTime - 0.25 / rate);

const widened = (ranges: SourceRange[], duration: number): SourceRange[] =>
  ranges
    .filter((range) => range && Number.isFinite(range.a) && Number.isFinite(range.b) && range.b >= range.a)
    .map(({ a, b }) => ({ a: Math.max(0, a - PROXY_ZAPAS_S), b: Math.min(duration, b + PROXY_ZAPAS_S) }))
    .filter(({ a, b }) => b > a);

function joined(ranges: SourceRange[]): SourceRange[] {
  const result: SourceRange[] = [];
  for (const range of ranges.sort((one, other) => one.a - other.a)) {
    const last = result.at(-1);
    if (last && range.a - last.b < PROXY_SKLEJ_S) last.b = Math.max(last.b, range.b);
    else result.push(range);
  }
  return result;
}

/** The value of a fraction like "30000/1001", 0 for any other text. */
export function ulamek(text: string): number {
  const [, n, d] = /^(\d+)\/(\d+)$/.exec(text) ?? [];
  return Number(d) > 0 ? Number(n) / Number(d) : 0;
}
