// The settings of a background in two parts, like sky and ground.
import { redraw } from '../../../base/redraw';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { Bg } from '../../../image/backgrounds/bg';
import { partOf, type Side } from '../../../image/backgrounds/spec';
import type { BgSpec, Clip } from '../../../model/types';
import { _color } from '../../kit/colour';
import { step } from '../../kit/gesture';
import { inEach } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _btnRow, _select, type Option } from '../../kit/simple';
import { _slider } from '../../kit/slider';
import { isShownClipThere } from '../../kit/subject';
import { percent, whole } from '../formats';

/** In every selected background that has two parts. */
const inSplits = (change: (spec: BgSpec) => void): void =>
  inEach(({ bg }) => {
    // Clips without a background, or with one of another kind, are passed over, so a mixed
    // selection keeps its gradients and plain colours.
    if (bg?.kind === 'split') change(bg);
  });

/** For the shown clip alone. */
function edit(clip: Clip, change: (spec: BgSpec) => void): void {
  // The buttons that swap the parts or draw a new layout come through here, so the other selected
  // backgrounds keep theirs. Nothing happens once the shown clip is gone.
  if (isShownClipThere()) step(() => change(clip.bg!));
}

function colour(section: HTMLElement, clip: Clip, side: Side, end: 'edge' | 'near', label: TextKey): void {
  // Each background gets a new part built on its own old one, so the other colour and the fill
  // stay as they were in that clip. Values that `partOf` filled in are stored with it.
  const set = (picked: string): void =>
    inSplits((spec) => (spec[side] = { ...partOf(spec, side), [end]: picked }));
  _color(section, I18N.t(label), () => partOf(clip.bg!, side)[end], set);
}

/**
 * The fill decides how many colours are offered, which is why a new choice redraws the panel.
 */
function part(box: HTMLElement, clip: Clip, side: Side, title: string): void {
  const section = _section(box, title, 'Tło');
  const isGradient = (): boolean => partOf(clip.bg!, side).grad;
  const fills = [
    ['grad', I18N.t('propOpt.bgFillGrad')],
    ['solid', I18N.t('propOpt.bgFillSolid')],
  ] as const;
  const choose = (fill: string): void => {
    inSplits((spec) => (spec[side] = { ...partOf(spec, side), grad: fill === 'grad' }));
    redraw('panel');
  };
  _select(section, I18N.t('prop.bgFill'), fills, () => (isGradient() ? 'grad' : 'solid'), choose);
  // A solid part is painted in its edge colour. The near colour stays in the record, so returning
  // to a gradient brings it back.
  if (!isGradient()) return colour(section, clip, side, 'edge', 'prop.bgColor');
  const edge = (): void => colour(section, clip, side, 'edge', 'prop.bgColorEdge');
  const near = (): void => colour(section, clip, side, 'near', 'prop.bgColorNear');
  // As they follow each other in the frame.
  for (const add of side === 'top' ? [edge, near] : [near, edge]) add();
}

type NumberField = 'line' | 'tilt' | 'amp' | 'waves' | 'soft';
/**
 * Shown while a record lacks the field. A stored 0 counts as a value and isn't replaced.
 */
const MISSING = { line: 0.62, tilt: 0, amp: 0, waves: 3, soft: 0 } satisfies Record<NumberField, number>;

function slider(
  section: HTMLElement,
  clip: Clip,
  label: TextKey,
  [min, max, by]: readonly [number, number, number],
  field: NumberField,
  fmt: (value: number) => string,
): void {
  const get = (): number => clip.bg![field] ?? MISSING[field];
  const set = (value: number): void => inSplits((spec) => (spec[field] = value));
  _slider(section, I18N.t(label), min, max, by, get, set, fmt);
}

/** How high a shape becomes that had no height. */
const HEIGHTS: Record<string, number> = { mountains: 0.18, forest: 0.1, arc: 0.12 };
/** These are made by chance. */
const RANDOM = ['hills', 'mountains', 'forest', 'waves'];

function glow(section: HTMLElement, clip: Clip): void {
  const get = (): number => clip.bg!.glow ?? 0;
  // The old glow has to be read before the new one is written. Going from 0 to 0.3 compares true
  // with false and redraws; after the write both sides would be true for the shown clip, and the
  // colour would not appear.
  const set = (value: number): void => {
    // Its colour comes or goes.
    if (value > 0 !== get() > 0) redraw('panel');
    inSplits((spec) => (spec.glow = value));
  };
  _slider(section, I18N.t('prop.bgGlow'), 0, 1, 0.01, get, set, percent);
  const setColour = (picked: string): void => inSplits((spec) => (spec.glowColor = picked));
  if (get() > 0)
    _color(section, I18N.t('prop.bgGlowColor'), () => clip.bg!.glowColor ?? '#ffffff', setColour);
}

function boundary(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `〰️ ${I18N.t('prop.bgBoundary')}`, 'Tło');
  const swap = (): void => {
    // Both parts are read before either is stored, so neither overwrites the other. A part missing
    // from the record takes its own side's defaults along: a missing top arrives below with the
    // colours of a top. The boundary's height, shape and tilt stay.
    edit(clip, (spec) => ([spec.top, spec.bottom] = [partOf(spec, 'bottom'), partOf(spec, 'top')]));
    redraw('panel');
  };
  _btnRow(section, [[I18N.t('prop.btn.bgSwap'), swap]]);
  slider(section, clip, 'prop.bgLine', [0.05, 0.95, 0.01], 'line', percent);
  slider(section, clip, 'prop.bgTilt', [-30, 30, 0.5], 'tilt', (value) => `${value.toFixed(1)}°`);

  // A missing or unknown shape counts as a straight line, and the fields below then follow that.
  const shape = (): string => Bg.KSZTALTY.find((id) => id === clip.bg!.shape) ?? 'line';
  const choose = (id: string): void => {
    inSplits((spec) => {
      spec.shape = id;
      // The negated comparison also catches a missing height, as `undefined > 0` is false.
      // Mountains on a flat boundary get 0.18 and a shape without an entry in `HEIGHTS` gets 0.04,
      // while a height above 0 is kept.
      if (id !== 'line' && !(spec.amp! > 0)) spec.amp = HEIGHTS[id] ?? 0.04;
      spec.waves ??= MISSING.waves;
    });
    redraw('panel');
  };
  const shapes = Bg.KSZTALTY.map((id): Option => [id, I18N.t(`propOpt.bgShape.${id}`)]);
  _select(section, I18N.t('prop.bgShape'), shapes, shape, choose);
  if (shape() !== 'line') slider(section, clip, 'prop.bgAmp', [0, 0.4, 0.005], 'amp', percent);
  // An arc has a height but no number of waves.
  if (shape() !== 'line' && shape() !== 'arc')
    slider(section, clip, 'prop.bgWaves', [1, 12, 1], 'waves', whole);
  // Seeds run from 1 to 997 and then start over: 996 gives 997, and 997 % 997 + 1 gives 1. A
  // missing seed counts as 1, so the first press stores 2.
  const reseed = (): void => edit(clip, (spec) => (spec.seed = ((spec.seed ?? 1) % 997) + 1));
  if (RANDOM.includes(shape())) _btnRow(section, [[I18N.t('prop.btn.bgReseed'), reseed]]);

  slider(section, clip, 'prop.bgSoft', [0, 0.1, 0.001], 'soft', (value) => `${(value * 100).toFixed(1)}%`);
  glow(section, clip);
}

/** Below the kind, in the first section. */
export function _bgSplit(box: HTMLElement, section: HTMLElement, clip: Clip): void {
  const isVertical = (): boolean => Boolean(clip.bg!.vertical);
  const directions = [
    ['h', I18N.t('propOpt.bgHoriz')],
    ['v', I18N.t('propOpt.bgVert')],
  ] as const;
  const turn = (direction: string): void => {
    // The parts keep their names and colours when the direction changes; what was on top is then
    // on the left.
    inSplits((spec) => (spec.vertical = direction === 'v'));
    redraw('panel');
  };
  _select(section, I18N.t('prop.bgOrient'), directions, () => (isVertical() ? 'v' : 'h'), turn);
  // Headings are chosen once per build, so `turn` has to redraw the panel for them to change.
  const [top, bottom] = isVertical()
    ? [`◧ ${I18N.t('prop.bgLeftPart')}`, `◨ ${I18N.t('prop.bgRightPart')}`]
    : [`🌤️ ${I18N.t('prop.bgTopPart')}`, `🌱 ${I18N.t('prop.bgBottomPart')}`];
  part(box, clip, 'top', top);
  part(box, clip, 'bottom', bottom);
  boundary(box, clip);
}
