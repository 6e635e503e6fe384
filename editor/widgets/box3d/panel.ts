// The sections of a box in the properties panel.
import { I18N } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { degrees, offAtZero, percent, px } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { pictureRows } from '../core/pictures/row';
import { optionsOf, rebuilds } from '../core/panel/rows';
import { rotProps } from '../core/space/turning';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { boxDefaults, readBox } from './settings';

/**
 * Each key handed to these fields below is a key of boxDefaults, and readBox reads the same record
 * back.
 */
const fields = recordFields('widget', boxDefaults);

/**
 * Least value, greatest value and step. The two limits repeat those that readBox clamps to, so a
 * change here needs the same change there.
 */
const SHARE = [0, 1, 0.05] as const;
const LENGTH = [20, 2000, 2] as const;

function pictures(box: HTMLElement, clip: WidgetClip): void {
  const { t } = I18N;
  const section = _section(box, `📦 ${t('widget.box3d')}`, 'Pudełko');
  pictureRows(section, clip, {
    imgFront: 'w3d.face.front',
    imgBack: 'w3d.face.back',
    imgLeft: 'w3d.face.left',
    imgRight: 'w3d.face.right',
    imgTop: 'w3d.face.top',
    imgBottom: 'w3d.face.bottom',
  });
  // These ids are stored as they stand, and draw in texture.ts passes the stored one on to the
  // picture's fit.
  fields.choice(section, clip, 'w3d.fit', optionsOf('w3d.fit', ['cover', 'contain', 'stretch']), 'fit');
  _hint(section, t('w3d.boxHint'));
}

function colours(box: HTMLElement, clip: WidgetClip, hasGradient: boolean): void {
  const section = _section(box, `🎨 ${I18N.t('w3d.boxColors')}`, 'Kolory pudełka');
  fields.colour(section, clip, 'prop.color1', 'c1');
  // The rows below exist only with a gradient, so switching it has to build the panel anew.
  rebuilds(fields.toggle(section, clip, 'w3d.gradient', 'grad'));
  if (hasGradient) {
    fields.colour(section, clip, 'prop.color2', 'c2');
    // Stops at 359 because 360 would lead the same way as 0.
    fields.number(section, clip, 'w3d.gradAng', [0, 359, 1], 'gradAng', degrees);
  }
  fields.number(section, clip, 'w3d.edgeDark', SHARE, 'edgeDark', percent);
}

function light(box: HTMLElement, clip: WidgetClip, isGlowing: boolean): void {
  const section = _section(box, `💡 ${I18N.t('w3d.light')}`, 'Światło i odbicie');
  fields.number(section, clip, 'w3d.shade', SHARE, 'shadeK', percent);
  fields.number(section, clip, 'w3d.refl', [0, 1, 0.01], 'refl', offAtZero(percent));
  // A share of the box's height that may exceed it: 1.2 reads as 120 percent.
  fields.number(section, clip, 'w3d.reflLen', [0.1, 1.2, 0.05], 'reflLen', percent);
  fields.toggle(section, clip, 'w3d.edges', 'edges');
  fields.toggle(section, clip, 'w3d.shadow', 'shadow');
  rebuilds(fields.toggle(section, clip, 'w3d.glow', 'glow'));
  if (isGlowing) fields.colour(section, clip, 'w3d.glowColor', 'glowColor');
}

export function boxPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  // Read through readBox, so a box that stores neither setting follows the defaults: the
  // gradient's rows are there, the glow's colour isn't.
  const { grad, glow } = readBox(w);
  pictures(box, clip);
  colours(box, clip, grad);
  const motion = _section(box, `🔄 ${t('w3d.motion')}`, 'Obrót');
  rotProps(motion, clip);
  fields.number(motion, clip, 'w3d.tiltX', [-60, 60, 1], 'tiltX', degrees);
  // Counted in diagonals of the box, hence a bare number: 2.6 shows as "2.6".
  fields.number(motion, clip, 'w3d.persp', [1.2, 20, 0.1], 'persp', (distance) => distance.toFixed(1));
  const size = _section(box, `📐 ${t('w3d.boxSize')}`, 'Wymiary');
  fields.number(size, clip, 'w3d.bw', LENGTH, 'bw', px);
  fields.number(size, clip, 'w3d.bh', LENGTH, 'bh', px);
  // Depth may shrink to 2 px where width and height stop at 20, which allows a flat box; readBox
  // has the same limits.
  fields.number(size, clip, 'w3d.bd', [2, 2000, 2], 'bd', px);
  light(box, clip, glow);
}
