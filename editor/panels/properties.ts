// The properties panel: shows and changes all that the selected clips can be.
import { onRedraw, redrawSoon } from '../base/redraw';
import { finishHand } from '../base/window/hand';
import { onDrag } from '../canvas/kinds';
import { Media } from '../media/media';
import { S } from '../model/s';
import { Playback } from '../playback/playback';
import { titles } from '../timeline/kinds';
import { editText } from './edit-text';
import { refreshControls, refreshMoving } from './kit/refresh';
import { render } from './render';
import { state } from './state';

function init(): void {
  onRedraw('panel', render);
  // What was typed or picked belongs to the clips that were selected until now.
  S.on('selection', finishHand);
  S.on('project', finishHand);
  S.on('change', refreshControls);
  Playback.onMove.push(refreshMoving);
  onDrag.push(refreshControls);
  titles.edit = editText;
  // Some of its lists offer what is in the library.
  Media.onImport.push(() => redrawSoon('panel'));
}

export const Properties = Object.assign(state, { init });
