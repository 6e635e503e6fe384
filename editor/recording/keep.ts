// Brings what was recorded to its place: beside the project, into the library, onto the timeline.
import type { RecordingPart } from '../../common/bridge';
import { zx } from '../base/bridge';
import { reason, reasonInFull } from '../base/failure';
import { redraw } from '../base/redraw';
import { U } from '../base/u';
import { dirName } from '../base/values/paths';
import { I18N, type TextKey } from '../i18n/i18n';
import { Media } from '../media/media';
import { S } from '../model/s';
import type { Clip, MediaItem, TimelineTrack } from '../model/types';
import { Playback } from '../playback/playback';
import { addClip } from '../timeline/placing/track-clips';

export const tellFault = (key: TextKey, error: unknown): void =>
  U.toast(I18N.t(key, { msg: reasonInFull(error) }), true);

/** Where the project's folder takes nothing, the program keeps the file itself, and the user is told. */
async function store(srcPath: string, base: RecordingPart): Promise<string> {
  const file = { srcPath, ext: srcPath.slice(srcPath.lastIndexOf('.')), base };
  try {
    return await zx.saveRecording({ ...file, projectPath: S.projectPath });
  } catch (error) {
    const path = await zx.saveRecording({ ...file, projectPath: null }).catch(() => srcPath);
    U.toast(I18N.t('screenrec.keptElsewhere', { msg: reason(error), folder: dirName(path) }), true);
    return path;
  }
}

async function bringIn(path: string, part: RecordingPart, name: string): Promise<MediaItem | null> {
  const stored = await store(path, part);
  const item = await Media.importPath(stored);
  if (item) item.name = name + stored.slice(stored.lastIndexOf('.'));
  redraw('library');
  return item;
}

/** Answers the new entry of the library, once the timeline may be changed. `name` is without an ending. */
export async function keep(...recording: Parameters<typeof bringIn>): Promise<MediaItem> {
  const item = await Media.beforeEdit(bringIn(...recording));
  if (!item) throw new Error(I18N.t('screenrec.importFailed'));
  return item;
}

/** What the user sees and works on. */
export const view = (): string => JSON.stringify([S.selection, S.playhead]);

/** Shows a new clip, unless the user has gone on working since `before`. */
export function reveal(clip: Clip, before: string): void {
  if (view() !== before) return;
  S.select([clip.id]);
  Playback.seek(clip.start);
}

/** One undo step. Only tracks that are seen and heard will do; a new one comes to the top, or below all others for sound. */
export function place(item: MediaItem, start: number, newTrackName: string): Clip {
  const { tracks } = S.project;
  const type = item.type === 'audio' ? 'audio' : 'video';
  const isFree = (track: TimelineTrack): boolean =>
    track.type === type && S.takesClips(track) && !track.muted && S.isFree(track, start, item.duration);
  const clip = S.makeClip(item, start, item.duration);
  S.edit(() => {
    let track = tracks.find(isFree);
    if (!track) {
      track = S.makeTrack(type, newTrackName);
      if (type === 'video') tracks.unshift(track);
      else tracks.push(track);
    }
    addClip(track, clip);
  });
  return clip;
}
