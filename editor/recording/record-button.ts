// The toolbar's buttons that begin a recording, and end it while it runs.
import { byId } from '../base/window/elements';
import { setTitle } from '../base/window/tooltips';
import { I18N, type TextKey } from '../i18n/i18n';

const BEGIN = {
  btnScreenRec: 'timeline.screenRecTitle',
  btnRecord: 'timeline.recordTitle',
} satisfies Record<string, TextKey>;

export function showRecording(id: keyof typeof BEGIN, isRecording: boolean): void {
  const button = byId(id);
  button.classList.toggle('on', isRecording);
  const key = isRecording ? 'timeline.stopRecordingTitle' : BEGIN[id];
  button.dataset.i18nTitle = key;
  setTitle(button, I18N.t(key));
}
