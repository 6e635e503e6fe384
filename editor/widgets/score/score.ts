// The scoreboard: two teams, whose points come at moments of the film.
import { I18N } from '../../i18n/i18n';
import type { Clip } from '../../model/types';
import { removeNearest } from '../core/items';
import { withRoom } from '../core/painting';
import type { WidgetKind } from '../core/types';
import { elapsed } from '../stopwatch/time';
import { stopwatchText } from '../stopwatch/time-text';
import { drawScore, sizeOf } from './draw';
import { nameOf, readScore, type Score, scoreDefaults, signOf, standingAt, teamOf } from './events';
import { scorePanel } from './panel';

/** Minutes go on past an hour, as matches count them. */
const clockText = (clip: Clip, tl: number, { clockOffset }: Score): string =>
  stopwatchText({ format: 'mm:ss', decSep: '' }, elapsed(clip, tl) + clockOffset);

/**
 * The same tally that standingAt starts from: nothing has changed yet, so before equals now and
 * the last change is infinitely long ago.
 */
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
    bold: true,
    uppercase: true,
    shadowBlur: 0.3,
    shadowY: 0.08,
  },
  // The default names are replaced by words in the current language. They are stored as text in
  // the clip, so switching the language later leaves them as they are.
  onAdd(clip) {
    const [teamA, teamB] = [I18N.t('widget.scTeamA'), I18N.t('widget.scTeamB')];
    Object.assign(clip.text.widget, { teamA, teamB });
  },
  markers({ text }) {
    const w = readScore(text.widget);
    return w.events.map((point) => ({ t: point.t, title: `${signOf(point)} ${nameOf(w, teamOf(point))}` }));
  },
  removeAt: ({ text }, t) => removeNearest(text.widget, 'events', t),
  graphic: () => true,
  paint(g, t, options) {
    const w = readScore(t.widget);
    const { clip, tl } = options;
    // The moment is compared with undefined because 0, the clip's start, is a valid one. Without a
    // clip or a moment live is falsy, and the sample score of 2:1 is drawn instead.
    const live = clip && tl !== undefined && { at: standingAt(w, tl), clock: clockText(clip, tl, w) };
    const { at, clock } = live || SAMPLE;
    // An empty clock text stands for a clock that is switched off, for the sample as well as for a
    // live score.
    drawScore({ g, t, w, options, at, clock: w.showClock ? clock : '' });
  },
  /** The banner lies outside. */
  box: (t) => withRoom(sizeOf(t, readScore(t.widget))),
  props: scorePanel,
};
