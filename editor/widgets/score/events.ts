// The points of a match, and the score at each moment.
import { type TimedItem, change, here, timed } from '../core/items';
import { readSettings } from '../core/kinds';
import type { WidgetClip, WidgetSettings } from '../core/types';

export type Team = 'A' | 'B';
export const TEAMS: Team[] = ['A', 'B'];

export interface Point extends TimedItem {
  /** Anything but "B" is the first team, anything but −1 a point more: projects may hold other things. */
  team: string;
  d: number;
}

export const scoreDefaults = () => ({
  teamA: 'A',
  teamB: 'B',
  colorA: '#e53935',
  colorB: '#1e88e5',
  /** At the clip's start. */
  baseA: 0,
  baseB: 0,
  events: [] as Point[],
  /** "broadcast", "boxes" or "minimal". */
  look: 'broadcast',
  showClock: false,
  /** When the match clock starts and stops, in seconds from the clip's start, and what it starts at. */
  startAt: 0,
  stopAt: null as number | null,
  realTime: false,
  clockOffset: 0,
  period: '',
  /** Comes after each point. */
  flashText: '',
  bg: '#101318',
  scoreBg: '#f2f2f2',
  scoreInk: '#111111',
  accent: '#ffd400',
  clockInk: '#111111',
});
export type Score = ReturnType<typeof scoreDefaults>;

export function readScore(w: WidgetSettings): Score {
  const read = readSettings(scoreDefaults(), w);
  return {
    ...read,
    teamA: read.teamA || 'A',
    teamB: read.teamB || 'B',
    baseA: Math.round(read.baseA),
    baseB: Math.round(read.baseB),
    events: timed<Point>(w.events),
    clockOffset: Math.max(0, read.clockOffset),
    period: read.period.trim(),
    flashText: read.flashText.trim(),
  };
}

export const teamOf = ({ team }: Point): Team => (team === 'B' ? 'B' : 'A');
export const stepOf = ({ d }: Point): 1 | -1 => (d === -1 ? -1 : 1);
export const signOf = (point: Point): string => (stepOf(point) < 0 ? '−1' : '+1');
export const nameOf = (w: Score, team: Team): string => w[`team${team}`];

export interface Tally {
  now: number;
  /** Before the latest change, and the seconds since it. */
  before: number;
  s: number;
}

export interface Standing extends Record<Team, Tally> {
  last?: Point;
  sLast: number;
}

/** Never below 0; a point taken there still counts as a change. */
export function standingAt(w: Score, tl: number): Standing {
  const tally = (now: number): Tally => ({ now, before: now, s: Infinity });
  const standing: Standing = { A: tally(w.baseA), B: tally(w.baseB), sLast: Infinity };
  for (const point of w.events) {
    if (point.t > tl + 1e-6) break;
    const team = teamOf(point);
    const { now } = standing[team];
    standing[team] = { now: Math.max(0, now + stepOf(point)), before: now, s: tl - point.t };
    Object.assign(standing, { last: point, sLast: tl - point.t });
  }
  return standing;
}

export const add = (clip: WidgetClip, team: Team, d: 1 | -1): void =>
  change(clip, () => {
    const w = clip.text.widget;
    w.events = timed([...timed<Point>(w.events), { t: here(clip), team, d }]);
  });
