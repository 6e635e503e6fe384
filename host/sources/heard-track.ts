// Finds the sound track that is heard of a film with several: every job takes the one that the preview plays.
import { answersByFile } from '../files/answers-by-file';
import { runTool } from '../ffmpeg/ffmpeg';
import { stretchArgs } from '../ffmpeg/stretch-args';
import { M } from '../texts';
import { isPlaylist } from './playlist';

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

const readTracks = answersByFile(async (path) => {
  const entries = 'stream=channels:stream_disposition=default:format=format_name';
  const args = `-v error -select_streams a -show_entries ${entries} -of json -i`.split(' ');
  try {
    const { output } = await runTool('ffprobe', [...args, path]);
    const { streams, format } = JSON.parse(output) as {
      streams: SoundTrack[];
      format: { format_name?: string };
    };
    const { format_name } = format;
    return { tracks: streams, heard: heardTrack(streams, format_name), isList: isPlaylist(format_name) };
  } catch {
    return null;
  }
});

export const isMono = async (path: string): Promise<boolean> =>
  (await readTracks(path))?.heard?.channels === 1;

/**
 * Options for before ffmpeg's "-i", which would else take the track with the most channels. None for a film with one
 * track; so they also belong in the name of what is made, which was once made with another track.
 *
 * Rejects for a list of other files, which ffmpeg would open.
 */
export async function otherTracksOff(path: string): Promise<string[]> {
  const { tracks = [], heard, isList } = (await readTracks(path)) ?? {};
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
