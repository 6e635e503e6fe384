// Makes projects and clips from files safe to work with, field by field.
import { clamp, DEFAULT_FPS, uid } from '../base/values/numbers';
import { CLIP_NAME_LENGTH, makeClip } from './clips/clips';
import { keepPlaces, sanitizePlaces } from './clips/hidden-places';
import { _coerce, isRecord } from './coerce';
import { RATIOS } from './defaults';
import { KF } from './keyframes';
import { clipsOf } from './texts';
import { makeTrack, sortTrack } from './tracks/tracks';
import type { Clip, Keyframe, Project, TimelineTrack } from './types';

const SHORTEST = 0.001;
const SPEED_MIN = 0.0625;
const SPEED_MAX = 16;
/** With other rates the film's times are no numbers any more. */
const FPS_MIN = 1;
const FPS_MAX = 240;

const asText = (stored: unknown): string => _coerce('', stored);

/** Each element by itself; the ones that are none are left out. */
const each = <T>(list: unknown, sanitise: (stored: unknown) => T | null): T[] =>
  Array.isArray(list) ? list.flatMap((stored) => sanitise(stored) ?? []) : [];

function sanitizeKey(stored: unknown): Keyframe | null {
  if (!isRecord(stored) || !Number.isFinite(stored.t) || !Number.isFinite(stored.v)) return null;
  const key = stored as unknown as Keyframe;
  if (!KF.EASES.some((ease) => ease === key.e)) delete key.e;
  return key;
}

function sanitizeKeys(kf: Record<string, unknown>): Clip['kf'] {
  const lists = Object.entries(kf).map(([property, list]): [string, Keyframe[]] => [
    property,
    each(list, sanitizeKey).sort((a, b) => a.t - b.t),
  ]);
  return Object.fromEntries(lists.filter(([, keys]) => keys.length > 0));
}

/** Null for what isn't a record. The clip's own fields have the types of `makeClip`, all others are plain data. */
export function sanitizeClip(stored: unknown): Clip | null {
  if (!isRecord(stored)) return null;
  const clip = _coerce(makeClip(null, 0, 1), { ...stored, children: null });
  clip.id ||= uid();
  clip.mediaId = asText(stored.mediaId) || null;
  if (!asText(stored.type)) clip.type = clip.mediaId ? 'video' : 'text';
  clip.start = Math.max(0, clip.start);
  clip.duration = Math.max(SHORTEST, clip.duration);
  clip.speed = clamp(clip.speed || 1, SPEED_MIN, SPEED_MAX);
  clip.kf = sanitizeKeys(clip.kf);
  clip.follow = asText(clip.follow) || null;
  if (!isRecord(clip.text)) clip.text = null;
  if (clip.type === 'pwidget') Object.assign(clip, { pw: _coerce({ params: {} }, clip.pw) });
  if (!isRecord(clip.stab)) clip.stab = null;
  if (!isRecord(clip.grade.curves)) clip.grade.curves = null;
  if ('name' in clip) clip.name = asText(clip.name).slice(0, CLIP_NAME_LENGTH);
  if (!clip.name) delete clip.name;
  if ('_hides' in clip) keepPlaces(clip, sanitizePlaces(clip._hides));
  if (Array.isArray(stored.children)) clip.children = each(stored.children, sanitizeClip);
  return clip;
}

function sanitizeTrack(stored: unknown): TimelineTrack | null {
  if (!isRecord(stored)) return null;
  const track = _coerce(makeTrack('video', ''), { ...stored, clips: [] });
  track.id ||= uid();
  if (!['text', 'video', 'audio'].includes(track.type)) track.type = 'video';
  track.clips = each(stored.clips, sanitizeClip);
  sortTrack(track);
  return track;
}

export function sanitizeProject(stored: Record<string, unknown>): Project {
  const template: Project = { name: '', ratio: RATIOS[0], fps: DEFAULT_FPS, luts: [], tracks: [] };
  const project = _coerce(template, { ...stored, tracks: [] });
  if (project.fps < FPS_MIN || project.fps > FPS_MAX) project.fps = DEFAULT_FPS;
  project.luts = project.luts!.filter(isRecord);
  project.tracks = each(stored.tracks, sanitizeTrack);
  // Commands would find the first of two. Inside compound clips both halves of one that was cut may have the same.
  const ids = new Set<string>();
  for (const clip of clipsOf(project.tracks)) {
    if (ids.has(clip.id)) clip.id = uid();
    ids.add(clip.id);
  }
  return project;
}
