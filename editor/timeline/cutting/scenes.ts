// Cuts clips where one scene of the film ends and the next begins.
import type { SceneOptions } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { reason, wasCancelled } from '../../base/failure';
import { U } from '../../base/u';
import { longJob, oneAtATime } from '../../base/window/long-job';
import { I18N } from '../../i18n/i18n';
import { askAgain } from '../../media/ask-again';
import { Media } from '../../media/media';
import { playedFile } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, ClipEntry, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import { sayWhyNot, showsFilm, _targets } from '../edits/groups';
import { straddles } from '../placing/overlap';
import { type Pieces, watchCuts } from '../placing/pieces';
import { _splitClipAt, SHORTEST_PIECE } from './cut';

/** Seconds on the timeline; what is shorter is usually a camera's flash. */
const MIN_SCENA = 0.5;
/** The host tells cuts in whole milliseconds. */
const ROUNDING = 0.001;

interface Analysis {
  /** Of the clip as the user chose it. */
  id: string;
  /** The file, and the cuts in its seconds. */
  src: string;
  cuts: number[];
}

const alone = oneAtATime();

const _eligible = (clip: Clip): boolean => showsFilm(clip) && !S.mediaById(clip.mediaId)?.missing;

/** `times` are seconds of the source after the clip's start. */
export const cutsOnTimeline = (clip: Clip, times: number[]): number[] =>
  times
    .map((time) => clip.start + time / (clip.speed || 1))
    .filter((time) => straddles(clip, time, SHORTEST_PIECE))
    .sort((a, b) => a - b);

/** Answers all pieces, the clip itself first; the caller holds the edit. */
function splitClipAt(clip: Clip, track: TimelineTrack, cuts: number[]): Clip[] {
  const parts = [clip];
  for (const cut of cuts) {
    const last = parts.at(-1)!;
    if (straddles(last, cut, SHORTEST_PIECE)) parts.push(_splitClipAt(last, track, cut));
  }
  return parts;
}

/** Just behind the frame that it belongs to, a cut would leave a picture of the next scene at the end of this one. */
function onFrame(time: number): number {
  const frame = Playback.toFrame(time);
  return Math.abs(frame - time) <= ROUNDING ? frame : time;
}

async function analyse(clip: Clip, id: string, czulosc: SceneOptions['czulosc']): Promise<Analysis> {
  const src = playedFile(clip, S.mediaById(clip.mediaId)!);
  const { in: start = 0, duration, speed } = clip;
  const rate = speed || 1;
  const stretch = { filePath: src, start, duration: duration * rate };
  const times = await zx.scenes({ ...stretch, czulosc, minScena: MIN_SCENA * rate });
  return { id, src, cuts: times.map((time) => start + time) };
}

interface Found {
  found: Analysis[];
  /** Of the clips, which the user may cut meanwhile. */
  pieces: Pieces;
  /** The user has been told, or has cancelled. */
  failed: boolean;
}

const analyseAll = (targets: ClipEntry[], czulosc: SceneOptions['czulosc']): Promise<Found> =>
  longJob({ title: I18N.t('progress.scenes'), host: 'clip' }, async ({ signal, toClip }) => {
    const pieces = watchCuts(targets.map(({ clip }) => clip));
    const found: Analysis[] = [];
    let failed = false;
    for (const [i, { clip }] of targets.entries()) {
      const present = [...pieces()].filter(([piece, id]) => id === clip.id && _eligible(piece));
      try {
        toClip(i, targets.length);
        for (const [piece, id] of present)
          found.push(await askAgain(signal, () => analyse(piece, id, czulosc)));
      } catch (error) {
        if (wasCancelled(error)) return { found: [], pieces, failed: true };
        failed = true;
        console.warn('scenes:', error);
        U.toast(I18N.t('scenes.failed', { msg: reason(error) }), true);
      }
    }
    return { found, pieces, failed };
  });

/** Where to cut a piece now, which may have been moved or trimmed since; nowhere when it plays another file. */
function cutsNow(clip: Clip, whole: string, found: Analysis[]): number[] {
  const played = playedFile(clip, S.mediaById(clip.mediaId)!);
  const own = found.filter(({ id, src }) => id === whole && src === played);
  const times = own.flatMap(({ cuts }) => cuts.map((time) => time - clip.in));
  return cutsOnTimeline(clip, times).map(onFrame);
}

/** Cuts the selected clips, or the film under the playhead, in one undo step. */
async function split(czulosc: SceneOptions['czulosc'] = 'std'): Promise<void> {
  const analysis = alone('scenes.busy', async () => {
    const targets = _targets().filter(({ clip }) => _eligible(clip));
    if (targets.length === 0) return sayWhyNot('scenes.selectVideo');
    return analyseAll(targets, czulosc);
  });
  const result = await Media.beforeEdit(analysis);
  if (!result) return;
  const { found, pieces, failed } = result;
  /** A failure was told when it happened, and its notice stays. */
  const tell = (text: string): void => {
    if (!failed) U.toast(text);
  };

  const present = [...pieces()].flatMap(([clip, whole]) => {
    const entry = _eligible(clip) && S.findClip(clip.id);
    return entry ? [{ ...entry, cuts: cutsNow(clip, whole, found) }] : [];
  });
  if (present.length === 0) return;
  const cut = present.filter(({ cuts }) => cuts.length > 0);
  if (cut.length === 0) return tell(I18N.t('scenes.none'));
  const open = cut.filter(({ track }) => !track.locked);
  if (open.length === 0) return tell(I18N.t('tl.trackLocked'));
  const parts = S.edit(() => open.flatMap(({ clip, track, cuts }) => splitClipAt(clip, track, cuts)));
  S.select(parts.map(({ id }) => id));
  tell(I18N.t('scenes.done', { n: parts.length }));
}

export const Scenes = { split };
