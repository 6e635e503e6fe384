// Sliders and lists for sound: each change is heard at once.
import { I18N, type TextKey } from '../../../i18n/i18n';
import type { AudioFilters, Clip } from '../../../model/types';
import { Playback } from '../../../playback/playback';
import { AudioEng } from '../../../sound/audio-eng';
import { inEach } from '../../kit/run-set';
import { _slider } from '../../kit/slider';
import type { Steps } from '../fields';

/** After the change has reached the other selected clips. */
export const hear = (): void => queueMicrotask(Playback.refreshGains);

export function soundSlider(
  section: HTMLElement,
  label: TextKey,
  [min, max, step]: Steps,
  get: () => number,
  set: (value: number) => void,
  fmt: (value: number) => string,
): void {
  const write = (value: number): void => {
    set(value);
    hear();
  };
  _slider(section, I18N.t(label), min, max, step, get, write, fmt);
}

type Filters = Required<AudioFilters>;

export const filterOf = <Field extends keyof Filters>({ audio }: Clip, field: Field): Filters[Field] =>
  (audio.filters as Partial<Filters>)[field] ?? AudioEng.FILTERS_DEF[field];

/** Every clip that the edit reaches gets the settings that it lacks, or the change would pass it by. */
export const setFilter =
  <Field extends keyof Filters>(clip: Clip, field: Field) =>
  (value: Filters[Field]): void => {
    inEach(AudioEng.ensureFilters);
    Object.assign(clip.audio.filters, { [field]: value });
    hear();
  };
