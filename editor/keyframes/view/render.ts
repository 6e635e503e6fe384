// Draws the whole keyframe editor.
import { setTitle } from '../../base/window/tooltips';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { ClipEntry } from '../../model/types';
import { _elementInfo } from '../../panels/element-info';
import { propsFor } from '../properties';
import { editedEntry, state } from '../state';
import { setView, spanOf } from '../time';
import { _renderInsp } from './inspector';
import { _renderTracks } from './lanes';
import { _renderLive } from './live';
import { part } from './parts';
import { _renderProps } from './rows';

function _clipName({ clip }: ClipEntry): string {
  return _elementInfo(clip, S.mediaById(clip.mediaId)).name;
}

/** The window of its own follows the theme and the language, and lies behind no dialog of the program. */
function _renderDock(name: string): void {
  const { _child } = state;
  const dock = part('kfeDock');
  dock.textContent = I18N.t(_child ? 'kfe.attach' : 'kfe.detach');
  setTitle(dock, I18N.t(_child ? 'kfe.attachTip' : 'kfe.detachTip'));
  // A window of its own is moved by the system's title bar.
  setTitle(part('kfeHead'), _child ? '' : I18N.t('kfe.headTip'));
  // While the export is open, the dialog takes neither clicks nor focus, in whichever window it
  // lies.
  state._box.inert = Media.isExportOpen();
  if (!_child) return;
  _child.document.title = `${I18N.t('kfe.title')} — ${name} · Tavelo`;
  // Another window has a document of its own, so language and theme have to be copied at each
  // drawing. Without a theme here the attribute is removed there, or the former one would linger.
  const { lang, dataset } = document.documentElement;
  const root = _child.document.documentElement;
  root.lang = lang;
  if (dataset.theme) root.dataset.theme = dataset.theme;
  else delete root.dataset.theme;
}

export function render(): void {
  const entry = editedEntry();
  // With the editor closed or its clip gone nothing is drawn, and the old content stays as it is.
  if (!entry) return;
  const { clip } = entry;
  const props = propsFor(clip);
  // Settled before anything is drawn, because the rows, the lanes and the graph all read the
  // focus. A property may vanish, for example when the mask changes its type.
  if (state.focus === null || !props.includes(state.focus)) state.focus = props[0];
  // Fits the view to the clip again, which may have become shorter: a view from 2 to 6 s on a clip
  // of 4 s becomes 0 to 4 s.
  setView(clip, state.view.t0, spanOf(state.view));
  const name = _clipName(entry);
  part('kfeName').textContent = `— ${name}`;
  _renderDock(name);
  part<HTMLInputElement>('kfeSnap').checked = state.snap;
  part<HTMLButtonElement>('kfeUndo').disabled = S._undo.length === 0;
  part<HTMLButtonElement>('kfeRedo').disabled = S._redo.length === 0;
  // The rows come first, as `_renderLive` at the end fills in their values; the view must be
  // settled before the tracks and the playhead are placed.
  _renderProps(clip, props);
  _renderTracks(clip, props);
  _renderInsp(clip);
  _renderLive();
}
