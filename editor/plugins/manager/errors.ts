// What the host answers about plugins, in words for the user.
import { own } from '../../../common/records';
import { reason } from '../../base/failure';
import { I18N, type TextKey } from '../../i18n/i18n';

const CODES: Record<string, TextKey> = {
  api: 'plugins.errApi',
  minApp: 'plugins.errMinApp',
  format: 'plugins.errFormat',
  'za-duzy': 'plugins.errTooBig',
  przyszle: 'plugins.futureContent',
};

/** What the package check says itself stays as it is. */
export const opisBledow = (errors: readonly string[]): string[] =>
  errors.map((error) => {
    const key = own(CODES, error) as TextKey | undefined;
    return key ? I18N.t(key) : error;
  });

/** A request that fails counts as refused. */
export const refused = (error: unknown): { ok: false; blad: string } => ({ ok: false, blad: reason(error) });
