// What a speedometer keeps: its dial, and what was read from a display that a film shows.
import type { PackedDigitTemplate } from '../digits/types';

/** In fractions of the source frame as players show it; it may reach beyond the frame. */
export interface SourceRegion {
  x: number;
  y: number;
  w: number;
  h: number;
  /** Degrees clockwise, about its centre. */
  rot: number;
}

/** Where the digits stand at a moment. */
export interface RegionKey extends SourceRegion {
  /** Source seconds. */
  t: number;
}

/** Value `i` was read at source second `t0 + i * dt`; null where nothing could be read. */
export interface ReadingSegment {
  t0: number;
  dt: number;
  v: (number | null)[];
}

export interface ReadingStats {
  /** Samples, and those with a value. */
  n: number;
  ok: number;
  /** The highest value but for single spikes. */
  max: number | null;
}

/** A file that clips play. */
export interface FilmFile {
  mediaId: string;
  /** Which file of that medium: '' is the plain one. */
  variant: string;
}

/** Source seconds. */
export type Stretch = [from: number, to: number];

/** All its times count in its file, wherever clips lie. */
export interface SpeedoReading extends SourceRegion, FilmFile {
  /** Ascending; while there are any, the region moves between them and the reading's own counts no more. */
  keys: RegionKey[];
  segs: ReadingSegment[];
  /** Null until a reading has ended. */
  stats: ReadingStats | null;
  /** The size of the film's file that was read; 0 while it isn't known. */
  bytes?: number;
  /** To be read again; replaced with every change, so that a reading sees one. */
  dirty: Stretch[];
}

export interface SpeedoSettings {
  style: string;
  min: number;
  max: number;
  /** Between the numbers on the dial. */
  major: number;
  /** Small ticks between two numbers. */
  minor: number;
  unit: string;
  /** Degrees. */
  sweep: number;
  showValue: boolean;
  showUnit: boolean;
  /** Null: no red zone. */
  redFrom: number | null;
  /** Seconds over which the needle is steadied. */
  smooth: number;
  source: 'video' | 'manual';
  /** Shown while no keyframes and no readings say more. */
  manual: number;
  /** Readings for each second of the film. */
  rate: number;
  read: SpeedoReading | null;
  /** Digits taught on the film. */
  learned: PackedDigitTemplate[];
  /** Colours. */
  face: string;
  accent: string;
  needle: string;
  red: string;
  /** The user's end of the scale, while readings have moved it. */
  autoMaxBase?: number;
}
