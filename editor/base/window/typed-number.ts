// What a typed text means for a control that shows its value in a format of its own, like "37%" for 0.37.
import { clamp } from '../values/numbers';

export interface Range {
  min: number;
  max: number;
  step: number;
  /** Without it the value itself is shown. */
  fmt?: (value: number) => string;
}

const NUMBER = /[-+]?(\d+\.?\d*|\.\d+)(e[-+]?\d+)?/i;
const TIME = /(-?)(\d+(?::\d{1,2}){1,2}(?:\.\d+)?)/;

/** "1,25 s" is 1.25, and "1:30" are 90 seconds; null without a number. */
export function _liczbaZTekstu(text: string): number | null {
  const plain = text.replace(/[−–]/g, '-').replace(/\s/g, '').replaceAll(',', '.');
  const time = TIME.exec(plain);
  if (time) {
    const seconds = time[2].split(':').reduce((total, part) => total * 60 + Number(part), 0);
    return time[1] ? -seconds : seconds;
  }
  const number = NUMBER.exec(plain);
  return number && Number(number[0]);
}

interface Sample {
  value: number;
  shown: number;
}

const MOST_SAMPLES = 401;
const TINY = 1e-12;

/** What the format shows over the range. */
function samples({ min, max, step, fmt }: Range & { fmt: (value: number) => string }): Sample[] {
  const steps = (max - min) / (step > 0 ? step : (max - min) / (MOST_SAMPLES - 1));
  const count = clamp(Math.round(steps) + 1, 2, MOST_SAMPLES);
  return Array.from({ length: count }, (_, i) => min + ((max - min) * i) / (count - 1)).flatMap((value) => {
    try {
      const shown = _liczbaZTekstu(fmt(value));
      return shown === null ? [] : [{ value, shown }];
    } catch {
      return [];
    }
  });
}

/** Percentages, degrees, seconds: the value that a straight line gives, unless the format bends too much. */
function alongLine(list: Sample[], shown: number, range: number): number | null {
  const first = list[0];
  const last = list.at(-1)!;
  const slope = (last.shown - first.shown) / (last.value - first.value);
  const offset = first.shown - slope * first.value;
  const bend = Math.max(...list.map((sample) => Math.abs(sample.shown - (slope * sample.value + offset))));
  const jumps = list.slice(1).map((sample, i) => Math.abs(sample.shown - list[i].shown));
  const rounding = Math.min(...jumps.filter((jump) => jump > TINY));
  const allowed =
    0.02 * Math.abs(slope) * range + 0.51 * Math.max(1e-9, Number.isFinite(rounding) ? rounding : 0);
  return Math.abs(slope) > TINY && bend <= allowed ? (shown - offset) / slope : null;
}

/** Decibels and the like: between the two samples that enclose the number; null when the scale turns back. */
function between(list: Sample[], shown: number): number | null {
  const rising = list.every((sample, i) => i === 0 || sample.shown >= list[i - 1].shown);
  const falling = list.every((sample, i) => i === 0 || sample.shown <= list[i - 1].shown);
  if (!rising && !falling) return null;
  const upwards = rising ? list : [...list].reverse();
  if (shown <= upwards[0].shown) return upwards[0].value;
  const above = upwards.findIndex((sample) => sample.shown >= shown);
  if (above < 0) return upwards.at(-1)!.value;
  const [from, to] = [upwards[above - 1], upwards[above]];
  return from.value + ((to.value - from.value) * (shown - from.shown)) / (to.shown - from.shown);
}

/** The value that the control shows as this number. */
function _odwrocFormat(shown: number, range: Range): number {
  const { min, max, fmt } = range;
  if (!fmt || !(max > min)) return shown;
  const list = samples({ ...range, fmt });
  if (list.length < 2) return shown;
  return alongLine(list, shown, max - min) ?? between(list, shown) ?? shown;
}

/** The nearest value that the control can hold. */
function _kwant(value: number, { min, max, step }: Range): number {
  const isWhole = step >= 1 && Number.isInteger(step);
  const near = isWhole ? min + Math.round((value - min) / step) * step : Number(value.toFixed(6));
  return clamp(near, min, max);
}

/** Reads a typed value: null for what is no number; `clamped` when it lay outside the range. */
export function _wpisanaWartosc(text: string, range: Range): { v: number; clamped: boolean } | null {
  const shown = _liczbaZTekstu(text);
  const value = shown === null ? Number.NaN : _odwrocFormat(shown, range);
  if (!Number.isFinite(value)) return null;
  const clamped = value < range.min - 1e-9 || value > range.max + 1e-9;
  return { v: _kwant(value, range), clamped };
}
