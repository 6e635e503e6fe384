// The transition tab: how a clip leads into the next one.
import { redraw } from '../../base/redraw';
import { I18N } from '../../i18n/i18n';
import type { Clip } from '../../model/types';
import { Preview } from '../../preview/preview';
import { Transitions } from '../../preview/transitions/transitions';
import { _color } from '../kit/colour';
import { step } from '../kit/gesture';
import { _hint } from '../kit/hint';
import { inEach } from '../kit/run-set';
import { _section } from '../kit/section';
import { _btnRow, _select } from '../kit/simple';
import { targets } from '../kit/subject';
import { numberField } from './fields';
import { seconds } from './formats';
import { isSound, type PanelTab } from './tab';

/**
 * A function and not a constant, so that names and icons are read when the tab is built.
 */
const options = (): [string, string][] =>
  Transitions.list.map((row) => [row.id, Preview._icoLabel(row.ico, Transitions.name(row))]);

function kind(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🔀 ${I18N.t('propSection.transitionNext')}`, 'Przejście');
  const setType = (type: string): void => {
    // Must be read before the type is overwritten: afterwards both sides of the comparison would
    // be the same, and the panel would never be redrawn.
    const hadColours = Preview.hasTrColors(clip.transition.type);
    clip.transition.type = type;
    // The section of colours comes or goes.
    if (Preview.hasTrColors(type) !== hadColours) redraw('panel');
  };
  _select(section, I18N.t('prop.type'), options(), () => clip.transition.type, setType);
  numberField(section, 'prop.duration', [0.2, 3, 0.05], () => clip.transition, 'duration', seconds);
  _hint(section, I18N.t('propHint.transitionExplain'));
}

/** The other two colours stay each clip's own. */
const setColour = (n: number, colour: string): void =>
  inEach((clip) => {
    // `with` returns a copy, so the list that `trColors` gave stays as it was. The copy is stored
    // whole: with `n` = 1 the second colour is new, and the first and third are written into the
    // clip as they were shown.
    const colours = Preview.trColors(clip, clip.transition.type);
    clip.transition.colors = colours.with(n, colour);
  });

/**
 * Deletes the stored lists instead of writing colours into them, for all targets in one step. The
 * next pick in `setColour` stores a list again. The redraw lets the colour fields show what
 * `trColors` now gives.
 */
function resetColours(): void {
  step(() => {
    for (const clip of targets()) delete clip.transition.colors;
  });
  redraw('panel');
}

function colours(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🎨 ${I18N.t('propSection.transitionColors')}`, 'Kolory przejścia');
  // Colours count from 0 in the list and from 1 in their labels.
  for (const n of [0, 1, 2])
    _color(
      section,
      I18N.t('prop.trColor', { n: n + 1 }),
      () => Preview.trColors(clip, clip.transition.type)[n],
      (colour) => setColour(n, colour),
    );
  _btnRow(section, [[`↺ ${I18N.t('prop.trColorsReset')}`, resetColours]]);
  _hint(section, I18N.t('propHint.transitionColors'));
}

export const transitionTab: PanelTab = {
  id: 'transition',
  caption: (shown) => (isSound(shown) ? null : 'propTab.transition'),
  build(box, { clip }) {
    kind(box, clip);
    // Asked of the shown clip alone. The redraw in `setType` leads back here, which is how the
    // section comes or goes.
    if (Preview.hasTrColors(clip.transition.type)) colours(box, clip);
  },
};
