// The mask of a clip: which part of its picture is seen.
import { redraw } from '../../../base/redraw';
import { textEl } from '../../../base/window/elements';
import { U } from '../../../base/u';
import { BRUSH_SIZE, startMaskPaint } from '../../../canvas/masks/brush';
import { startMaskEdit } from '../../../canvas/masks/edit';
import { exitModes } from '../../../canvas/picking/mode';
import { I18N, type TextKey } from '../../../i18n/i18n';
import type { MaskProperty } from '../../../model/prop-access';
import type { Clip } from '../../../model/types';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { inEach } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _btnRow, _select, type Option } from '../../kit/simple';
import { _slider } from '../../kit/slider';
import { isShownClipThere } from '../../kit/subject';
import { keyedField, numberField, switchField, type Format, type Steps } from '../fields';
import { degrees, percent } from '../formats';

/**
 * The keys are stored in `clip.mask.type`, and `mask` shows its rows only for a type found here.
 * `satisfies` checks the texts but keeps the exact keys.
 */
export const MASKS = {
  none: 'propOpt.noneSimple',
  rect: 'propOpt.rect',
  circle: 'propOpt.circleEllipse',
  star: 'propOpt.star',
  brush: 'propOpt.brushPaint',
  linear: 'propOpt.linear',
} satisfies Record<string, TextKey>;

/** As a percentage, in steps that are parts of one. */
const share =
  (step: number): Format =>
  (value) =>
    `${Number((Math.round((value * 100) / step) * step).toFixed(1))}%`;

/**
 * One slider of a mask. `prop` names the value as keyframes know it, not the field of `clip.mask`.
 */
type Row = [label: TextKey, steps: Steps, prop: MaskProperty, fmt: Format];

const PLACE: Steps = [0, 1, 0.005];
/**
 * The size stops at 0.02, so a mask can't shrink to nothing, and goes beyond 1 up to 1.5.
 */
const SIZE: Steps = [0.02, 1.5, 0.005];
const CENTRE_X: Row = ['prop.centerX', PLACE, 'maskCx', percent];
const CENTRE_Y: Row = ['prop.centerY', PLACE, 'maskCy', percent];
const WIDTH: Row = ['prop.width', SIZE, 'maskW', percent];
const HEIGHT: Row = ['prop.height', SIZE, 'maskH', percent];
/**
 * The same `maskH` as the height of a shape, under the label it needs for a linear mask.
 */
const TRANSITION: Row = ['prop.maskLinearHeight', SIZE, 'maskH', percent];
const TURN: Row = ['prop.maskRotation', [-720, 720, 1], 'maskRot', degrees];
/**
 * The slider moves by 0.002, which is 0.2%. Whole percents would hide most moves: 0.034 is 17
 * steps of 0.2 and reads "3.4%".
 */
const EDGE: Row = ['prop.softEdge', [0, 0.2, 0.002], 'maskFeather', share(0.2)];

/** A painted mask has the shape of its strokes, a linear one is a band across the whole frame. */
function rowsOf(type: string): Row[] {
  if (type === 'brush') return [EDGE];
  if (type === 'linear') return [CENTRE_Y, TRANSITION, TURN, EDGE];
  // 'none' never gets this far, since `mask` returns before it asks for rows.
  return [CENTRE_X, CENTRE_Y, WIDTH, HEIGHT, TURN, EDGE];
}

function brush(section: HTMLElement, clip: Clip): void {
  const get = (): number => clip.mask.brushSize ?? BRUSH_SIZE;
  const set = (size: number): void => {
    // Each clip that has no size yet is first given the default that `get` shows for it; `??=`
    // leaves a stored size alone. Only then does this clip get the new one.
    inEach(({ mask }) => (mask.brushSize ??= BRUSH_SIZE));
    clip.mask.brushSize = size;
  };
  _slider(section, I18N.t('prop.brushSize'), 0.01, 0.25, 0.005, get, set, share(0.5));
  const clear = (): void => {
    if (!isShownClipThere()) return;
    // Only the strokes go. The type stays 'brush', so painting can start again, and one undo
    // brings them back.
    step(() => (clip.mask.strokes = []));
    U.toast(I18N.t('prop.toast.maskCleared'));
  };
  _btnRow(section, [
    [I18N.t('prop.btn.paintOnPreview'), () => startMaskPaint(clip), 'accent'],
    [I18N.t('prop.btn.clear'), clear],
  ]);
  _hint(section, I18N.t('propHint.maskPaintExplain'));
}

export function mask(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🎭 ${I18N.t('propSection.mask')}`, 'Maska');
  const types = Object.entries(MASKS).map(([id, text]): Option => [id, I18N.t(text)]);
  const choose = (type: string): void => {
    clip.mask.type = type;
    redraw('panel');
  };
  const list = _select(section, I18N.t('prop.maskType'), types, () => clip.mask.type, choose);
  // Once the choice is made, as an undo step of its own.
  list.addEventListener('change', () => {
    // Shapes open for editing on the preview as soon as they are chosen. A brush waits for its own
    // button, and both it and 'none' end an edit left over from the shape before.
    if (list.value === 'none' || list.value === 'brush') exitModes();
    else startMaskEdit(clip);
  });
  const { type } = clip.mask;
  // For an unknown type or 'none' the list is all there is. `hasOwn` keeps inherited names such as
  // 'toString' from passing as a mask.
  if (!Object.hasOwn(MASKS, type) || type === 'none') return;
  if (type !== 'brush') {
    _btnRow(section, [[I18N.t('prop.btn.editMaskOnPreview'), () => startMaskEdit(clip), 'accent']]);
    _hint(section, I18N.t('propHint.maskEditExplain'));
  }
  switchField(section, 'prop.invertMask', () => clip.mask, 'invert');
  if (type === 'brush') brush(section, clip);
  // A radius of 0.5 is the most the slider gives, so that reads as 100% and 0.25 as "50%".
  const rounding = (value: number): string => `${Math.round(value * 200)}%`;
  for (const [label, steps, prop, fmt] of rowsOf(type)) {
    // Put in front of the rotation, so a rectangle has its rounding right after width and height.
    // It has no entry in `rowsOf`, as it is a plain number without keyframes.
    if (type === 'rect' && prop === 'maskRot')
      numberField(section, 'prop.maskRadius', [0, 0.5, 0.01], () => clip.mask, 'radius', rounding);
    keyedField(section, label, steps, clip, prop, fmt);
  }
  if (type === 'linear') _hint(section, I18N.t('propHint.maskLinearExplain'));
  section.append(textEl('p', 'hint', I18N.t('propHint.maskKeyframeExplain')));
}
