// Tells apart what is damaged, empty or gone from what the system doesn't let us read, or can't.
import { hostText } from '../../common/host-texts';
import { zx } from '../base/bridge';
import { reason } from '../base/failure';
import { fileName } from '../base/values/paths';
import { I18N } from '../i18n/i18n';

/** What is wrong with a file or folder: `text`, unless we just may not read it, or its drive doesn't answer. */
export const faultOf = (path: string, text: string): Promise<string> =>
  zx.isClosed(path).then(
    (isClosed) => (isClosed ? hostText(I18N.lang, 'errNoAccess') + fileName(path) : text),
    (error: unknown) => `${reason(error)}: ${fileName(path)}`,
  );
