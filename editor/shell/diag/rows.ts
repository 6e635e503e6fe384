// What all sections of the report are written with.
import { megabytes as written } from '../../base/values/numbers';
import { I18N, type TextKey } from '../../i18n/i18n';
import type { DiagSection, Row } from './state';

/** Stands before a value that tells a fault. */
export const FAULT = '✖ ';

export const isFault = (value: string): boolean => value.startsWith(FAULT.trim());

/** Rows that don't apply are left out. */
export const section = (title: TextKey, rows: (Row | false | undefined)[]): DiagSection => ({
  tytul: I18N.t(title),
  wiersze: rows.filter((row) => !!row),
});

/** The only row of a section that has nothing to tell. */
export const emptySection = (title: TextKey, text: TextKey): DiagSection =>
  section(title, [['—', I18N.t(text)]]);

export const row = (label: TextKey, value: string | number): Row => [I18N.t(label), String(value)];

/** With the decimal sign of the language. */
export const decimals = (value: number, places = 1): string => I18N.figures(value.toFixed(places));

export const megabytes = (bytes: number, places?: number): string => I18N.figures(written(bytes, places));

export const megabits = (bitrate: number, places = 1): string => decimals(bitrate / 1_000_000, places);

export const yesOrNo = (is: boolean): string => I18N.t(is ? 'diag.yes' : 'diag.no');

/** For what has to be there. */
export const yesOrFault = (is: boolean): string => (is ? '' : FAULT) + yesOrNo(is);
