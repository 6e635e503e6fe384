// Keeps what was read of a film, when its speedometer still wants it, and tells the user.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { deepClone } from '../../../base/values/deep-clone';
import { I18N } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import type { WidgetClip } from '../../core/types';
import { settleLook } from '../../looks/remember';
import { isSpeedo, readingOf, settingsOf } from '../settings';
import { state } from '../state';
import type { ReadingStats, SpeedoReading } from '../types';
import { _autoScale } from '../values/auto-scale';
import { hasReadings, isOfOther } from '../values/speedos';
import { beyond, ENOUGH_READ, isValue, percentOf, statsOf, withResults } from './plan';
import type { Found, Order } from './read-film';

const placeOf = ({ x, y, w, h, rot, keys }: SpeedoReading): string =>
  JSON.stringify([x, y, w, h, rot || 0, keys]);

/**
 * The user may have taken back the marking meanwhile, and with it brought back good readings of another place. A place
 * that was changed since is marked as dirty.
 */
const isWanted = (now: SpeedoReading, { read }: Order): boolean =>
  now.mediaId === read.mediaId &&
  now.variant === read.variant &&
  (now.dirty.length > 0 || placeOf(now) === placeOf(read));

/** `scale` is the new end of the dial, when it has grown. */
function keep(clip: WidgetClip, order: Order, { results, failure }: Found) {
  const w = clip.text.widget;
  const read = readingOf(w) ?? deepClone(order.read);
  const isWhole = !state._cancel && failure === null;
  // What the user had stays until the film is read there.
  const old = order.isPartial ? read.segs : isWhole ? [] : beyond(read.segs, order.read.dirty);
  w.read = read;
  read.segs = withResults(old, results);
  const stats = (read.stats = statsOf(read.segs));
  read.variant = order.variant;
  if (isWhole || !read.bytes) read.bytes = order.bytes;
  if (isWhole && placeOf(read) === placeOf(order.read)) read.dirty = [];
  const hasGrown = _autoScale(w, stats.max, stats.ok);
  // One of the history doesn't say how it looks now.
  if ([...S.everyClip()].includes(clip)) settleLook(clip);
  return { stats, scale: hasGrown ? settingsOf(w).max : null };
}

/** A speedometer that was cut meanwhile has it in all its pieces. */
export function store(order: Order, found: Found): boolean {
  const clips = [...order.pieces().keys()]
    .filter(isSpeedo)
    .filter(({ text }) => isWanted(readingOf(text.widget) ?? order.read, order));
  if (clips.length === 0) return false;
  const [{ stats, scale }] =
    replaceOld(clips, order, found) ?? S.edit(() => clips.map((clip) => keep(clip, order, found)));
  for (const { id } of clips) state._live.delete(id);
  redraw('panel');
  if (found.failure === null) tell(order, found.results, stats, scale);
  return true;
}

/**
 * Another film has taken the place of the one that was read: all its readings are replaced, in the history too. No undo
 * brings them back, and what the user had undone he can still redo. Null when it's the same film.
 */
function replaceOld(clips: WidgetClip[], order: Order, found: Found) {
  const isSame = hasReadings(order.read);
  const hasOld = (clip: Clip): clip is WidgetClip =>
    isSame(clip) && isWanted(readingOf(clip.text.widget)!, order);
  if (!isOfOther(order.read, order.bytes) || !clips.some(hasOld)) return null;
  const kept: ReturnType<typeof keep>[] = [];
  S.amend(
    [JSON.stringify(order.read.segs)],
    (clip) => void (hasOld(clip) && kept.push(keep(clip, order, found))),
  );
  return kept;
}

function tell(
  { isPartial }: Order,
  results: Found['results'],
  { n, ok, max }: ReadingStats,
  scale: number | null,
): void {
  const renewed = results.flatMap(({ v }) => v);
  const pct = isPartial ? percentOf(renewed.filter(isValue).length, renewed.length) : percentOf(ok, n);
  const done = isPartial ? 'doneLocal' : state._cancel ? 'doneCancelled' : 'done';
  const isPoor = pct < ENOUGH_READ;
  const sentences = [
    I18N.t(`widget.${done}`, { pct, max: max === null ? '—' : Math.round(max) }),
    ...(scale === null ? [] : [I18N.t('widget.scaleGrew', { max: scale })]),
    ...(isPoor && !isPartial ? [I18N.t('widget.lowHint')] : []),
  ];
  U.toast(sentences.join(' '), isPoor);
}
