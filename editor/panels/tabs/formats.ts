// How sliders show their values.
import { I18N } from '../../i18n/i18n';

export const percent = (value: number): string => `${Math.round(value * 100)}%`;
export const degrees = (value: number): string => `${Math.round(value)}°`;
export const whole = (value: number): string => String(Math.round(value));
export const px = (value: number): string => `${Math.round(value)} px`;
/** As clips show them, without the gap that widgets have. */
export const tightPx = (value: number): string => `${Math.round(value)}px`;
export const seconds = (value: number): string => `${value.toFixed(2)} s`;

/** For what 0 switches off. */
export const offAtZero =
  (fmt: (value: number) => string) =>
  (value: number): string =>
    value === 0 ? I18N.t('propOpt.filterOff') : fmt(value);
