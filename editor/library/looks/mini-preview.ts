// Small pictures of what effects and transitions do, for their tiles.
import { _play, _stop, _stopAll, attach, H, W } from './mini-preview/badge';
import { filterDraw, LOOP, motionDraw, overlayDraw, transitionDraw } from './mini-preview/drawers';
import { PH, PW, sampleA, sampleB } from './mini-preview/scenes';

export const MiniPreview = {
  W,
  H,
  PW,
  PH,
  LOOP,
  attach,
  filterDraw,
  motionDraw,
  overlayDraw,
  transitionDraw,
  sampleA,
  sampleB,
  _play,
  _stop,
  _stopAll,
};
