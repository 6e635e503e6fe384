// The host speaks the language of the window.
import { I18N } from '../i18n/i18n';
import { zx } from './bridge';

export function shareLanguage(): void {
  const tell = (): void => zx.setLang(I18N.lang);
  I18N.onChange(tell);
  tell();
}
