// Widgets: texts that know the film's time and draw themselves from it.
import { ownHandles } from '../canvas/kinds';
import { followers, followWhole } from '../jobs/refresh/swap';
import { registerClipTimes } from '../model/clips/clip-times';
import { S } from '../model/s';
import { panelKinds } from '../panels/kinds';
import { widgets } from '../text/painting/paint';
import { blockKinds } from '../timeline/kinds';
import { CHART } from './charts/charts';
import { eventMarkers, removeEventAtLocal, shiftTimes, splitTimes, widgetTimes } from './core/events';
import { _realElapsed, _videoAt } from './core/films';
import { add } from './core/insert';
import { available, defaults, GROUPS, ico, isWidget, KINDS, kindOf, name, register } from './core/kinds';
import { mediaIds, preloadImages, replaceMedia } from './core/pictures/media';
import { box, paint } from './core/painting';
import { renderProps, widgetBlock, widgetPanel } from './core/panel/panel';
import { _placeDefault, holdFrame } from './core/place';
import { configOnly, isGraphic, makeTextData } from './core/record';
import { LIST } from './list';
import { applyLook } from './looks/apply';
import { migrateRemembered } from './looks/migrate';
import { rememberLooks, settleLook } from './looks/remember';
import { customLooks, removeLook } from './looks/store';
import { speedoOperations } from './speedometer/operations';
import { regionHandles } from './speedometer/region/edit';
import { followFilm } from './speedometer/values/refreshed-film';
import { elapsed } from './stopwatch/time';
import { initTab, renderList } from './tab/tab';

function init(): void {
  for (const [id, kind] of Object.entries(LIST)) register(id, kind);
  Object.assign(widgets, { paint, box });
  panelKinds.widget = widgetPanel;
  blockKinds.set('widget', widgetBlock);
  registerClipTimes(widgetTimes);
  S.mediaUsers.push(mediaIds);
  followers.push(followWhole(replaceMedia), followFilm);
  initTab();
  ownHandles.push(regionHandles);
}

export const Widgets = {
  init,

  KINDS,
  GROUPS,
  register,
  available,
  name,
  ico,
  isWidget,
  kindOf,
  defaults,
  makeTextData,
  configOnly,
  isGraphic,

  paint,
  box,
  renderProps,

  mediaIds,
  replaceMedia,
  preloadImages,

  add,
  _placeDefault,
  holdFrame,
  _videoAt,

  eventMarkers,
  removeEventAtLocal,
  shiftTimes,
  splitTimes,

  customLooks,
  applyLook,
  removeLook,
  settleLook,
  rememberLooks,
  migrateRemembered,
  renderList,

  elapsed,
  _realElapsed,

  CHART,
  ...speedoOperations,
};
