// A project as JSON texts, one for each clip: whoever keeps many states of it shares the texts of what hasn't changed.
import type { Clip, Project, TimelineTrack } from './types';

/** The project with the number of its clips in each track, then every clip, those of the first track first. */
export type Snapshot = string[];

const texts = new WeakMap<Clip, string>();

/** A clip that hasn't changed gives the same text again: it is in memory once, and compared at once. */
function textOf(clip: Clip): string {
  const text = JSON.stringify(clip);
  const before = texts.get(clip);
  if (before === text) return before;
  texts.set(clip, text);
  return text;
}

function clipOf(text: string): Clip {
  const clip = JSON.parse(text) as Clip;
  texts.set(clip, text);
  return clip;
}

/** The record stays, with other fields. */
export function refill(record: object, fields: object): void {
  for (const field of Object.keys(record))
    if (!Object.hasOwn(fields, field)) Reflect.deleteProperty(record, field);
  Object.assign(record, fields);
}

/** A clip that is as its text says keeps all its parts too. */
export function putBack(clip: Clip, text: string): void {
  if (JSON.stringify(clip) !== text) refill(clip, JSON.parse(text) as Clip);
}

export const clipsOf = (tracks: readonly TimelineTrack[]): Clip[] => tracks.flatMap(({ clips }) => clips);

/** Of a whole project, or of some of its fields. */
export function toTexts({ tracks, ...rest }: Pick<Project, 'tracks'> & Partial<Project>): Snapshot {
  const counted = tracks.map((track) => ({ ...track, clips: track.clips.length }));
  return [JSON.stringify({ ...rest, tracks: counted }), ...clipsOf(tracks).map(textOf)];
}

export const isSame = (a: readonly string[], b: readonly string[]): boolean =>
  a.length === b.length && a.every((text, i) => text === b[i]);

/** The texts of the clips on each track, by the track's id. */
function rowsOf([project, ...clips]: Snapshot): Map<string, string[]> {
  const { tracks } = JSON.parse(project) as { tracks: { id: string; clips: number }[] };
  return new Map(tracks.map((track) => [track.id, clips.splice(0, track.clips)]));
}

/** Clips that `other` lacks or has on another track, with the id of theirs; one changed clip is in both. */
export function* clipsOnlyIn(state: Snapshot, other: Snapshot): Generator<[clip: Clip, trackId: string]> {
  const others = rowsOf(other);
  for (const [id, texts] of rowsOf(state)) {
    const known = new Set(others.get(id));
    for (const text of texts) if (!known.has(text)) yield [JSON.parse(text) as Clip, id];
  }
}

/** The fields of a record as JSON, without its brackets. */
const fieldsOf = (record: object): string => JSON.stringify(record).slice(1, -1);

/** A record's JSON with the project in it. Made of its clips' own it takes a fraction of the time. */
export function toJson(record: object, { tracks, ...rest }: Project): string {
  const rows = tracks.map(
    ({ clips, ...track }) => `{${fieldsOf(track)},"clips":[${clips.map(textOf).join()}]}`,
  );
  return `{${fieldsOf(record)},"project":{${fieldsOf(rest)},"tracks":[${rows.join()}]}}`;
}

/** `kept` are clips by their texts: those stay the records that they are, all others become new ones. */
export function fromTexts([project, ...clips]: Snapshot, kept: Map<string, Clip>): Project {
  const take = (text: string): Clip => {
    const clip = kept.get(text) ?? clipOf(text);
    // Projects from elsewhere may hold a clip twice.
    kept.delete(text);
    return clip;
  };
  const { tracks, ...rest } = JSON.parse(project);
  const filled = tracks.map((track: { clips: number }) => ({
    ...track,
    clips: clips.splice(0, track.clips).map(take),
  }));
  return { ...rest, tracks: filled };
}
