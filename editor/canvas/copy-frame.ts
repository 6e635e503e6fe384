// Copies the frame that is shown to the clipboard, as large and as good as it will be in the film.
import { zx } from '../base/bridge';
import { U } from '../base/u';
import { I18N } from '../i18n/i18n';
import { getFrame } from '../playback/frames';
import { Playback } from '../playback/playback';
import { cutOut, sendTo, showsFrame } from '../playback/send-to';
import { shownTime } from '../playback/shown-time';
import { wantedAt } from '../playback/wanted';
import { Censored } from '../preview/censored/censored';
import { Preview } from '../preview/preview';
import { state } from './state';

const SEEK_MS = 3000;
/** Seconds around a frame within which each film is looked at once. */
const NEARBY = 0.1;

/** "Sets the sources": players may still be on their way to the frame. What doesn't arrive is drawn as it stands. */
async function _ustawZrodla(time: number): Promise<void> {
  const all = wantedAt(time);
  await Promise.all(all.map((wanted) => showsFrame(wanted) || sendTo(wanted, wanted.t, SEEK_MS)));
  for (const wanted of all) await cutOut(wanted);
}

interface ShownFrame {
  canvas: HTMLCanvasElement;
  /** To be added to the notice when the frame shows what a censor once hid, else empty. */
  warning: string;
}

/** The frame that is shown, drawn anew in this size. */
export async function drawShownFrame(width: number, height: number): Promise<ShownFrame> {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  if (Playback.playing) Playback.pause();
  const time = shownTime();
  await _ustawZrodla(time);
  Preview.renderFrame(time, { getFrame, mediaFor: Playback.mediaFor }, canvas.getContext('2d')!);
  const found = await Censored.findUncovered(time - NEARBY, time + NEARBY);
  const warning = found.length > 0 ? `\n${I18N.t('preview.frameUncovered')}` : '';
  return { canvas, warning };
}

/** Null when the picture is too large for the memory. */
async function _png(canvas: HTMLCanvasElement): Promise<ArrayBuffer | null> {
  const file = await new Promise<Blob | null>((done) => canvas.toBlob(done));
  return file && file.arrayBuffer();
}

/** True when the picture has reached the clipboard. */
export async function copyFrame(): Promise<boolean> {
  if (state._kopiujeKlatke) return false;
  state._kopiujeKlatke = true;
  const { w, h } = Preview.targetSize();
  let isCopied = false;
  let warning = '';
  try {
    const frame = await drawShownFrame(w, h);
    const png = await _png(frame.canvas);
    isCopied = png !== null && (await zx.clipImage(png));
    warning = frame.warning;
  } catch (error) {
    console.warn('copyFrame:', error);
  }
  state._kopiujeKlatke = false;
  if (isCopied) U.toast(`📋 ${I18N.t('preview.frameCopied', { w, h })}${warning}`, warning !== '');
  else U.toast(I18N.t('preview.frameCopyFailed'), true);
  return isCopied;
}
