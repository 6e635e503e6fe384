// The settings of charts: what new ones begin with, and how stored ones are read.
import { _coerce } from '../../model/coerce';
import type { Rest } from '../../text/painting/kept';
import { readSettings } from '../core/kinds';
import type { WidgetSettings } from '../core/types';

const COMMON = {
  data: '',
  title: '',
  prefix: '',
  suffix: '',
  /** "auto", or how many. */
  decimals: 'auto' as string | number,
  compact: false,
  topN: 10,
  sort: true,
  /** Seconds from the clip's start. */
  startAt: 0,
  stopAt: null as number | null,
  /** Seconds. */
  intro: 1,
  hold: 1.5,
  /** How much later each bar begins to grow than the one before, as a share of the intro. */
  stagger: 0.06,
  stepEase: 'smooth',
  palette: 'vivid',
  font: 'Bahnschrift',
  textColor: '#ffffff',
  textScale: 1,
  /** Share of the room that a bar has. */
  barThick: 0.75,
  /** Share of a bar's thickness. */
  round: 0.25,
  labelPos: 'left',
  /** Ids of library pictures; their keys are those of `pictureKey`. */
  images: {} as Record<string, string>,
  imgMode: 'icon',
  iconShape: 'circle',
  iconFit: 'cover',
  grid: true,
  showPeriod: true,
  showTitle: true,
  glow: false,
  card: true,
  cardColor: '#0b1020',
  cardAlpha: 0.72,
  /** px */
  cw: 1280,
  ch: 720,
};

/** New charts lack these fields. */
const RARE = {
  imgFit: 'cover',
  imgAlign: 'center',
  bold: true,
  textShadow: true,
  periodScale: 1,
  periodAlpha: 0.55,
  /** Empty: the colour of all text. */
  periodColor: '',
};

const RING = { hole: 0.58, donutValue: 'pct' };

const SCENE = { tiltX: 22, yaw: -28, depth: 0.62, height3d: 1, floor: true, refl: 0.3 };

const BARS3D = { ...SCENE, orbit: 0, orbitMode: 'spin', persp: 2.4 };

const TOUR = {
  ...SCENE,
  depth: 1,
  tiltX: 12,
  yaw: 0,
  refl: 0,
  yawSwing: 14,
  drift: 4,
  close: 1,
  travel: 0.45,
  tourForm: 'box',
  tourOrder: 'asc',
  tourStart: 'overview',
  tourEnd: 'last',
  mystery: true,
  countUp: true,
  showRank: true,
  rankMode: 'value',
  hideNames: false,
  vertText: false,
  vertValues: 'horizontal',
  vertAlong: false,
  onlyCurrent: false,
  tourDir: 'v',
  barColors: 'data',
  c1: '#1f6feb',
  c2: '#0b2a5b',
  grad: false,
  gradAng: 180,
  edgeDark: 0,
  shadeK: 1,
  edges: true,
  shadow: false,
  reflLen: 0.6,
  glowColor: '',
};

const LINE = { area: true };

/** Every field that some kind reads: charts keep them when their kind is changed. */
const ALL = { ...RARE, ...RING, ...LINE, ...TOUR, ...BARS3D, ...COMMON };

export type ChartFields = typeof ALL;

/** The settings as they are drawn from. */
export interface ChartSettings extends ChartFields {
  /** How the clip lies when nothing moves it. */
  _rest?: Rest;
  /** Degrees that the camera of the 3D bars has turned by now. */
  _orbit?: number;
}

/** Where the kinds differ from what all charts have in common. */
const EXTRA = {
  chartRace: {},
  chartColumns: { barThick: 0.7, topN: 10 },
  chartBars3d: { barThick: 0.62, topN: 8, ...BARS3D },
  chartTour: { topN: 8, barThick: 0.62, ...TOUR, intro: 1.5, hold: 2, round: 0.18 },
  chartLine: { barThick: 0.7, topN: 6, ...LINE },
  chartDonut: { topN: 7, ...RING },
  chartRadial: { topN: 8, hole: 0.22, barThick: 0.72 },
} satisfies Record<string, Partial<ChartFields>>;

export type ChartKind = keyof typeof EXTRA;

/** In the order of lists. */
export const KINDS = Object.keys(EXTRA) as ChartKind[];

const isChart = (id: string): id is ChartKind => Object.hasOwn(EXTRA, id);

/** What a new chart of a kind begins with. */
export const chartDefaults = (kind: ChartKind): typeof COMMON & Partial<ChartFields> => ({
  ...COMMON,
  images: {},
  ...EXTRA[kind],
});

/** What only charts of some kinds have: each of them begins with values of its own. */
const ownFields = (kind: string): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(isChart(kind) ? EXTRA[kind] : {}).filter(([field]) => !(field in COMMON)),
  );

/**
 * A chart of another kind keeps all that it has, but for what only some kinds know and nobody changed: the hole of a donut
 * is too large for radial bars. What was changed is noted, as it may be what one of the next kinds begins with.
 */
export function ofKind(w: WidgetSettings, kind: ChartKind): WidgetSettings {
  const changed = _coerce<Record<string, unknown>>({}, w.changed);
  for (const [field, usual] of Object.entries(ownFields(w.kind))) {
    const now = w[field] ?? usual;
    if (now === changed[field]) continue;
    if (now === usual) delete changed[field];
    else changed[field] = now;
  }
  return { ...chartDefaults(kind), ...w, ...ownFields(kind), ...changed, kind, changed };
}

export const readChart = (w: WidgetSettings): ChartSettings =>
  readSettings<ChartFields>({ ...ALL, ...(isChart(w.kind) ? EXTRA[w.kind] : {}) }, w);
