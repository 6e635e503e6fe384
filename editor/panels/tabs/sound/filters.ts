// Filters and effects of a clip's sound, which work while it plays.
import { redraw } from '../../../base/redraw';
import { I18N, type TextKey } from '../../../i18n/i18n';
import type { AudioFilters, Clip } from '../../../model/types';
import { AudioEng } from '../../../sound/audio-eng';
import { step } from '../../kit/gesture';
import { _hint } from '../../kit/hint';
import { _section } from '../../kit/section';
import { _btnRow, _select, type Option } from '../../kit/simple';
import { selectedWith } from '../../kit/subject';
import type { Steps } from '../fields';
import { offAtZero, percent } from '../formats';
import { filterOf, hear, setFilter, soundSlider } from './fields';

/**
 * Builds the filter and effect sections of a clip's sound. A slider or list writes one field
 * through setFilter, which completes the records it reaches and lets the change be heard. Presets
 * and reset go through setFilters instead, which rewrites the filters of the selected clips in one
 * step and has to redraw the panel and refresh the sound itself. Choosing a hum frequency or an
 * effect also redraws, because a further slider depends on it.
 */
type NumberField = Exclude<keyof AudioFilters, 'fx'>;

const slider = (
  section: HTMLElement,
  clip: Clip,
  label: TextKey,
  steps: Steps,
  field: NumberField,
  fmt: (value: number) => string,
): void => soundSlider(section, label, steps, () => filterOf(clip, field), setFilter(clip, field), fmt);

const hertz = offAtZero((value) => `${Math.round(value)} Hz`);

/** Puts the filters of all selected clips to these values and switches the others off; effects stay. */
function setFilters(clip: Clip, values: Partial<AudioFilters>): void {
  const { FILTERS_DEF, FX_KEYS } = AudioEng;
  step(() => {
    for (const changed of selectedWith(clip)) {
      const filters = AudioEng.ensureFilters(changed);
      // A clip for which ensureFilters yields no record is passed over.
      if (!filters) continue;
      // The effect values are copied out before the defaults overwrite them in the same object.
      const effects = FX_KEYS.map((key) => [key, filters[key]]);
      // The order decides who wins: defaults first, then the saved effects, then the preset. With
      // hp 120 and lp 9000, a clip that stood at hp 50 ends at 120, and filters that the preset
      // does not name return to their defaults.
      Object.assign(filters, FILTERS_DEF, Object.fromEntries(effects), values);
    }
  });
  redraw('panel');
  hear();
}

function hum(section: HTMLElement, clip: Clip): void {
  const options: Option[] = [
    ['0', I18N.t('propOpt.humOff')],
    ['50', I18N.t('propOpt.hum50')],
    ['60', I18N.t('propOpt.hum60')],
  ];
  const frequency = (): number => filterOf(clip, 'hum');
  const choose = (hz: string): void => {
    // Option values are strings while the record holds a number, so '50' is stored as 50.
    setFilter(clip, 'hum')(Number(hz));
    redraw('panel');
  };
  _select(section, I18N.t('prop.humRemove'), options, frequency, choose);
  // Shows the multiple and the frequency it comes to: 3 at a hum of 50 reads 3× (150 Hz). The
  // frequency is read anew each time the label is made.
  const harmonics = (n: number): string => `${n}× (${n * frequency()} Hz)`;
  if (frequency() > 0) slider(section, clip, 'prop.humHarmonics', [1, 8, 1], 'humHarm', harmonics);
}

export function filters(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🎛️ ${I18N.t('propSection.audioFilters')}`, 'Filtry dźwięku');
  section.classList.add('long-values');
  hum(section, clip);
  slider(section, clip, 'prop.filterHighpass', [0, 400, 5], 'hp', hertz);
  slider(section, clip, 'prop.filterLowpass', [0, 20_000, 100], 'lp', hertz);
  slider(section, clip, 'prop.filterNotch', [0, 12_000, 10], 'notch', hertz);
  const quality = (value: number): string => `Q ${Math.round(value)}`;
  // The width slider is built just for a notch above zero, as zero means that the filter is off.
  if (filterOf(clip, 'notch') > 0)
    slider(section, clip, 'prop.filterNotchWidth', [1, 60, 1], 'notchQ', quality);
  _btnRow(section, [
    [I18N.t('prop.btn.presetVoice'), () => setFilters(clip, { hp: 120, lp: 9000 }), 'accent'],
    [I18N.t('prop.btn.presetWind'), () => setFilters(clip, { hp: 180, lp: 8000 })],
  ]);
  // With no values of its own, the call leaves the defaults and the saved effects.
  _btnRow(section, [[I18N.t('prop.btn.reset'), () => setFilters(clip, {})]]);
  _hint(section, I18N.t('propHint.audioFiltersExplain'));
}

export function effects(box: HTMLElement, clip: Clip): void {
  const section = _section(box, `🌀 ${I18N.t('propSection.audioFx')}`, 'Efekty dźwięku');
  slider(section, clip, 'prop.deess', [0, 1, 0.05], 'deess', offAtZero(percent));
  // Each id doubles as the end of its translation key, so a new effect type needs a text under
  // propOpt.fx_ as well.
  const options = AudioEng.FX_TYPES.map((id): Option => [id, I18N.t(`propOpt.fx_${id}`)]);
  const choose = (id: string): void => {
    setFilter(clip, 'fx')(id);
    // The slider of its strength comes or goes.
    redraw('panel');
  };
  _select(section, I18N.t('prop.fxType'), options, () => filterOf(clip, 'fx'), choose);
  // Without an effect there is no strength to set, so the slider is left out for 'none'.
  if (filterOf(clip, 'fx') !== 'none')
    slider(section, clip, 'prop.fxAmount', [0, 1, 0.05], 'fxAmount', percent);
  _hint(section, I18N.t('propHint.audioFxExplain'));
}
