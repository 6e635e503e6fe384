// Small films for unit tests of what is done to clips.
import { S } from '../../editor/model/s';
import type { Clip, MediaItem, TimelineTrack, TrackType } from '../../editor/model/types';

const MEDIA = [
  { id: 'video', type: 'video', duration: 60, fps: 25, hasAudio: true },
  { id: 'audio', type: 'audio', duration: 60, fps: 0, hasAudio: true },
  { id: 'image', type: 'image', duration: 4, fps: 0, hasAudio: false },
] as MediaItem[];

/**
 * Opens a project with these tracks from the top, each written "video 0-5 5-9": its type, or "image" for pictures on a
 * track for films, and the times of its clips. These come back under the letters A, B, C… in the order of writing.
 */
export function film(...rows: string[]): Record<string, Clip> {
  S._listeners = {};
  S.newProject();
  S.media = [...MEDIA];
  const clips: Record<string, Clip> = {};
  const tracks: TimelineTrack[] = [];
  for (const row of rows) {
    const [kind, ...spans] = row.split(' ') as [TrackType | 'image', ...string[]];
    const type = kind === 'image' ? 'video' : kind;
    const n = tracks.filter((track) => track.type === type).length + 1;
    const track = S.makeTrack(type, S.defaultTrackName(type, n));
    for (const span of spans) {
      const [start, end] = span.split('-').map(Number);
      const clip = S.makeClip(S.mediaById(kind) ?? null, start, end - start);
      clips[String.fromCodePoint(65 + Object.keys(clips).length)] = clip;
      track.clips.push(clip);
    }
    tracks.push(track);
  }
  S.project.tracks = tracks;
  S.knowAllTracks();
  S.playhead = 0;
  return clips;
}

const short = (seconds: number): number => Math.round(seconds * 1e4) / 1e4;
const spanOf = ({ start, duration }: Clip): string => `${short(start)}-${short(start + duration)}`;

/** The project's tracks as `film` takes them. */
export const written = (): string[] =>
  S.project.tracks.map(({ type, clips }) => [type, ...clips.map(spanOf)].join(' '));

export const selectClips = (...clips: Clip[]): void => S.select(clips.map(({ id }) => id));

/** The times of the selected clips. */
export const selected = (): string[] => S.selectedClips().map(({ clip }) => spanOf(clip));
