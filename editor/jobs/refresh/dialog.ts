// The dialog in which old footage is refreshed.
import { SAMPLE } from '../../../common/refresh-params';
import { clamp } from '../../base/values/numbers';
import { closeDialog, openDialog } from '../../base/window/dialogs/dialogs';
import { byId } from '../../base/window/elements';
import { wholeTime } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { endOf, mediaSecond } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { dropSample } from './sample';
import { fillSettings } from './settings';
import { state } from './state';
import { offeredRange } from './used-range';

const DIALOG = 'refreshModal';
/** Without a clip the sample comes from the first third of the film, within its first ten minutes. */
const SAMPLE_AT = { share: 1 / 3, max: 600 };

const check = (id: string) => byId<HTMLInputElement>(id);

/** The second of the film to look at: of a clip the one at the playhead. */
function sampleSecond({ duration }: MediaItem, clip: Clip | null): number {
  if (!clip) return Math.min(duration * SAMPLE_AT.share, SAMPLE_AT.max);
  const time = clamp(S.playhead, clip.start, endOf(clip));
  return mediaSecond(clip, Playback.sourceTime(clip, time));
}

function fillSampleStart(media: MediaItem, clip: Clip | null): void {
  const last = Math.max(0, Math.floor(media.duration - SAMPLE.min));
  const start = check('rfSampleAt');
  start.max = String(last);
  start.value = String(clamp(Math.floor(sampleSecond(media, clip)) || 0, 0, last));
}

function offerRange(media: MediaItem): void {
  const range = offeredRange(media);
  state._zakres = range;
  byId('rfUsedRow').hidden = !range;
  check('rfUsedOnly').checked = range !== null;
  if (range) {
    const { a, b } = range;
    const times = { a, b, len: b - a, total: media.duration };
    const texts = Object.fromEntries(Object.entries(times).map(([name, sec]) => [name, wholeTime(sec)]));
    byId('rfUsedLabel').textContent = I18N.t('modalRefresh.usedOnly', texts);
  }
  showCaption();
}

/** The part of the film to refresh; null means the whole. */
export const chosenRange = (): typeof state._zakres => (check('rfUsedOnly').checked ? state._zakres : null);

function showCaption(): void {
  const button = byId('rfApply');
  button.dataset.i18n = chosenRange() ? 'modalRefresh.applyUsed' : 'modalRefresh.apply';
  I18N.apply(button.parentElement!);
}

/** For a film of the library, or for what a clip shows. */
export function open(media: MediaItem, clip: Clip | null = null): void {
  if (media.type !== 'video' || media.missing) return;
  state._media = media;
  const { name, width, height, fps } = media;
  byId('rfSource').textContent = I18N.t('modalRefresh.source', {
    name,
    w: width || '?',
    h: height || '?',
    fps: fps || '?',
  });
  fillSettings();
  fillSampleStart(media, clip);
  check('rfReplace').checked = clip !== null;
  offerRange(media);
  openDialog(DIALOG);
}

export function close(): void {
  closeDialog(DIALOG);
  dropSample();
  state._media = null;
}

export function wireDialog(): void {
  check('rfUsedOnly').addEventListener('change', showCaption);
  byId(DIALOG).addEventListener('click', ({ target }) => {
    if ((target as Element).closest('[data-close]')) close();
  });
}
