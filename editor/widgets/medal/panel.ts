// The sections of a medal in the properties panel.
import { I18N } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { degrees, percent, px } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { pictureRows } from '../core/pictures/row';
import { optionsOf, rebuilds } from '../core/panel/rows';
import { rotProps } from '../core/space/turning';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { medalDefaults, METALS, readMedal } from './settings';

/**
 * Ties the rows below to the widget settings of a clip, with the defaults of a medal.
 */
const fields = recordFields('widget', medalDefaults);

function look(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const section = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd medalu');
  const metals = optionsOf('w3d.metal', [...Object.keys(METALS), 'custom']);
  // The row for a custom colour exists only for the metal "custom", so a change of metal has to
  // build the panel again. The switch for the glow below does so for its own colour.
  rebuilds(fields.choice(section, clip, 'w3d.metal', metals, 'metal'));
  const { metal, glow } = readMedal(w);
  if (metal === 'custom') fields.colour(section, clip, 'w3d.metalColor', 'metalColor');
  // Thickness is stored as a share of the radius but shown in pixels: 0.1 of a radius of 200 reads
  // as 20 px. The radius is read from the clip at each call, so a changed size counts without a
  // new panel.
  const inPx = (share: number): string => px(share * readMedal(clip.text.widget).radius);
  // The setting is the radius, while the user sees the diameter: the range from 30 to 1000 reads
  // as 60 to 2000 px.
  fields.number(section, clip, 'w3d.size', [30, 1000, 1], 'radius', (radius) => px(2 * radius));
  fields.number(section, clip, 'w3d.thick', [0.01, 0.5, 0.01], 'thick', inPx);
  fields.number(section, clip, 'w3d.bevel', [0, 0.3, 0.01], 'bevel', percent);
  fields.number(section, clip, 'w3d.gloss', [0, 1.5, 0.05], 'gloss', percent);
  fields.number(section, clip, 'w3d.shade', [0, 1, 0.05], 'shadeK', percent);
  fields.toggle(section, clip, 'w3d.reeded', 'reeded');
  fields.toggle(section, clip, 'w3d.shadow', 'shadow');
  rebuilds(fields.toggle(section, clip, 'w3d.glow', 'glow'));
  if (glow) fields.colour(section, clip, 'w3d.glowColor', 'glowColor');
}

/**
 * Builds three sections in order: pictures, motion, look. The rows write to the clip, while w only
 * decides which of the optional colour rows appear.
 */
export function medalPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const pictures = _section(box, `🏅 ${t('widget.medal')}`, 'Medal');
  // The same two settings that the kind names as its pictures; the values are the keys of their
  // labels.
  pictureRows(pictures, clip, { imgFront: 'w3d.front', imgBack: 'w3d.back' });
  fields.choice(pictures, clip, 'w3d.fit', optionsOf('w3d.fit', ['cover', 'contain']), 'fit');
  _hint(pictures, t('w3d.medalHint'));
  const motion = _section(box, `🔄 ${t('w3d.motion')}`, 'Obrót');
  rotProps(motion, clip);
  // The lean to the left or right, which stays the same while the medal turns.
  fields.number(motion, clip, 'w3d.tilt', [-45, 45, 1], 'tilt', degrees);
  look(box, clip, w);
}
