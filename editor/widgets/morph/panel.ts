// The sections of a morph in the properties panel.
import { I18N } from '../../i18n/i18n';
import { _hint } from '../../panels/kit/hint';
import { _section } from '../../panels/kit/section';
import { px } from '../../panels/tabs/formats';
import { recordFields } from '../../panels/tabs/record-fields';
import { pictureRows } from '../core/pictures/row';
import { _startStopRow, optionsOf, rebuilds, RUN_KEYS } from '../core/panel/rows';
import { PROG_EASE } from '../core/times';
import type { WidgetClip, WidgetSettings } from '../core/types';
import { morphDefaults, QUAL, readMorph } from './settings';

const fields = recordFields('widget', morphDefaults);

export function morphPanel(box: HTMLElement, clip: WidgetClip, w: WidgetSettings): void {
  const { t } = I18N;
  const way = _section(box, `🔀 ${t('widget.morph')}`, 'Morfing');
  pictureRows(way, clip, { imgA: 'w3d.imgFrom', imgB: 'w3d.imgTo' });
  // `frame` tests only for "dissolve"; any other mode is blended as "morph".
  fields.choice(way, clip, 'w3d.morphMode', optionsOf('w3d.morphMode', ['morph', 'dissolve']), 'mode');
  fields.choice(way, clip, 'widget.progEase', optionsOf('widget.progEase', PROG_EASE), 'ease');
  _startStopRow(way, clip, w, RUN_KEYS);
  fields.toggle(way, clip, 'w3d.reverse', 'reverse');
  fields.toggle(way, clip, 'w3d.pingpong', 'pingpong');
  _hint(way, t('w3d.morphHint'));

  const look = _section(box, `🎨 ${t('widget.look')}`, 'Wygląd morfingu');
  // The limits of size and softness repeat those to which `readMorph` clamps; change both
  // together, or the panel offers values that are not drawn.
  fields.number(look, clip, 'w3d.size', [60, 2000, 2], 'size', px);
  fields.number(look, clip, 'w3d.soft', [0.5, 12, 0.5], 'soft', String);
  // `readMorph` checks the quality against this same list, so a side added to `QUAL` is both
  // offered and accepted.
  const sides = QUAL.map((side) => [String(side), px(side)] as const);
  fields.choice(look, clip, 'w3d.quality', sides, 'quality');
  // The colour row below exists only while the glow is on, so switching it has to build the panel
  // again.
  rebuilds(fields.toggle(look, clip, 'w3d.glow', 'glow'));
  // Read through `readMorph`, so that a widget that stores no glow of its own counts as having the
  // default, off.
  if (readMorph(w).glow) fields.colour(look, clip, 'w3d.glowColor', 'glowColor');
}
