// Finds the sound track that is heard of a film with several: every job takes the one that the preview plays.
import { stretchArgs } from '../ffmpeg/stretch-args';
import { M } from '../texts';
import { isPlaylist } from './playlist';
import { fileReport } from './report';

/** In ffprobe's words. */
export interface SoundTrack {
  channels?: number;
  disposition?: { default?: number };
}

/** MP4 films say which of their tracks are switched on. Browsers ignore the marks of other films. */
const HAS_SWITCHES = /\bmp4\b/;

export const isSwitchedOff = (track: SoundTrack, formatName = ''): boolean =>
  HAS_SWITCHES.test(formatName) && track.disposition?.default === 0;

/** The first one that is switched on, as in a browser. */
export const heardTrack = <T extends SoundTrack>(tracks: T[], formatName?: string): T | undefined =>
  tracks.find((track) => !isSwitchedOff(track, formatName)) ?? tracks[0];

async function readTracks(path: string) {
  const report = await fileReport(path);
  const container = report?.format?.format_name;
  const tracks = report?.streams?.filter(({ codec_type }) => codec_type === 'audio') ?? [];
  return { tracks, heard: heardTrack(tracks, container), isList: isPlaylist(container) };
}

export const isMono = async (path: string): Promise<boolean> =>
  (await readTracks(path)).heard?.channels === 1;

/**
 * Options for before ffmpeg's "-i", which would else take the track with the most channels. None for a film with one
 * track; so they also belong in the name of what is made, which was once made with another track.
 *
 * Rejects for a list of other files, which ffmpeg would open.
 */
export async function otherTracksOff(path: string): Promise<string[]> {
  const { tracks, heard, isList } = await readTracks(path);
  if (isList) throw new Error(M('errDamaged'));
  return tracks.flatMap((track, i) => (track === heard ? [] : [`-discard:a:${i}`, 'all']));
}

/** ffmpeg's input for listening to a stretch of a film. */
export const heardStretch = async (path: string, ss: number, t: number): Promise<string[]> => [
  ...stretchArgs(ss, t),
  ...(await otherTracksOff(path)),
  '-i',
  path,
];
