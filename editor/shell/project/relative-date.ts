// When something was, in the words of the interface's language.
import { I18N } from '../../i18n/i18n';

const MINUTE_MS = 60_000;
const WEEK_DAYS = 7;
const APP_DATE_LOCALES = { pl: 'pl-PL', en: 'en-GB', es: 'es-ES' };

export const dateAndTime = (time: number): string =>
  new Date(time).toLocaleString(APP_DATE_LOCALES[I18N.lang], { dateStyle: 'long', timeStyle: 'short' });

/** Empty for no time; a time that is still to come counts as now. */
export function relDate(time: number, now = Date.now()): string {
  if (!time) return '';
  const minutes = Math.floor((now - time) / MINUTE_MS);
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  if (minutes < 1) return I18N.t('app.dateJustNow');
  if (hours < 1) return I18N.t('app.dateMinAgo', { n: minutes });
  if (days < 1) return I18N.t('app.dateHoursAgo', { n: hours });
  if (days === 1) return I18N.t('app.dateYesterday');
  if (days < WEEK_DAYS) return I18N.t('app.dateDaysAgo', { n: days });
  return new Date(time).toLocaleDateString(APP_DATE_LOCALES[I18N.lang], {
    day: 'numeric',
    month: 'long',
    year: 'numeric',
  });
}
