// What the widget is called, and how long it lasts.
import type { WidgetDefinition } from '../../../../common/bridge';
import { shortened } from '../../../../common/file-names';
import { TRYBY_CZASU } from '../../../../common/plugins/checks/widget';
import { clamp } from '../../../base/values/numbers';
import { textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { Plugins } from '../../plugins';
import { zbierz } from '../collect';
import { hintText, _input, labelled, numberInput, type Tab, _wiersz, _wybor } from './controls';
import { _tekstNaNazwe } from './texts';

/**
 * The order here is the order in the list.
 */
const FITS: WidgetDefinition['fitDuration'][] = ['fixed', 'video'];

export const _tabOgolne: Tab = (def, again) => {
  const { t } = I18N;
  // Read once while the tab is built; the limits of both time fields and the hint below use this
  // one value.
  const { dur } = zbierz().widget.time;
  const text = (value: WidgetDefinition['description']): string => Plugins.t(null, value);
  const seconds = (field: 'in' | 'out'): HTMLElement =>
    numberInput(
      def.time[field],
      (value) => {
        // The time is held between 0 and the length of the widget: with 3 seconds, a typed 10
        // becomes 3. The rebuild is what makes the field show the stored number instead of the
        // typed one.
        def.time[field] = clamp(value, 0, dur);
        again();
      },
      { min: '0' },
    );
  const name = _input(text(def.name), (typed) => (def.name = _tekstNaNazwe(typed)));
  const icon = _input(def.icon, (typed) => {
    // An emptied field falls back to the puzzle piece, so the icon is never empty. As the text may
    // have been cut or replaced, the tab is drawn again.
    def.icon = shortened(typed, 8) || '🧩';
    again();
  });
  const description = _input(
    text(def.description),
    (typed) => (def.description = typed ? _tekstNaNazwe(typed, 300) : null),
  );
  const mode = _wybor(
    TRYBY_CZASU.map((one) => [one, t(`pwe.mode.${one}`)] as const),
    def.time.mode,
    (value) => (def.time.mode = value as typeof def.time.mode),
  );
  // The cast holds because the list offers just the values of FITS and the one that the widget
  // already has.
  const fit = _wybor(
    FITS.map((one) => [one, t(`pwe.fit.${one}`)] as const),
    def.fitDuration,
    (value) => (def.fitDuration = value as typeof def.fitDuration),
  );
  return [
    _wiersz(labelled(t('pwe.fName'), name), labelled(t('pwe.fIcon'), icon)),
    labelled(t('pwe.fDescription'), description),
    textEl('h3', '', t('pwe.timeHead')),
    hintText(t('pwe.timeHint', { d: I18N.figures(dur.toFixed(2)) })),
    _wiersz(labelled(t('pwe.fIn'), seconds('in')), labelled(t('pwe.fOut'), seconds('out'))),
    _wiersz(labelled(t('pwe.fMode'), mode), labelled(t('pwe.fFit'), fit)),
  ];
};
