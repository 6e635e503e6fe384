// Sheets of the widgets for channels and matches, and of those that point and list.
import { overFilms, SECONDS, type Sheet } from './film';
import { widget } from './widget-kinds';

/**
 * They start at 0, 1.2 and 2.4 seconds, within the four that a clip lasts. The long name in the
 * middle tries out how the widget copes with little room.
 */
const chapters = ['Intro', 'On the road to the highest pass of all', 'Back'].map((name, i) => ({
  t: 1.2 * i,
  name,
}));
const items = ['Pack', 'Drive all night through the mountains', 'Swim'].map((text, i) => ({
  text,
  t: 1.5 * i,
}));
/**
 * The goals lie between the moments: none has fallen at 0.5, one at 1.3 and both at 3.
 */
const events = [
  { t: 1, team: 'A', d: 1 },
  { t: 2.8, team: 'B', d: 1 },
];
const teams = { teamA: 'Lions', teamB: 'FC Long Name United', events };

/**
 * Looks by name, each with its kind of widget; those without settings show its defaults.
 */
const SHOWS: Record<string, [kind: string, settings?: object]> = {
  subscribe: ['subscribe'],
  channel: ['subscribe', { channel: 'Wandering Around', clickAt: 0.4, card: true }],
  bar: ['chapters', { items: chapters }],
  names: ['chapters', { items: chapters, showNames: true, glow: true }],
  title: ['chapters', { items: chapters, style: 'title' }],
  list: ['chapters', { items: chapters, style: 'list', title: 'In this film' }],
  checklist: ['checklist', { items, title: 'Holiday' }],
  circles: ['checklist', { items, box: 'circle', progressive: true }],
  broadcast: ['score', { ...teams, showClock: true, period: '1st half', flashText: 'GOAL!' }],
  boxes: ['score', { ...teams, look: 'boxes', showClock: true }],
  minimal: ['score', { ...teams, look: 'minimal' }],
  lens: ['lens', { zoom: 2 }],
  handle: ['lens', { source: 'point', tx: -0.5, ty: 0.5, handle: true, dim: 0.4, label: 'Look here' }],
  wide: ['lens', { shape: 'wide', zoom: 1 }],
};

const show = (look: string) => widget(...SHOWS[look]);
/**
 * The last two are 0.5 and 3 seconds into the second copy over the dark film, so the same stages
 * can be compared on both.
 */
const MOMENTS = [0.5, 1.3, 3, SECONDS + 0.5, SECONDS + 3];

/**
 * The same looks and moments twice, the second time in the frame of a phone.
 */
export const SHOW_SHEETS: Record<string, Sheet> = {
  shows: overFilms(Object.keys(SHOWS), MOMENTS, show),
  uprightShows: overFilms(Object.keys(SHOWS), MOMENTS, show, true),
};
