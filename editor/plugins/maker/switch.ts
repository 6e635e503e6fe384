// Puts projects in each other's place while a widget is made.
import { runAll } from '../../../desktop/page/run-all';
import { takeTyped } from '../../base/window/elements';
import { redraw } from '../../base/redraw';
import { Canvas } from '../../canvas/canvas';
import { S } from '../../model/s';
import type { Clip, Project, TimelineTrack } from '../../model/types';
import { Playback } from '../../playback/playback';
import { Timeline } from '../../timeline/timeline';

/** Ends whatever the user is doing in the open project. */
function letGo(): void {
  takeTyped();
  if (Playback.playing) Playback.pause();
  Canvas.exitModes();
  S.endGesture();
}

/** Whatever a view makes of it, the caller must know which project is open. */
function show(): void {
  runAll('widget editor', [() => S.emit('project'), () => S.emit('selection')]);
  redraw('maker');
}

/** A project like the open one, with these tracks above a track for films and one for sounds. */
export function openInstead(name: string, tracks: TimelineTrack[]): void {
  letGo();
  const film = S.makeTrack('video', S.defaultTrackName('video', 1));
  const instead: Project = { ...S.project, name, tracks: [...tracks, film, S.makeTrack('audio', 'SFX')] };
  S.setAside(instead);
  show();
}

/** Only the widget editor can show it. */
const isOfWidget = ({ type, pw, children }: Clip): boolean =>
  type === 'logic' || pw?.plugin === '__test__' || (children ?? []).some(isOfWidget);

/** The project that was open before comes back, and what only this one could show can't be pasted there. */
export function openBefore(): void {
  // Whatever goes wrong, the film must come back.
  runAll('widget editor', [letGo]);
  S.bringBack();
  Timeline._clipboard = Timeline._clipboard.filter(({ clip }) => !isOfWidget(clip));
  show();
}
