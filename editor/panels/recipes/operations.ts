// The catalogue of what a step of a recipe can do, in the order of its list.
import { parseColor } from '../../base/values/colours';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { CatalogueRow } from '../../preview/catalogue';
import { Effects } from '../../preview/effects/effects';
import { Preview } from '../../preview/preview';
import { Transitions } from '../../preview/transitions/transitions';
import type { Option } from '../kit/simple';
import { degrees, percent } from '../tabs/formats';
import { type Balance, lutOptions, setBalance } from '../tabs/picture/grading';
import { VIGNETTES } from '../tabs/picture/light';
import { MASKS } from '../tabs/picture/mask';
import { JOBS } from './jobs';
import type { ChoiceOp, PropertyOp, RecipeOp, StepValue } from './types';

/**
 * The conditional makes Omit work on each member of a union by itself. Omit on the whole union
 * would keep just the fields that all members share.
 */
type Unnamed<Op> = Op extends unknown ? Omit<Op, 'id' | 'g'> : never;
type Entry = Unnamed<PropertyOp>;

/**
 * Three decimals hide the noise of binary fractions: 0.30000000000000004 is shown as 0.3.
 */
const plain = (value: number): string => String(Math.round(value * 1000) / 1000);
/**
 * Takes the unit first and returns the formatter, which keeps two decimals: seconds(0.125) gives
 * 0.13 s.
 */
const withUnit = (unit: string) => (value: number) => `${Math.round(value * 100) / 100} ${unit}`;
const seconds = withUnit('s');
const pixels = (value: number): string => `${Math.round(value * 10) / 10} px`;
/**
 * Zero is the default of the filters shown with this, and reads as off instead of as 0 Hz.
 */
const hertz = (value: number): string =>
  value <= 0 ? I18N.t('propOpt.filterOff') : `${Math.round(value)} Hz`;

/**
 * The triple is minimum, maximum and step, in that order. The default also decides what
 * grabFromClip leaves out.
 */
const num = (path: string, [min, max, step]: [number, number, number], def: number, fmt = plain): Entry => ({
  t: 'num',
  path,
  min,
  max,
  step,
  def,
  fmt,
});

/**
 * The options come from a function, so their names are in the language in use when they are asked
 * for. Whether def is a string or a number settles the type that valueFor returns.
 */
const sel = (path: string, def: string | number, opts: () => readonly Option[]): Entry => ({
  t: 'sel',
  path,
  def,
  opts,
});

const bool = (path: string): Entry => ({ t: 'bool', path, def: false });
const color = (path: string, def: string): Entry => ({ t: 'color', path, def });

const rows = (list: readonly CatalogueRow[]): Option[] =>
  list.map(({ id, ico, nameKey }) => [id, `${ico} ${I18N.t(nameKey)}`]);

/**
 * Object.entries gives the keys as strings, so the hum frequencies arrive here as '0', '50' and
 * '60'.
 */
const texts = (names: Record<string, TextKey>): Option[] =>
  Object.entries(names).map(([id, key]) => [id, I18N.t(key)]);

/**
 * Writes through setBalance instead of straight to the path, so that a balance takes effect: a
 * step of cg.temp 0.2 on a picture also leaves its grading enabled. In the other direction isSeen
 * keeps grabFromClip from taking a balance while grading is off.
 */
const balance = (field: Balance): Entry => ({
  ...num(`grade.${field}`, [-1, 1, 0.01], 0),
  write: (clip, v) => setBalance(clip, field, v as number),
  isSeen: ({ grade }) => grade.enabled,
});

/**
 * The order here is the order in the catalogue. The ids are what saved recipes and exported files
 * hold, so renaming one orphans the steps that use it; ids and group names are also parts of text
 * keys. A default should equal what an untouched clip has, otherwise grabFromClip would make a
 * step of something nobody set.
 */
const GROUPS: Record<string, Record<string, Entry>> = {
  transform: {
    'tr.scale': num('transform.scale', [0.05, 4, 0.01], 1, percent),
    'tr.scaleX': num('transform.scaleX', [0.1, 4, 0.01], 1, percent),
    'tr.scaleY': num('transform.scaleY', [0.1, 4, 0.01], 1, percent),
    'tr.x': num('transform.x', [-2000, 2000, 1], 0),
    'tr.y': num('transform.y', [-2000, 2000, 1], 0),
    'tr.rotation': num('transform.rotation', [-720, 720, 1], 0, degrees),
    'tr.opacity': num('transform.opacity', [0, 1, 0.01], 1, percent),
    'tr.flipH': bool('transform.flipH'),
    'tr.flipV': bool('transform.flipV'),
  },
  image: {
    'fx.preset': sel('effects.preset', '', () => [
      ['', I18N.t('propOpt.emptyDash')],
      ...rows(Effects.presets.filter(({ id }) => id !== '')),
    ]),
    'fx.brightness': num('effects.brightness', [0.2, 2.5, 0.01], 1),
    'fx.contrast': num('effects.contrast', [0.2, 2.5, 0.01], 1),
    'fx.saturate': num('effects.saturate', [0, 3, 0.01], 1),
    'fx.hue': num('effects.hue', [-180, 180, 1], 0, degrees),
    'fx.blur': num('effects.blur', [0, 20, 0.1], 0, pixels),
    'fx.sharpen': bool('effects.sharpen'),
    'fx.enhance': bool('effects.enhance'),
  },
  color: {
    'cg.enabled': bool('grade.enabled'),
    'cg.temp': balance('temp'),
    'cg.tint': balance('tint'),
    'cg.lutId': sel('grade.lutId', '', lutOptions),
    'cg.lutMix': num('grade.lutMix', [0, 1, 0.01], 1, percent),
    blend: sel('blend', 'normal', () => rows(Effects.blends)),
  },
  effects: {
    'motion.type': sel('fx.type', 'none', () => rows(Effects.motion)),
    'motion.intensity': num('fx.intensity', [0.05, 1, 0.01], 0.5, percent),
    'ov.type': sel('overlayFx.type', 'none', () => rows(Effects.overlays)),
    'ov.intensity': num('overlayFx.intensity', [0.05, 1, 0.01], 0.5, percent),
    'vig.type': sel('vignette.type', 'none', () => texts(VIGNETTES)),
    'vig.strength': num('vignette.strength', [0, 1, 0.01], 0.6, percent),
    'sh.enabled': bool('shadow.enabled'),
    'sh.blur': num('shadow.blur', [0, 80, 1], 24, pixels),
    'sh.x': num('shadow.x', [-60, 60, 1], 8),
    'sh.y': num('shadow.y', [-60, 60, 1], 8),
    'sh.color': color('shadow.color', '#000000'),
  },
  bg: {
    'chroma.enabled': bool('chroma.enabled'),
    'chroma.color': color('chroma.color', '#00ff00'),
    'chroma.similarity': num('chroma.similarity', [0.01, 0.8, 0.01], 0.35),
    'chroma.smoothness': num('chroma.smoothness', [0.01, 0.4, 0.01], 0.1),
    // What is painted belongs to one picture.
    'mask.type': sel('mask.type', 'none', () => texts(MASKS).filter(([id]) => id !== 'brush')),
    'mask.feather': num('mask.feather', [0, 0.5, 0.01], 0.05),
  },
  anim: {
    'vf.in': num('videoFade.in', [0, 8, 0.05], 0, seconds),
    'vf.out': num('videoFade.out', [0, 8, 0.05], 0, seconds),
    'animIn.type': sel('animIn.type', 'none', Preview.animOptions),
    'animIn.duration': num('animIn.duration', [0.1, 4, 0.05], 0.5, seconds),
    'animOut.type': sel('animOut.type', 'none', Preview.animOptions),
    'animOut.duration': num('animOut.duration', [0.1, 4, 0.05], 0.5, seconds),
    'trans.type': sel('transition.type', 'none', () =>
      Transitions.list.map((row) => [row.id, `${row.ico} ${Transitions.name(row)}`]),
    ),
    'trans.duration': num('transition.duration', [0.1, 3, 0.05], 0.6, seconds),
  },
  audio: {
    volume: num('volume', [0, 3, 0.01], 1, percent),
    'af.fadeIn': num('audio.fadeIn', [0, 8, 0.05], 0, seconds),
    'af.fadeOut': num('audio.fadeOut', [0, 8, 0.05], 0, seconds),
    'af.hum': sel('audio.filters.hum', 0, () =>
      texts({ 0: 'propOpt.humOff', 50: 'propOpt.hum50', 60: 'propOpt.hum60' }),
    ),
    'af.humHarm': num('audio.filters.humHarm', [1, 8, 1], 3),
    'af.hp': num('audio.filters.hp', [0, 400, 5], 0, hertz),
    'af.lp': num('audio.filters.lp', [0, 20_000, 100], 0, hertz),
    'af.notch': num('audio.filters.notch', [0, 12_000, 10], 0, hertz),
    'af.notchQ': num('audio.filters.notchQ', [1, 60, 1], 12),
  },
};

/**
 * Property operations get their group from the outer key, while jobs bring their own and come
 * last.
 */
export const OPS: readonly RecipeOp[] = [
  ...Object.entries(GROUPS).flatMap(([g, ops]) =>
    Object.entries(ops).map(([id, op]): RecipeOp => ({ id, g, ...op })),
  ),
  ...Object.entries(JOBS).map(([id, op]): RecipeOp => ({ id, ...op })),
];

/**
 * A Map, unlike a plain object, has no inherited keys, so an id such as '__proto__' from a file
 * finds nothing.
 */
const byId = new Map(OPS.map((op) => [op.id, op]));

/** Ids come from files too. */
export const opById = (id: unknown): RecipeOp | undefined => byId.get(id as string);

/**
 * The cast hides a missing text from the compiler, so a new operation needs its recipeOp text
 * added by hand; the same goes for a new group.
 */
export const opName = ({ id }: RecipeOp): string => I18N.t(`recipeOp.${id}` as TextKey);
export const groupName = (id: string): string => I18N.t(`recipeGroup.${id}` as TextKey);

/** LUTs are named by the project that holds them. */
const isChoice = (op: Pick<ChoiceOp, 'opts'> & { id: string }, text: string): boolean =>
  op.id === 'cg.lutId' || op.opts().some(([id]) => id === text);

/** The value with the operation's type; undefined for what it can't mean. */
export function valueFor(op: RecipeOp, v: unknown): StepValue | undefined {
  // Number.isFinite doesn't convert, so the string '1e9' and null are both refused, as are NaN and
  // the infinities.
  if (op.t === 'num') return Number.isFinite(v) ? (v as number) : undefined;
  if (op.t === 'bool') return typeof v === 'boolean' ? v : undefined;
  if (op.t === 'color') return typeof v === 'string' && parseColor(v) ? v : undefined;
  // The type is checked first, so objects and null never reach the comparison, which is made on
  // text: 50 and '50' both match the hum option '50'. The brush mask isn't among the options of
  // mask.type, so it ends here as undefined.
  if (!['string', 'number'].includes(typeof v) || !isChoice(op, String(v))) return undefined;
  // The default decides the type: '50' for af.hum, whose default is 0, becomes 50, while 2 for
  // do.speed, whose default is '1', becomes '2'.
  return typeof op.def === 'number' ? Number(v) : String(v);
}
