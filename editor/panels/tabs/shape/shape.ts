// The tab of shapes: figures, frames and markers.
import { Frames } from '../../../text/frames/frames';
import type { PanelTab } from '../tab';
import { figure } from './figure';
import { frame } from './frame';

/**
 * Serves clips of type shape and gives no caption for others; Frames.isFrame decides both caption
 * and content, so the two agree.
 */
export const shapeTab: PanelTab = {
  id: 'shape',
  caption({ clip }) {
    if (clip.type !== 'shape') return null;
    return Frames.isFrame(clip.shape) ? 'propTab.frame' : 'propTab.shape';
  },
  build(box, { clip }) {
    if (Frames.isFrame(clip.shape)) frame(box, clip);
    else figure(box, clip);
  },
};
