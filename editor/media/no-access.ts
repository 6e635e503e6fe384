// Tells apart what is damaged, empty or gone from what the system doesn't let us read.
import { hostText } from '../../common/host-texts';
import { zx } from '../base/bridge';
import { fileName } from '../base/values/paths';
import { I18N } from '../i18n/i18n';

/** What is wrong with a file or folder: `text`, unless we just may not read it. */
export const faultOf = async (path: string, text: string): Promise<string> =>
  (await zx.isClosed(path).catch(() => false)) ? hostText(I18N.lang, 'errNoAccess') + fileName(path) : text;
