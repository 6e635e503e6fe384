// Brings the editor window up, in a fixed order.
import { zx } from '../base/bridge';
import { byId } from '../base/elements';
import { redraw, type View } from '../base/redraw';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { S } from '../model/s';
import { Playback } from '../playback/playback';
import { Preview } from '../preview/preview';
import { Timeline } from '../timeline/timeline';
import { initCloseGuard } from './close-guard';
import { projectTitle, wireModals } from './dialogs';
import { Keys } from './keys';
import { initLibSections, wireLeftTabs } from './left-panel';
import { MenuBar } from './menubar';
import { greyOutUnbuilt } from './not-built-yet';
import { initResizers } from './resizers';
import { state } from './state';
import { wirePreviewBar, wireToolbar } from './toolbars';
import { wireTopbar } from './topbar';

const RESIZE_DELAY_MS = 150;
const ALL_VIEWS: View[] = ['timeline', 'panel', 'library', 'frame'];

function showTitle(): void {
  byId('projectTitle').textContent = projectTitle();
}

function onProject(): void {
  showTitle();
  byId<HTMLSelectElement>('previewRatio').value = S.project.ratio;
  Preview.resize();
  redraw('library', 'timeline', 'frame');
}

/** The texts that carry marks have been translated already. */
function onLanguage(): void {
  showTitle();
  const wasSaved = !S.isDirty();
  if (S.retranslateTrackNames() && wasSaved) S.markSaved();
  redraw(...ALL_VIEWS);
}

export function init(): void {
  state.version = zx.version;
  S.newProject();
  Preview.init();
  Timeline.init();
  Playback.init();

  greyOutUnbuilt();
  wireTopbar();
  MenuBar.init();
  wireLeftTabs();
  initLibSections();
  wireToolbar();
  wirePreviewBar();
  wireModals();
  Keys.init();

  S.on('project', onProject);
  S.on('selection', () => redraw('panel', 'frame'));
  byId('appVersion').textContent = `v${state.version}`;
  onProject();
  redraw('panel');
  window.addEventListener(
    'resize',
    U.debounce(() => redraw('timeline'), RESIZE_DELAY_MS),
  );
  initResizers();
  initCloseGuard();
  I18N.onChange(onLanguage);
}
