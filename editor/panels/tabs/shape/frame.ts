// The settings of a frame or marker: only what its style can change.
import { redraw } from '../../../base/redraw';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { Frames } from '../../../text/frames/frames';
import type { FrameStyle } from '../../../text/frames/list';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { inEach } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _btnRow, _select, type Option } from '../../kit/simple';
import { isShownClipThere } from '../../kit/subject';
import { offAtZero, percent, seconds, tightPx, whole } from '../formats';
import { shape } from './fields';
import { _shapePlacement } from './placement';

/**
 * Builds the settings of a frame or marker from the parameter list of its style, so the controls
 * differ from style to style. The builders ask styleOf, which falls back to the first style of the
 * list when the stored id is unknown. Choosing a style goes through inEach to the other clips of
 * the edit and swaps their whole record, then redraws the panel for the new set of controls. The
 * buttons go through edit instead, which wraps their change in one step.
 */
const styleOf = (clip: Clip): FrameStyle => Frames.byId(clip.shape?.style) ?? Frames.LIST[0];

/** A frame stays around the same box, a marker too; from one to the other the new style's own size counts. */
function restyle(clip: Clip, id: string): void {
  // Must be read before clip.shape is replaced, since styleOf looks at the present record.
  const before = styleOf(clip);
  // The style's defaults lie underneath, so a record that lacks w or h still yields a size.
  const { w, h } = { ...Frames.defaults(before.id), ...clip.shape };
  // The record is new as a whole: colours, thickness and the other settings go back to the
  // defaults of the chosen style.
  clip.shape = Frames.defaults(id);
  // With isFull equal on both sides, a box of 800 by 600 stays 800 by 600. Otherwise the default w
  // and h stand, and the scale is set to the new style's starting scale.
  if (styleOf(clip).isFull === before.isFull) Object.assign(clip.shape, { w, h });
  else clip.transform.scale = Frames.startScale(id);
}

/** For the shown clip alone. */
const edit = (change: () => void) => (): void => {
  // Checked when the button is pressed, not when it is built, so that no step is made for a clip
  // that is gone.
  if (!isShownClipThere()) return;
  step(change);
  redraw('panel');
};

/**
 * Keeps the seed between 1 and 997 and gives a different one at each press: 5 becomes 6, and 997
 * wraps round to 1, since 997 % 997 is 0.
 */
const reroll = (clip: Clip): void => shape.write(clip, 'seed')((shape.valueOf(clip, 'seed')! % 997) + 1);

function style(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🖼️ ${I18N.t('propSection.frame')}`, 'Ramka');
  const styles = Frames.LIST.map((row): Option => [row.id, `${row.glyph} ${Frames.name(row)}`]);
  const choose = (id: string): void => {
    inEach((each) => {
      // Plain figures in the selection are left out, or restyle would turn them into frames.
      if (Frames.isFrame(each.shape)) restyle(each, id);
    });
    redraw('panel');
  };
  _select(section, I18N.t('prop.frameStyle'), styles, () => styleOf(clip).id, choose);
  if (styleOf(clip).isHand) _btnRow(section, [[I18N.t('prop.frameReroll'), edit(() => reroll(clip))]]);
}

/** Some styles call a part by its own name. */
const COLOUR: Record<string, TextKey> = { polaroid: 'frame.paper' };
/**
 * Styles without an entry fall back to the general label in look.
 */
const SECOND_COLOUR: Record<string, TextKey> = { film: 'frame.holes', ornate: 'frame.accent' };
const THICKNESS: Record<string, TextKey> = { film: 'frame.band', polaroid: 'frame.margin' };

function look(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🎨 ${I18N.t('propSection.frameLook')}`, 'Wygląd ramki');
  const { id, parameters } = styleOf(clip);
  const has = (parameter: FrameStyle['parameters'][number]): boolean => parameters.includes(parameter);
  shape.colour(section, clip, COLOUR[id] ?? 'frame.color', 'color');
  if (has('color2')) shape.colour(section, clip, SECOND_COLOUR[id] ?? 'frame.color2', 'color2');
  // A film or highlighter may be up to 300 thick, other styles up to 120.
  const thickest = id === 'film' || id === 'highlighter' ? 300 : 120;
  // Colour and thickness are built for all styles; the controls tested with has depend on the
  // parameter list.
  shape.number(section, clip, THICKNESS[id] ?? 'prop.thickness', [1, thickest, 1], 'thick', tightPx);
  if (has('radius')) shape.number(section, clip, 'prop.frameRadius', [0, 400, 1], 'radius', tightPx);
  if (has('gap')) shape.number(section, clip, 'prop.frameGap', [0, 120, 1], 'gap', tightPx);
  const dash = id === 'dots' ? 'prop.frameDotGap' : 'prop.frameDash';
  if (has('dash')) shape.number(section, clip, dash, [2, 300, 1], 'dash', tightPx);
  if (has('corner')) shape.number(section, clip, 'prop.frameCorner', [0.02, 0.5, 0.01], 'corner', percent);
  if (has('glow')) shape.number(section, clip, 'prop.frameGlow', [0, 120, 1], 'glow', tightPx);
  if (has('rough')) shape.number(section, clip, 'prop.frameRough', [0, 1, 0.01], 'rough', percent);
  if (has('lines')) shape.number(section, clip, 'prop.frameLines', [1, 3, 1], 'lines', whole);
  if (has('inner')) shape.colourOpt(section, clip, 'prop.frameInner', 'inner', '#00000066');
}

function motion(box: HTMLElement, clip: Clip): void {
  const { isStroke, parameters } = styleOf(clip);
  const marches = parameters.includes('march');
  // A style that is neither a stroke nor able to march has nothing to animate, so it gets no
  // section.
  if (!isStroke && !marches) return;
  const section = _section(box, `✏️ ${I18N.t('propSection.frameAnim')}`, 'Animacja ramki');
  if (isStroke) shape.number(section, clip, 'prop.frameDraw', [0, 4, 0.05], 'draw', offAtZero(seconds));
  const speed = offAtZero((value) => value.toFixed(1));
  if (marches) shape.number(section, clip, 'prop.frameMarch', [0, 4, 0.1], 'march', speed);
  _hint(section, I18N.t('propHint.frameDraw'));
}

/** Around the whole picture. */
function fit(clip: Clip): void {
  // The canvas size goes into the record itself, so scale and stretch must be 1, and offset and
  // rotation 0, for the frame to match the picture. Opacity and flips are not touched.
  Object.assign(clip.shape!, S.canvasSize());
  Object.assign(clip.transform, { x: 0, y: 0, scale: 1, rotation: 0, scaleX: 1, scaleY: 1 });
}

export function frame(box: HTMLElement, clip: Clip): void {
  style(box, clip);
  look(box, clip);
  motion(box, clip);
  const sides = _section(box, `📐 ${I18N.t('propSection.proportions')}`, 'Proporcje');
  // The sides may reach 4000, against 1400 for a figure, which leaves room for the canvas sizes
  // that fit writes.
  shape.number(sides, clip, 'prop.width', [60, 4000, 10], 'w', whole);
  shape.number(sides, clip, 'prop.height', [60, 4000, 10], 'h', whole);
  _btnRow(sides, [[I18N.t('prop.frameFit'), edit(() => fit(clip))]]);
  _shapePlacement(box, clip);
}
