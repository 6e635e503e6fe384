// Makes the film.
import { cancel } from './cancel';
import { initDialog, openModal } from './dialog/dialog';
import { _makeAv1Encoder, _makeEncoder } from './encoding/encoders';
import { initRun } from './run';
import { state } from './state';

export const Exporter = Object.assign(state, {
  initRun,
  initDialog,
  openModal,
  cancel,
  _makeEncoder,
  _makeAv1Encoder,
});
