// The scoreboard: two teams, whose points come at moments of the film.
import { twoDigits } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import type { Clip } from '../../model/types';
import { nearest } from '../core/items';
import { _placeDefault } from '../core/place';
import type { WidgetKind } from '../core/types';
import { elapsed } from '../stopwatch/time';
import { drawScore, sizeOf } from './draw';
import { nameOf, readScore, type Score, scoreDefaults, signOf, standingAt, teamOf } from './events';
import { scorePanel } from './panel';

/** Around the board, in px; the banner lies outside. */
const MARGIN = 24;

/** Minutes go on past an hour, as matches count them. */
export function clockText(clip: Clip, tl: number, { clockOffset }: Score): string {
  const s = Math.floor(elapsed(clip, tl) + clockOffset + 1e-6);
  return `${twoDigits(Math.floor(s / 60))}:${twoDigits(s % 60)}`;
}

const still = (now: number) => ({ now, before: now, s: Infinity });
const SAMPLE = { at: { A: still(2), B: still(1), sLast: Infinity }, clock: '45:12' };

export const score: WidgetKind = {
  group: 'channel',
  ico: '🏆',
  place: 'tl',
  perClip: ['events', 'baseA', 'baseB', 'teamA', 'teamB', 'clockOffset', 'period'],
  timeLists: ['events'],
  defaults: scoreDefaults,
  text: {
    size: 40,
    font: 'Bahnschrift',
    color: '#ffffff',
    stroke: '',
    strokeW: 0,
    bold: true,
    uppercase: true,
    shadow: true,
    shadowColor: '#000000',
    shadowBlur: 0.3,
    shadowY: 0.08,
  },
  onAdd(clip) {
    const [teamA, teamB] = [I18N.t('widget.scTeamA'), I18N.t('widget.scTeamB')];
    Object.assign(clip.text.widget, { teamA, teamB });
    _placeDefault(clip);
  },
  markers({ text }) {
    const w = readScore(text.widget);
    return w.events.map((point) => ({ t: point.t, title: `${signOf(point)} ${nameOf(w, teamOf(point))}` }));
  },
  removeAt({ text: { widget } }, t) {
    const { events } = readScore(widget);
    const found = nearest(events, t);
    if (found) widget.events = events.filter((point) => point !== found);
    return found !== undefined;
  },
  graphic: () => true,
  paint(g, t, options) {
    const w = readScore(t.widget);
    const { clip, tl } = options;
    const live = clip && tl !== undefined && { at: standingAt(w, tl), clock: clockText(clip, tl, w) };
    const { at, clock } = live || SAMPLE;
    drawScore({ g, t, w, options, at, clock: w.showClock ? clock : '' });
  },
  box(t) {
    const { w, h } = sizeOf(t, readScore(t.widget));
    return { w: w + MARGIN, h: h + MARGIN };
  },
  props: scorePanel,
};
