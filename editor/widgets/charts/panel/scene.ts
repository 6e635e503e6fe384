// What only charts in three dimensions have: their camera, the flight from bar to bar, and the bodies of the bars.
import { I18N } from '../../../i18n/i18n';
import { _hint } from '../../../panels/kit/hint';
import { _section } from '../../../panels/kit/section';
import { degrees, offAtZero, percent } from '../../../panels/tabs/formats';
import { S0 } from '../kit/s0';
import { FORMS } from '../tour/body';
import { kolory } from '../tour/colours';
import type { Fields } from './fields';

const SHARE = [0, 1, 0.01] as const;
const COARSE = [0, 1, 0.05] as const;
const turning = (speed: number): string => `${speed}°/s`;

export function cameraSection(box: HTMLElement, fields: Fields): void {
  const section = _section(box, `🧊 ${I18N.t('chart.camera')}`, 'Kamera 3D');
  fields.number(section, 'chart.yaw', 'yaw', [-80, 80, 1], degrees);
  fields.number(section, 'w3d.tiltX', 'tiltX', [-10, 70, 1], degrees);
  fields.choice(section, 'chart.orbitMode', 'orbitMode', [
    ['spin', I18N.t('chart.orbit.spin')],
    ['swing', I18N.t('chart.orbit.swing')],
  ]);
  fields.number(section, 'chart.orbit', 'orbit', [-30, 30, 0.5], offAtZero(turning));
  fields.number(section, 'w3d.persp', 'persp', [1.2, 20, 0.1], (distance) => distance.toFixed(1));
  fields.number(section, 'chart.depth', 'depth', [0.1, 2, 0.01], percent);
  fields.number(section, 'chart.height3d', 'height3d', [0.2, 3, 0.05], percent);
  fields.toggle(section, 'chart.floor', 'floor');
  fields.number(section, 'w3d.refl', 'refl', SHARE, offAtZero(percent));
}

export function flightSection(box: HTMLElement, fields: Fields): void {
  const section = _section(box, `🎥 ${I18N.t('chart.tour')}`, 'Przelot kamery');
  const { tourForm, tourDir, showRank, vertText } = fields.read();
  fields.choice(section, 'chart.tourForm', 'tourForm', FORMS);
  fields.choice(section, 'chart.tourDir', 'tourDir', ['v', 'h']);
  fields.choice(section, 'chart.tourOrder', 'tourOrder', ['asc', 'desc', 'data']);
  fields.choice(section, 'chart.tourStart', 'tourStart', ['overview', 'first']);
  fields.choice(section, 'chart.tourEnd', 'tourEnd', ['last', 'overview']);
  for (const field of ['mystery', 'hideNames', 'countUp', 'showRank'] as const)
    fields.toggle(section, `chart.${field}`, field);
  if (showRank)
    fields.choice(section, 'chart.rankMode', 'rankMode', ['value', 'valueRev', 'countdown', 'order']);
  if (tourDir !== 'h') {
    fields.toggle(section, 'chart.vertText', 'vertText');
    if (vertText) {
      fields.choice(section, 'chart.vertValues', 'vertValues', ['horizontal', 'vertical']);
      fields.toggle(section, 'chart.vertAlong', 'vertAlong');
    }
  }
  fields.toggle(section, 'chart.onlyCurrent', 'onlyCurrent');
  fields.number(section, 'chart.close', 'close', [0.4, 3, 0.05], (distance) => percent(1 / distance));
  fields.number(section, 'chart.travel', 'travel', [0.1, 0.9, 0.01], percent);
  if (tourForm !== 'flat') {
    fields.number(section, 'chart.yawSwing', 'yawSwing', [0, 45, 1], (angle) => `±${degrees(angle)}`);
    fields.number(section, 'chart.drift', 'drift', [-20, 20, 0.5], turning);
    fields.number(section, 'w3d.tiltX', 'tiltX', [-10, 60, 1], degrees);
    fields.number(section, 'chart.depth', 'depth', [0.1, 2, 0.01], percent);
  }
  fields.number(section, 'chart.height3d', 'height3d', [0.2, 3, 0.05], percent);
  fields.toggle(section, 'chart.floor', 'floor');
  _hint(section, I18N.t('chart.tourHint'));
}

export function bodySection(box: HTMLElement, fields: Fields): void {
  const section = _section(box, `🧱 ${I18N.t('chart.barLook')}`, 'Wygląd słupków');
  const { barColors, grad, tourForm, refl, glow } = fields.read();
  const isOwn = barColors === 'custom';
  fields.choice(section, 'chart.barColors', 'barColors', ['data', 'custom']);
  if (isOwn) fields.colour(section, 'prop.color1', 'c1');
  fields.toggle(section, 'w3d.gradient', 'grad');
  if (grad && isOwn) fields.colour(section, 'prop.color2', 'c2');
  if (grad && tourForm !== 'cyl') fields.number(section, 'w3d.gradAng', 'gradAng', [0, 359, 1], degrees);
  fields.number(section, 'w3d.edgeDark', 'edgeDark', COARSE, offAtZero(percent));
  fields.number(section, 'w3d.shade', 'shadeK', COARSE, percent);
  if (tourForm !== 'cyl' && tourForm !== 'flat') fields.toggle(section, 'w3d.edges', 'edges');
  fields.toggle(section, 'w3d.shadow', 'shadow');
  if (tourForm !== 'flat') {
    fields.number(section, 'w3d.refl', 'refl', SHARE, offAtZero(percent));
    if (refl > 0) fields.number(section, 'w3d.reflLen', 'reflLen', [0.1, 1.2, 0.05], percent);
  }
  if (glow) {
    const first = (): string => kolory(fields.read(), S0.data(fields.read()), 0)[0];
    fields.colour(section, 'w3d.glowColor', 'glowColor', first);
  }
  _hint(section, I18N.t('chart.barLookHint'));
}
