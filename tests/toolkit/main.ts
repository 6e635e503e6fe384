// Gives the tests in a real window the page's half of the toolkit.
import { copyPng, copyText } from '../../desktop/page/clipboard';
import { connect } from '../../desktop/page/connection';
import { filePath, mediaAddress } from '../../desktop/page/files';
import { settings } from '../../desktop/page/store';
import { drawnFrames } from '../../editor/export/frames/send-frames';

export const toolkit = {
  connect,
  copyPng,
  copyText,
  drawnFrames,
  filePath,
  mediaAddress,
  settings,
};

Object.assign(globalThis, { toolkit });
