// The quick way to a clip's frames: a decoding stream for each clip, which runs through the film without seeking.
import { zx } from '../../base/bridge';
import { DEFAULT_FPS } from '../../base/values/numbers';
import { SeqDec } from '../../media/seqdec/seqdec';
import { hasWorkFile, playedFile } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { isSeen } from '../../model/tracks/tracks';
import type { Clip, MediaItem } from '../../model/types';
import { Playback } from '../../playback/playback';
import { cutsOutPeople } from '../../preview/clip/opaque';
import { _kopiaKlipu } from '../encoding/copies';
import { halvingsFor } from './halvings';
import { seenInRange } from './in-range';
import type { DecoderStats } from '../report';
import { state, type ClipSource } from '../state';

/** Source frames decoded for one frame of the film; beyond that seeking is quicker. */
const SEQ_MAX_NA_KLATKE = 16;
/** Seconds before its clip at which a source opens, which takes about half a second. */
const PRE_OPEN_S = 1;

/** Source frames for one frame of the film: each must be decoded, because others are predicted from it. */
const _naKlatke = (clip: Clip, media: MediaItem): number =>
  clip.freeze ? 1 : Math.max(1, ((clip.speed || 1) * (media.fps || DEFAULT_FPS)) / state._expFps);

export const _seqUsable = (clip: Clip, media: MediaItem | undefined): media is MediaItem =>
  SeqDec.dostepny() &&
  media?.type === 'video' &&
  !media.missing &&
  !state._seqFailed.has(clip.id) &&
  // They are cut out of the player's picture.
  !cutsOutPeople(clip) &&
  _naKlatke(clip, media) <= SEQ_MAX_NA_KLATKE;

/** Whether no clip of this film needs its player, so that seeking in the file may be slow. */
export function _mediaTylkoSeq(mediaId: string, t0: number, t1: number): boolean {
  const media = S.mediaById(mediaId);
  const clips = seenInRange(t0, t1).filter((clip) => clip.mediaId === mediaId && !hasWorkFile(clip));
  return clips.length > 0 && clips.every((clip) => _seqUsable(clip, media));
}

/** The file that the clip really plays. */
export const _seqSrcPath = (clip: Clip, media: MediaItem): string =>
  _kopiaKlipu(clip, media)?.path ?? playedFile(clip, media);

/** Source second at which that file begins. */
const _seqOff = (clip: Clip, media: MediaItem): number => _kopiaKlipu(clip, media)?.a ?? 0;

/** `second` of the source is the first that will be wanted. */
function openSource(clip: Clip, media: MediaItem, second: number): ClipSource {
  const _off = _seqOff(clip, media);
  const source = new SeqDec.Source(_seqSrcPath(clip, media), Math.max(0, second - _off), media.fps, {
    programowo: state._seqSw.has(clip.id),
    halvings: halvingsFor(clip, media),
  });
  const opened: ClipSource = { source, _off, _otwieranie: source.open() };
  state._seq.set(clip.id, opened);
  return opened;
}

/**
 * Brings the clip's source to a second of its film. False when the clip must use its player from now on; never rejects.
 */
export async function _seqFrame(clip: Clip, media: MediaItem, t: number): Promise<boolean> {
  const opened = state._seq.get(clip.id) ?? openSource(clip, media, t);
  const { source, _off } = opened;
  try {
    if (opened._otwieranie && !(await opened._otwieranie)) throw source._blad ?? new Error('open');
    opened._otwieranie = null;
    if (!(await source.frameAt(Math.max(0, t - _off)))) throw new Error(`brak klatki dla t=${t.toFixed(3)}`);
    return true;
  } catch (error) {
    // Closed by others: the export has ended.
    if (state._seq.get(clip.id) !== opened) return false;
    return afterFailure(clip, media, t, opened, error as Error & { dekoder?: true });
  }
}

function afterFailure(
  clip: Clip,
  media: MediaItem,
  t: number,
  { source }: ClipSource,
  error: Error & { dekoder?: true },
): Promise<boolean> | false {
  const wasHardware = source.sprzetowo && !state._seqSw.has(clip.id);
  closeSource(clip.id);
  SeqDec.countFailure(error.message);
  if (error.dekoder && wasHardware) {
    console.warn(`${media.name}: dekoder sprzętowy zawiódł, dalej programowo:`, error);
    state._seqSw.add(clip.id);
    return _seqFrame(clip, media, t);
  }
  console.warn(`${media.name}: dekoder sekwencyjny zawiódł, dalej przez odtwarzacz:`, error);
  state._seqFailed.add(clip.id);
  return false;
}

/** Opens the sources of clips that begin soon, and lets them decode their first frames. */
export function _preOpenSeq(time: number): void {
  for (const { clip, track, at } of Playback.beginningSoon(time, PRE_OPEN_S)) {
    const media = S.mediaById(clip.mediaId);
    if (!isSeen(track) || !_seqUsable(clip, media)) continue;
    // It must not be taken for one that is no longer needed.
    state._lru.set(clip.id, state._frame);
    if (state._seq.has(clip.id)) continue;
    const { source, _otwieranie } = openSource(clip, media, Playback.sourceTime(clip, at));
    void _otwieranie!.then((isOpen) => isOpen && source._dogrywaj());
  }
}

export function closeSource(clipId: string): void {
  state._seq.get(clipId)?.source.close();
  state._seq.delete(clipId);
}

/** Sources that are still open count too. */
export function _seqStaty(): DecoderStats | null {
  if (!SeqDec.staty) return null;
  const staty: DecoderStats = {
    ...SeqDec.staty,
    powody: [...SeqDec.staty.powody],
    wideo: state._seqFailed.size,
  };
  for (const { source } of state._seq.values()) {
    staty.klatek += source.klatek;
    staty.pominietych += source.pominietych;
    staty.pustych += source.pustych;
  }
  return staty;
}

/** Afterwards all clips begin anew. */
export function _closeSeq(): void {
  for (const clipId of state._seq.keys()) closeSource(clipId);
  state._seqFailed.clear();
  state._seqSw.clear();
  zx.seqCloseAll().catch(() => {});
}
