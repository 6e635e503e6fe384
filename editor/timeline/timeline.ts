// The tracks and clips under their time ruler.
import { init } from './init';
import { appendMedia, dblclickMedia, insertMediaAt, insertOverlayAt } from './place';
import { contentWidth, timeToX, xToTimeRaw } from './scale';
import { state } from './state';
import { addTrack } from './tracks';
import { render, updatePlayhead, updateSelInfo } from './view';
import { setZoom } from './zoom';

export const Timeline = Object.assign(state, {
  init,
  render,
  updatePlayhead,
  updateSelInfo,
  setZoom,
  timeToX,
  xToTimeRaw,
  contentWidth,
  addTrack,
  dblclickMedia,
  insertMediaAt,
  insertOverlayAt,
  appendMedia,
});
