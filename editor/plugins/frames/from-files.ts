// Makes frames of picture files that the user picks.
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { pickPictures } from '../panel/list/from-files';
import { addAll } from './edits';
import { state, view } from './state';

export async function zPlikow(): Promise<void> {
  const { _clipId, _key } = state;
  const pictures = await pickPictures();
  // Meanwhile another character may have been opened.
  if (pictures.length === 0 || state._clipId !== _clipId || state._key !== _key) return;
  const n = addAll(pictures.map((mediaId) => ({ mediaId })));
  state._filtr = '';
  view._rysujObrazy();
  if (n > 0) U.toast(I18N.t('pwidget.filesAdded', { n }));
}
