// Sheets of the charts, with few and many names, long ones, and tiny and huge values.
import type { Clip } from '../../../editor/model/types';
import { makeTextData } from '../../../editor/widgets/core/record';
import { clip, drawFilm, H, placed, W, type Sheet } from './film';

const YEARS = Array.from({ length: 13 }, (_, i) => 2012 + i);

/** A table of names whose values rise and fall. */
const table = (names: string[], value: (name: number, year: number) => string | number): string =>
  [['', ...names], ...YEARS.map((year, y) => [year, ...names.map((_, n) => value(n, y))])]
    .map((row) => row.join(';'))
    .join('\n');

/**
 * Stays between 0.5 and 2.5, so it can be raised to a fractional power and never reaches zero.
 * `year` is the row's index from 0 to 12, not the calendar year. The names start at different
 * phases and swing at five different speeds, from 0.15 to 0.35 a year, so that their order
 * changes.
 */
const swing = (n: number, year: number): number => 1.5 + Math.sin(n * 2.4 + year * (0.15 + (n % 5) / 20));

const COUNTRIES = [
  'Chiny',
  'Indie',
  'Stany Zjednoczone',
  'Indonezja',
  'Zjednoczone Emiraty Arabskie',
  'Demokratyczna Republika Konga',
  'Brazylia',
  'Nigeria',
  'Bangladesz',
  'Rosja',
  'Meksyk',
  'Saint Vincent i Grenadyny',
];

const numbered = (count: number): string[] => Array.from({ length: count }, (_, i) => `Miasto ${i + 1}`);

/**
 * Settings laid over the defaults of a chart; `sample` leaves them as they are. Between them they
 * have decimal commas, negative values, a list without years, and sizes from about 0.001 in `tiny`
 * to about 3 billion in `huge`.
 */
export const DATA: Record<string, object> = {
  sample: {},
  three: {
    data: 'Year;Wind;Sun;Coal\n2015;7,8;1,2;42,1\n2018;11,4;2,3;38\n2021;14,9;5,1;31,3\n2024;19,2;11,7;20,4',
    title: 'Share of electricity in Europe',
    suffix: ' %',
  },
  huge: {
    data: table(COUNTRIES, (n, year) => Math.round(9.5e8 * swing(n, year) ** 1.3)),
    title: 'Ludność największych państw świata',
  },
  forty: { data: table(numbered(40), (n, year) => Math.round(900 * swing(n, year))), topN: 40 },
  tiny: { data: table(['α', 'β', 'γ', 'δ'], (n, year) => (0.002 * swing(n, year)).toFixed(5)), decimals: 3 },
  profits: {
    data: 'Year;Airline;Railway;Ferry\n2018;120;40;-12\n2020;-310;-95;8\n2022;-60;22;31\n2024;190;64;-45',
    title: 'Profit in millions',
  },
  list: {
    data: 'Medale: \nNorwegia: 37\nNiemcy: 27\nChiny: 15\nUSA: 25\nSzwecja: 18',
    title: 'Medale',
    glow: true,
  },
};

/**
 * Replaces the four seconds that `clip` gives, for the chart and the film alike. The moments have
 * to stay below it.
 */
const SECONDS = 12;

export const chartSheet = (
  kind: string,
  upright = false,
  settings = DATA,
  moments = [0.4, 3.4, 7, 11.5],
): Sheet => ({
  looks: Object.keys(settings),
  moments,
  ...(upright && { frame: [H, W] }),
  size: upright ? 1.4 : 2,
  // The widget is made anew for each picture, since the settings are written right into it.
  draw(g, look, time) {
    const size = upright ? { cw: 1000, ch: 1700 } : { cw: 1760, ch: 990 };
    const text = makeTextData(kind);
    Object.assign(text.widget, settings[look], size);
    // The moments 0.4 and 3.4 fall on the bright film, 7 and 11.5 on the dark one. Upright, the
    // scale is (16/9)² ≈ 3.16: a 16:9 picture fitted into a width of 1080 is 607.5 high, and 607.5
    // × 3.16 fills the 1920.
    const film = { ...clip(time < 6 ? 'day' : 'night'), ...placed({ scale: upright ? (W / H) ** 2 : 1 }) };
    const clips = [{ ...clip(look), type: 'text', text } as Clip, film];
    drawFilm(
      g,
      time,
      clips.map((clip) => ({ ...clip, duration: SECONDS })),
      { ratio: upright ? '9:16' : '16:9' },
    );
  },
});

/**
 * Only the race gets this additional look, on top of those that all charts share.
 */
const RACES = { ...DATA, inside: { labelPos: 'inside' } };

/**
 * Two sheets for each kind, a wide one under its own name and an upright one with a prefix.
 */
export const CHART_SHEETS: Record<string, Sheet> = Object.fromEntries(
  ['chartRace', 'chartColumns', 'chartBars3d', 'chartLine', 'chartDonut', 'chartRadial'].flatMap((kind) => [
    [kind, chartSheet(kind, false, kind === 'chartRace' ? RACES : DATA)],
    [`upright-${kind}`, chartSheet(kind, true, kind === 'chartRace' ? RACES : DATA)],
  ]),
);
