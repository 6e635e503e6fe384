// Lets another project stand in the place of the user's film for a while, like a widget that is being made.
import { state } from './state';
import { knowAllTracks } from './tracks/track-order';
import type { Project } from './types';

/** The user's film, whatever stands in its place: saving and the library mean this one. */
export const film = (): Project => state._aside[0]?.project ?? state.project;

/** All that is open, the user's film among it. */
export const openProjects = (): Project[] => [state.project, ...state._aside.map(({ project }) => project)];

/** No edit may be open. The caller tells the views. */
export function setAside(instead: Project): void {
  const { project, _undo, _redo, selection, playhead } = state;
  state._aside.push({ project, _undo, _redo, selection, playhead });
  Object.assign(state, { project: instead, _undo: [], _redo: [], selection: [], playhead: 0 });
  knowAllTracks();
}

/** What was set aside last is open again, the very same records. */
export function bringBack(): void {
  Object.assign(state, state._aside.pop());
}
