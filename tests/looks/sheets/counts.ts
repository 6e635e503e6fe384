// Sheets of the widgets that count: their looks at several moments.
import { overFilms, SECONDS, type Sheet } from './film';
import { widget } from './widget-kinds';

/** Larger than usual, to be seen. */
const SIZE = 230;
/**
 * Sizes by the name of the look, not by the kind of widget; the others get SIZE.
 */
const SIZES: Record<string, number> = { drums: 150, trip: 80, tiles: 80 };

/**
 * Countdowns and counters end at second 3, between the moments 2.95 and 3.1, so that the sheet
 * shows them just before and just after.
 */
const COUNTS: Record<string, [kind: string, settings: object]> = {
  number: ['countdown', { secs: 3, endText: 'GO!', label: 'Starting in' }],
  ring: ['countdown', { secs: 3, look: 'ring', label: 'Starting in' }],
  leader: ['countdown', { secs: 3, look: 'leader' }],
  plain: ['counter', { suffix: '  km', label: 'So far', stopAt: 3 }],
  drums: ['counter', { look: 'roll', suffix: '  km', label: 'So far', stopAt: 3, decimals: 1 }],
  classic: ['clock', { startClock: '10:08', mode: 'film' }],
  roman: ['clock', { startClock: '10:08', numerals: 'roman', label: 'London', showDigital: true }],
  trip: ['trip', {}],
  tiles: ['trip', { layout: 'row', title: 'Ride', chartMode: 'all' }],
};

/**
 * The last two moments belong to the second copy, which starts at second 4 over the dark film:
 * they are 0.3 and 3.1 seconds into it.
 */
export const COUNT_SHEETS: Record<string, Sheet> = {
  counts: overFilms(Object.keys(COUNTS), [0.1, 1.1, 2.95, 3.1, SECONDS + 0.3, SECONDS + 3.1], (id) =>
    widget(...COUNTS[id], { size: SIZES[id] ?? SIZE }),
  ),
};
