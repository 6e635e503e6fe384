// Widgets: texts that know the film's time and draw themselves from it.
import { ownHandles } from '../canvas/kinds';
import { followers, followWhole } from '../jobs/refresh/swap';
import { Media } from '../media/media';
import { registerClipTimes } from '../model/clips/clip-times';
import { S } from '../model/s';
import { panelKinds } from '../panels/kinds';
import { widgets } from '../text/painting/paint';
import { blockKinds, frames } from '../timeline/kinds';
import { widgetTimes } from './core/events';
import { _realElapsed, _videoAt } from './core/films';
import { register } from './core/kinds';
import { mediaIds, preloadImages, replaceMedia } from './core/pictures/media';
import { box, paint } from './core/painting';
import { widgetBlock, widgetPanel } from './core/panel/panel';
import { holdPlace } from './core/place';
import { turnCopies, turnFrame } from './core/turn-frame';
import { LIST } from './list';
import { migrateRemembered } from './looks/migrate';
import { rememberLooks } from './looks/remember';
import { regionHandles } from './speedometer/region/edit';
import { rereadFilm, rereadUndone } from './speedometer/region/reread';
import { followFilm } from './speedometer/values/refreshed-film';
import { noteOlderReadings } from './speedometer/values/speedos';
import { initTab, renderList } from './tab/tab';

function init(): void {
  for (const [id, kind] of Object.entries(LIST)) register(id, kind);
  Object.assign(widgets, { paint, box });
  panelKinds.widget = widgetPanel;
  blockKinds.set('widget', widgetBlock);
  Object.assign(frames, { turnCopies, holdPlace });
  registerClipTimes(widgetTimes);
  S.mediaUsers.push(mediaIds);
  followers.push(followWhole(replaceMedia), followFilm);
  initTab();
  ownHandles.push(regionHandles);
  Media.onReturn.push(rereadFilm);
  S.on('change', rereadUndone);
}

export const Widgets = {
  init,
  preloadImages,
  turnFrame,
  noteOlderReadings,
  _videoAt,
  rememberLooks,
  migrateRemembered,
  renderList,
  _realElapsed,
};
