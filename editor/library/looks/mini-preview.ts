// Small pictures of what effects and transitions do, for their tiles.
import { _play, _stopAll, attach } from './mini-preview/badge';
import { filterDraw, LOOP, motionDraw, overlayDraw, transitionDraw } from './mini-preview/drawers';

export const MiniPreview = {
  LOOP,
  attach,
  filterDraw,
  motionDraw,
  overlayDraw,
  transitionDraw,
  _play,
  _stopAll,
};
