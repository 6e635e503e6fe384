// What a clock can be set to, and its ready-made looks.
import { readColour } from '../../base/values/colours';
import type { TextData } from '../../model/types';
import { readSettings } from '../core/kinds';
import type { WidgetClip, WidgetSettings } from '../core/types';

/** What each look sets, and the letters that go with it. */
interface Look {
  ico: string;
  settings: {
    /** Empty: none. */
    face: string;
    faceAlpha: number;
    rim: string;
    ink: string;
    hand: string;
    sec: string;
    numerals: string;
    ticks: string;
    glow: boolean;
  };
  text: Partial<TextData>;
}

const letters = (font: string, color: string, more: Partial<TextData> = {}): Partial<TextData> => ({
  font,
  color,
  stroke: '',
  strokeW: 0,
  bold: true,
  italic: false,
  gradient: '',
  gradMid: '',
  ...more,
});

export const LOOKS: Record<'classic' | 'modern' | 'minimal' | 'neon', Look> = {
  classic: {
    ico: '🕰️',
    settings: {
      face: '#f5f2ea',
      faceAlpha: 1,
      rim: '#2b2b2b',
      ink: '#1b1b1b',
      hand: '#1b1b1b',
      sec: '#d32f2f',
      numerals: 'arabic',
      ticks: 'minute',
      glow: false,
    },
    text: letters('Georgia', '#1b1b1b'),
  },
  modern: {
    ico: '⌚',
    settings: {
      face: '#121418',
      faceAlpha: 1,
      rim: '#3a3f47',
      ink: '#ffffff',
      hand: '#ffffff',
      sec: '#ff7a00',
      numerals: 'none',
      ticks: 'bars',
      glow: false,
    },
    text: letters('Bahnschrift', '#ffffff'),
  },
  minimal: {
    ico: '◯',
    settings: {
      face: '',
      faceAlpha: 1,
      rim: '',
      ink: '#ffffff',
      hand: '#ffffff',
      sec: '#ff3b30',
      numerals: 'none',
      ticks: 'hours',
      glow: false,
    },
    text: letters('Segoe UI', '#ffffff', { stroke: '#000000', strokeW: 2 }),
  },
  neon: {
    ico: '💠',
    settings: {
      face: '#05070d',
      faceAlpha: 0.6,
      rim: '#00e5ff',
      ink: '#00e5ff',
      hand: '#e6fbff',
      sec: '#ff2bd6',
      numerals: 'arabic',
      ticks: 'minute',
      glow: true,
    },
    text: letters('Audiowide', '#e6fbff', { bold: false }),
  },
};

export const clockDefaults = () => ({
  /** "real": the time of the recording; "film": that of the film; "span": from one hour to another. */
  mode: 'real',
  startClock: '12:00',
  endClock: '18:00',
  look: 'classic',
  showSec: true,
  smoothSec: false,
  showDigital: false,
  h12: false,
  digiSec: false,
  label: '',
  /** Empty: what goes with the dial. */
  handShape: '',
  ...LOOKS.classic.settings,
});
export type Clock = ReturnType<typeof clockDefaults>;

export function readClock(w: WidgetSettings): Clock {
  const missing = clockDefaults();
  const read = readSettings(missing, w);
  for (const part of ['face', 'rim', 'ink', 'hand', 'sec'] as const)
    if (read[part]) read[part] = readColour(read[part], missing[part]);
  return read;
}

/** Ids may come from a project. */
export function applyLook({ text }: WidgetClip, id: string): void {
  if (!Object.hasOwn(LOOKS, id)) return;
  const look = LOOKS[id as keyof typeof LOOKS];
  Object.assign(text.widget, look.settings, { look: id });
  Object.assign(text, look.text);
}
