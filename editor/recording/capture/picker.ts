// The dialog before a screen recording: how it will be, and what is recorded where the browser doesn't ask that itself.
import type { CaptureSource } from '../../../common/bridge';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId, field, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import { ScreenEnc } from '../encoder/screen-enc';
import { hasGoodSoftware } from '../tape';
import { bitrate, prefs, recordingSize, savePrefs, screenSize, type RecordingOptions } from './options';

/** With the id of what is recorded, unless the browser asks for that. */
export type Choice = RecordingOptions & { id?: string };

const DIALOG = 'screenRecModal';
const USUAL_FPS = 30;

const box = (id: string) => byId<HTMLInputElement>(id);

function show({ res, fps, quality, hint, mic, sys }: RecordingOptions): void {
  const values = { Res: res, Fps: String(fps), Quality: quality, Hint: hint };
  for (const [name, value] of Object.entries(values)) field(`screenRec${name}`).value = value;
  box('screenRecMic').checked = mic;
  box('screenRecSys').checked = sys;
  byId('screenRecNative').textContent = I18N.t('screenrec.resNative', { ...screenSize() });
  showEstimate();
}

/** The fields offer nothing else. */
const chosen = () =>
  ({
    res: field('screenRecRes').value,
    fps: Number(field('screenRecFps').value),
    quality: field('screenRecQuality').value,
    hint: field('screenRecHint').value,
    mic: box('screenRecMic').checked,
    sys: box('screenRecSys').checked,
  }) as RecordingOptions;

function showEstimate(): void {
  const { quality, fps, ...options } = chosen();
  const { w, h } = recordingSize(options);
  const mbps = bitrate(w, h, fps, quality) / 1_000_000;
  byId('screenRecSize').textContent = I18N.t('screenrec.sizeEstimate', {
    mbps: mbps.toFixed(0),
    mb: Math.round((mbps * 60) / 8),
  });
  void checkHardware();
}

/** Only the answer to the last question counts. */
let question = 0;

async function checkHardware(): Promise<void> {
  const mine = ++question;
  const { quality, fps, ...options } = chosen();
  const { w, h } = recordingSize(options);
  const isTaken = async (rate: number): Promise<boolean> =>
    (await ScreenEnc.wspierany(w, h, rate, bitrate(w, h, rate, quality))) !== null;
  const warning = byId('screenRecWarning');
  if (await isTaken(fps)) {
    if (mine === question) warning.hidden = true;
    return;
  }
  const advice = fps > USUAL_FPS && (await isTaken(USUAL_FPS)) ? ` ${I18N.t('screenrec.hwTry30')}` : '';
  if (mine !== question) return;
  warning.textContent = I18N.t(hasGoodSoftware() ? 'screenrec.hwSoftware' : 'screenrec.hwWarn') + advice;
  warning.hidden = false;
}

function tile({ name, thumbnail }: CaptureSource): HTMLButtonElement {
  const button = textEl('button', 'tile', '');
  const picture = textEl('div', 'tile-pic', thumbnail ? '' : '🖥️');
  if (thumbnail) picture.append(Object.assign(new Image(), { src: thumbnail }));
  button.append(picture, textEl('div', 'tile-name', name || I18N.t('screenrec.source')));
  return button;
}

type Take = (id?: string) => void;

/** The screens, and below them the windows; nothing where the browser will ask for them. */
function sourceTiles(sources: CaptureSource[], take: Take): HTMLElement[] {
  const group = (title: string, members: CaptureSource[]): HTMLElement[] => {
    const tiles = members.map((source) => {
      const button = tile(source);
      button.addEventListener('click', () => take(source.id));
      return button;
    });
    return tiles.length > 0 ? [textEl('h3', '', title), ...tiles] : [];
  };
  return [
    ...group(
      `🖥️ ${I18N.t('screenrec.screens')}`,
      sources.filter(({ isScreen }) => isScreen),
    ),
    ...group(
      `🪟 ${I18N.t('screenrec.windows')}`,
      sources.filter(({ isScreen }) => !isScreen),
    ),
  ];
}

/** Answers null when the user cancelled. Without sources the browser will ask for one. */
export function _pickSource(sources: CaptureSource[]): Promise<Choice | null> {
  show(prefs());
  byId('screenRecPick').hidden = sources.length === 0;
  for (const id of ['screenRecPlain', 'screenRecStart', 'screenRecBrowser', 'screenRecSysHint'])
    byId(id).hidden = sources.length > 0;
  const open = new AbortController();
  return new Promise((resolve) => {
    const close = (choice: Choice | null): void => {
      open.abort();
      question++;
      closeDialog(DIALOG);
      resolve(choice);
    };
    const take: Take = (id) => {
      const options = chosen();
      savePrefs(options);
      close({ id, ...options });
    };
    byId('screenRecSources').replaceChildren(...sourceTiles(sources, take));
    const { signal } = open;
    byId('screenRecStart').addEventListener('click', () => take(), { signal });
    for (const id of ['screenRecClose', 'screenRecCancel'])
      byId(id).addEventListener('click', () => close(null), { signal });
    const backdrop = byId(DIALOG);
    backdrop.addEventListener('mousedown', ({ target }) => target === backdrop && close(null), { signal });
    openDialog(DIALOG);
  });
}

export function initPicker(): void {
  for (const name of ['Res', 'Fps', 'Quality'])
    field(`screenRec${name}`).addEventListener('change', showEstimate);
}
