// Turns the open project into the text of its file, and such a text back into the open project.
import { runAll } from '../../../desktop/page/run-all';
import { clamp } from '../../base/values/numbers';
import { showsError } from '../../base/window/toast';
import { I18N } from '../../i18n/i18n';
import { ColorGrade } from '../../image/grading/color-grade';
import { tellReplaced } from '../../jobs/changed-files';
import { isRecord } from '../../model/coerce';
import { projectName } from '../../model/project-paths';
import { S } from '../../model/s';
import { toJson } from '../../model/texts';
import type { Project } from '../../model/types';
import { Playback } from '../../playback/playback';
import { Censored } from '../../preview/censored/censored';
import { ZOOM_MAX, ZOOM_MIN } from '../../timeline/state';
import { Timeline } from '../../timeline/timeline';
import { Widgets } from '../../widgets/widgets';
import { askForServers } from './foreign-servers';
import { entryOf, readEntries, restoreMedia } from './project-media';

const VERSION = 1;

/** In lines, unless the text is only for the program: that takes a fifth of the time. */
function serialize(inLines = true): string {
  ColorGrade.pruneLuts();
  const project = S.film();
  const rest = {
    media: S.media.map(entryOf),
    playhead: S._aside[0]?.playhead ?? Playback.editTime(),
    timelineZoom: Timeline.pxPerSec,
    timelineScroll: Timeline.els.scroll.scrollLeft,
  };
  if (!inLines) return toJson({ version: VERSION, ...rest }, project);
  return JSON.stringify({ version: VERSION, project, ...rest }, null, 1);
}

function readProject(stored: unknown): Project {
  if (!isRecord(stored) || !Array.isArray(stored.tracks)) throw new Error(I18N.t('state.brokenProject'));
  return S.sanitizeProject(stored);
}

/** Brackets within brackets, far more than any project has. */
const MAX_DEPTH = 500;

/** Nonsense that is nested too deep would take all the memory, or could be neither saved nor undone. */
function refuseDepth(text: string): void {
  let depth = 0;
  let isQuoted = false;
  for (let i = 0; i < text.length; i++) {
    const mark = text[i];
    if (mark === '\\') i++;
    else if (mark === '"') isQuoted = !isQuoted;
    else if (isQuoted) continue;
    else if (mark === '[' || mark === '{') depth++;
    else if (mark === ']' || mark === '}') depth--;
    if (depth > MAX_DEPTH) throw new Error(I18N.t('state.brokenProject'));
  }
}

async function _loadImpl(text: string, path: string | null): Promise<boolean> {
  refuseDepth(text);
  const parsed: unknown = JSON.parse(text);
  const file = isRecord(parsed) ? parsed : {};
  const project = readProject(file.project);
  if (path) project.name = projectName(path) || project.name;
  const entries = readEntries(file.media);
  await askForServers(project, entries, path);
  // Up to here nothing of the open project has changed.

  S.project = project;
  // The old project's file: nothing may save the new one over it.
  S.projectPath = null;
  S.knowAllTracks();
  S.reorderTracks();
  S.ensureBaseTracks();
  S.retranslateTrackNames();
  S.noOverlap();
  S.selection = [];
  S.playhead = Math.max(0, S._coerce(0, file.playhead));
  S._undo = [];
  S._redo = [];
  S._gesture = null;
  S.media = [];
  const zoom = S._coerce(0, file.timelineZoom);
  if (zoom > 0) Timeline.pxPerSec = clamp(zoom, ZOOM_MIN, ZOOM_MAX);
  // From here on the new project must come whole, whatever a view makes of it.
  runAll('load', [() => S.emit('project')]);

  await restoreMedia(entries, path);
  runAll('load', [
    Censored.noteOlder,
    Widgets.noteOlderReadings,
    // Missing files have been told.
    () => showsError() || tellReplaced(),
    () => S.emit('change'),
    () => S.emit('selection'),
    // Only then does the timeline have the film's width.
    Timeline.render,
    () => (Timeline.els.scroll.scrollLeft = Math.max(0, S._coerce(0, file.timelineScroll))),
  ]);
  S.markSaved();
  return S._coerce(0, file.version) > VERSION;
}

/**
 * Replaces the open project, which stays as it is when the text is refused. The caller sets `projectPath` afterwards;
 * without a path the project keeps its stored name. True when a later version of the program has written the text.
 */
async function load(text: string, path: string | null): Promise<boolean> {
  S._loading = true;
  try {
    return await _loadImpl(text, path);
  } finally {
    S._loading = false;
  }
}

export const ProjectFile = { serialize, load };
