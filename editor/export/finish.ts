// The last stage of an export: the host completes the file.
import { hostText } from '../../common/host-texts';
import { zx } from '../base/bridge';
import { unless } from '../base/in-time';
import { I18N } from '../i18n/i18n';
import { szacunekGB } from './dialog/bitrate';
import { awakeTime } from './awake-time';
import { isCancelled } from './cancel';
import type { FilmEncoder } from './encoding/film-encoder';
import { secondsOf, type FilmPlan } from './film-plan';
import { showStage } from './dialog/progress';
import { stuck } from './frames/stage-limit';
import { state } from './state';

/** For which ffmpeg may be silent, in ms. It says nothing while it writes a large file once more. */
const SILENCE = { base: 120_000, perGB: 90_000 };
const MOVES_INDEX = /second pass|moving the moov/i;

/** When ffmpeg last said something, in awake time. */
let heardAt = 0;

export function wireLog(): void {
  zx.on('exportLog', (text) => {
    heardAt = awakeTime();
    if (state.running && MOVES_INDEX.test(text)) showStage(I18N.t('export.faststart'));
  });
}

export async function finishFilm(plan: FilmPlan, encoder: FilmEncoder): Promise<void> {
  showStage(I18N.t('export.finalizing'));
  await unless(isCancelled, encoder.finish());
  const limit = SILENCE.base + Math.round(szacunekGB(plan.choice.bitrate, secondsOf(plan)) * SILENCE.perGB);
  heardAt = awakeTime();
  // A slow encoder may have many frames left to encode: only silence means that it hangs.
  const hangs = () => awakeTime() - heardAt > limit && stuck(I18N.t('export.stageFinish'), limit);
  const isWhole = await unless(() => isCancelled() || hangs(), zx.exportFinish());
  if (!isWhole) throw new Error(hostText(I18N.lang, 'errExportNotRunning'));
}
