// The list of recent projects, kept over program starts.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { S } from '../../model/s';
import { Preview } from '../../preview/preview';
import { state } from '../state';

const RECENTS_KEY = 'zx-recents';
/** Of a project's picture, in pixels. */
const THUMB_WIDTH = 172;
const THUMB_MIN_HEIGHT = 40;
const THUMB_QUALITY = 0.72;

export interface RecentProject {
  /** Tells the entries apart. */
  path: string;
  name: string;
  /** When it was last opened or saved, in ms since 1970. */
  time: number;
  /** Stays at the top and is never dropped. */
  pinned: boolean;
  /** The preview as a data address; "" for none. */
  thumb: string;
}

const EMPTY: RecentProject = { path: '', name: '', time: 0, pinned: false, thumb: '' };
const isEntry = (value: Partial<RecentProject> | null): boolean =>
  typeof value?.path === 'string' && typeof value.name === 'string';

/** Newest first. */
export function recents(): RecentProject[] {
  const list = storedJson(RECENTS_KEY);
  return Array.isArray(list) ? list.filter(isEntry).map((entry) => S._coerce(EMPTY, entry)) : [];
}

export function _saveRecents(list: RecentProject[]): void {
  const store = (entries: RecentProject[]) => settings.setItem(RECENTS_KEY, JSON.stringify(entries));
  try {
    store(list);
  } catch {
    // It is the pictures that take the room.
    try {
      store(list.map((entry) => ({ ...entry, thumb: '' })));
    } catch (error) {
      console.warn('recent projects:', error);
    }
  }
}

/** Puts a project first; it keeps its pin, and its picture unless there is a new one. */
export function pushRecent(path: string, name: string, thumb = ''): void {
  const before = recents();
  const known = before.find((entry) => entry.path === path);
  const list = [
    { path, name, time: Date.now(), pinned: known?.pinned ?? false, thumb: thumb || known?.thumb || '' },
    ...before.filter((entry) => entry.path !== path),
  ];
  let room = state.RECENTS_MAX - list.filter((entry) => entry.pinned).length;
  _saveRecents(list.filter((entry) => entry.pinned || room-- > 0));
}

/** The preview as it stands, small; "" when there is nothing to see. */
export function _captureThumb(): string {
  const { canvas } = Preview;
  if (!canvas?.width || S.project.tracks.every((track) => track.clips.length === 0)) return '';
  try {
    const small = document.createElement('canvas');
    small.width = THUMB_WIDTH;
    small.height = Math.max(THUMB_MIN_HEIGHT, Math.round((THUMB_WIDTH * canvas.height) / canvas.width));
    const g = small.getContext('2d')!;
    g.imageSmoothingQuality = 'high';
    g.drawImage(canvas, 0, 0, small.width, small.height);
    return small.toDataURL('image/jpeg', THUMB_QUALITY);
  } catch (error) {
    console.warn('project picture:', error);
    return '';
  }
}
