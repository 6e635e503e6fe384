// The widget clips of plugins in the open project, those inside compound clips included, also while a widget is made in
// its place.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';

export const wszystkie = (): Clip[] =>
  S.openProjects()
    .flatMap((project) => [...S.everyClip(project)])
    .filter(({ type }) => type === 'pwidget');

export const instancesOf = (pluginId: string): Clip[] =>
  wszystkie().filter(({ pw }) => pw?.plugin === pluginId);
