// Starts an empty project.
import { I18N } from '../i18n/i18n';
import { loadDefaults } from './defaults';
import { emit } from './events';
import { state } from './state';
import { defaultTrackName, makeTrack } from './tracks/tracks';
import type { TrackType } from './types';
import { markSaved } from './unsaved';

/** Top row first; the second video track lies over the first. */
const FIRST_TRACKS: [TrackType, number][] = [
  ['text', 1],
  ['video', 2],
  ['video', 1],
  ['audio', 1],
  ['audio', 2],
];

/** The open project is gone, with its history: ask about unsaved changes before. */
export function newProject(): void {
  state.project = {
    name: I18N.t('topbar.untitledProject'),
    ...loadDefaults(),
    luts: [],
    tracks: FIRST_TRACKS.map(([type, n]) => makeTrack(type, defaultTrackName(type, n))),
  };
  state.media = [];
  state.selection = [];
  state.playhead = 0;
  state.projectPath = null;
  state._undo = [];
  state._redo = [];
  // What the user is doing belongs to the old project.
  state._gesture = null;
  markSaved();
  emit('project');
  emit('change');
}
