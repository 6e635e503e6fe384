// Reads a film again where the region has changed, or when another film took its place, once nothing else is going on.
import { U } from '../../../base/u';
import { S } from '../../../model/s';
import type { ModelEvents } from '../../../model/state';
import type { Clip, MediaItem } from '../../../model/types';
import { Playback } from '../../../playback/playback';
import { type Pieces, watchCuts } from '../../../timeline/placing/pieces';
import type { WidgetClip } from '../../core/types';
import { analyze } from '../reading/analyze';
import { coverage } from '../reading/ranges';
import { readingOf } from '../settings';
import { state } from '../state';
import { isOfOther, speedos } from '../values/speedos';

const DELAY_MS = 1200;
const LATER_MS = 1500;

/** The share of the widget from which only the changed stretches are read. */
const NEARLY_ALL = 0.97;

/** The speedometers that wait, by their ids; the user may cut them meanwhile. */
const waiting = new Map<string, Pieces>();
let timer: ReturnType<typeof setTimeout> | undefined;

/** Its readings will be renewed without anybody's doing. */
export const isRereadComing = (id: string): boolean => waiting.has(id) || state._busy === id;

/** For whoever changes a region: a reading that runs meanwhile needn't ask whether more is to be read. */
export function _scheduleReread(clip: Clip, ms = DELAY_MS): void {
  if (!waiting.has(clip.id)) waiting.set(clip.id, watchCuts([clip]));
  wait(ms);
}

/** It came back, perhaps as another film. The library may have it more than once. */
export function rereadFilm({ path }: MediaItem): void {
  const films = new Set(S.media.filter((item) => item.path === path).map(({ id }) => id));
  for (const clip of speedos())
    if (films.has(readingOf(clip.text.widget)?.mediaId ?? '')) _scheduleReread(clip);
}

/** What an undo brings back may have been read of a film that another one has replaced since. */
export function rereadUndone(change: ModelEvents['change']): void {
  if (!change?.to) return;
  for (const clip of speedos()) {
    const read = readingOf(clip.text.widget);
    const isBack = (): boolean => !change.from.some((text) => text.includes(JSON.stringify(read!.segs)));
    if (read && isOfOther(read) && isBack()) _scheduleReread(clip);
  }
}

function wait(ms: number): void {
  clearTimeout(timer);
  timer = setTimeout(() => void reread(), ms);
}

/** The panel for long jobs shows only one, with its cancel button. */
const mustWait = (): boolean =>
  state._busy !== null || state._drag || Playback.playing || U.progress._shown || S.isExporting();

function isOutOfDate({ text }: WidgetClip): boolean {
  const read = readingOf(text.widget);
  return read !== null && (read.dirty.length > 0 || isOfOther(read));
}

async function reread(): Promise<void> {
  if (mustWait()) return wait(LATER_MS);
  for (const [id, pieces] of waiting) {
    waiting.delete(id);
    const ids = new Set([...pieces().keys()].map((piece) => piece.id));
    const [clip, ...others] = speedos().filter((one) => ids.has(one.id) && isOutOfDate(one));
    if (!clip) continue;
    for (const other of others) waiting.set(other.id, watchCuts([other]));
    await analyze(clip, { partial: coverage(clip) >= NEARLY_ALL });
    if (waiting.size > 0) wait(LATER_MS);
    return;
  }
}
