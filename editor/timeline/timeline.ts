// The tracks and clips under their time ruler.
import { contentWidth, timeToX, xToTimeRaw } from './scale';
import { state } from './state';
import { addTrack } from './tracks';
import { init, render, updatePlayhead, updateSelInfo } from './view';

export const Timeline = Object.assign(state, {
  init,
  render,
  updatePlayhead,
  updateSelInfo,
  timeToX,
  xToTimeRaw,
  contentWidth,
  addTrack,
});
