// The settings of a filled figure.
import { redraw } from '../../../base/redraw';
import { textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import type { Clip } from '../../../model/types';
import { Frames } from '../../../text/frames/frames';
import { Shapes } from '../../../text/shapes/shapes';
import { inEach } from '../../kit/run-set';
import { _section } from '../../kit/section';
import { _select, type Option } from '../../kit/simple';
import { _slider } from '../../kit/slider';
import { directionList } from '../directions';
import { tightPx, whole } from '../formats';
import { shape } from './fields';
import { _shapePlacement } from './placement';

/**
 * Builds the settings of a filled figure: its kind, fill, outline, proportions and place. Values
 * pass through the shared shape fields, so a record that lacks a value still shows its default.
 * Choosing another fill redraws the panel, because the second colour and the direction are built
 * for a gradient alone.
 */
function fill(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🎨 ${I18N.t('propSection.fill')}`, 'Wypełnienie');
  const kinds = [
    ['solid', I18N.t('propOpt.solidColor')],
    ['gradient', I18N.t('propOpt.gradient')],
  ] as const;
  const isGradient = (): boolean => clip.shape?.fill === 'gradient';
  _select(
    section,
    I18N.t('prop.type'),
    kinds,
    () => (isGradient() ? 'gradient' : 'solid'),
    (kind) => {
      // The list hands back a plain string, which is narrowed here to the two words that the
      // record accepts.
      shape.write(clip, 'fill')(kind === 'gradient' ? 'gradient' : 'solid');
      redraw('panel');
    },
  );
  shape.colour(section, clip, 'prop.color1', 'c1');
  if (!isGradient()) return;
  shape.colour(section, clip, 'prop.color2', 'c2');
  directionList(section, () => shape.valueOf(clip, 'angle')!, shape.write(clip, 'angle'));
}

function outline(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `⭕ ${I18N.t('propSection.outline')}`, 'Obrys');
  // White is what the control shows for an empty colour; showing it stores nothing.
  shape.colour(section, clip, 'prop.strokeColor', 'stroke', '#ffffff');
  const setWidth = (width: number): void => {
    // Must come first: write completes the records that the edit reaches, so that the loop below
    // finds a shape to colour.
    shape.write(clip, 'strokeW')(width);
    // Each shape keeps its own colour, if it has one.
    inEach((each) => {
      // An outline without a colour gets white once it has a width. Going from 0 to 6, a shape
      // with an empty stroke becomes '#ffffff' and one with '#ff0000' keeps it; at width 0 the
      // colour is left alone. Frames in the selection are passed over.
      if (width > 0 && each.shape && !Frames.isFrame(each.shape)) each.shape.stroke ||= '#ffffff';
    });
  };
  const width = (): number => shape.valueOf(clip, 'strokeW')!;
  _slider(section, I18N.t('prop.thickness'), 0, 40, 1, width, setWidth, tightPx);
  section.append(textEl('p', 'hint', I18N.t('propHint.outlineZero')));
}

export function figure(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🔷 ${I18N.t('propSection.shape')}`, 'Kształt');
  const figures = Shapes.LIST.map((row): Option => [row.id, `${row.glyph} ${Shapes.name(row)}`]);
  // Another kind changes that one field: write completes the record with the defaults of the old
  // kind first, so the colours and sizes stay.
  _select(
    section,
    I18N.t('prop.figure'),
    figures,
    () => shape.valueOf(clip, 'kind'),
    shape.write(clip, 'kind'),
  );
  fill(box, clip);
  outline(box, clip);
  const sides = _section(box, `📐 ${I18N.t('propSection.proportions')}`, 'Proporcje');
  shape.number(sides, clip, 'prop.width', [60, 1400, 10], 'w', whole);
  shape.number(sides, clip, 'prop.height', [60, 1400, 10], 'h', whole);
  _shapePlacement(box, clip);
}
