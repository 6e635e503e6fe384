// The tracks and clips under their time ruler.
import { init } from './init';
import { showMenu } from './menu';
import { followPlayhead, scrollToPlayhead, updatePlayhead } from './playhead';
import { contentWidth, timeToX, xToTime, xToTimeRaw } from './scale';
import { state } from './state';
import { moveTrack } from './track-place';
import { addTrack } from './tracks';
import { refreshSelection, render, updateSelInfo } from './view';
import { setZoom } from './zoom';

export const Timeline = Object.assign(state, {
  init,
  render,
  refreshSelection,
  updateSelInfo,
  updatePlayhead,
  followPlayhead,
  scrollToPlayhead,
  setZoom,
  timeToX,
  xToTime,
  xToTimeRaw,
  contentWidth,
  showMenu,
  addTrack,
  moveTrack,
});
