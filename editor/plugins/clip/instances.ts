// The widget clips of plugins, those inside compound clips and in the film set aside included.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';

/** The plugin widgets of all open projects. */
export const wszystkie = (): Clip[] =>
  S.openProjects()
    .flatMap((project) => [...S.everyClip(project)])
    .filter(({ type }) => type === 'pwidget');

export const instancesOf = (pluginId: string): Clip[] =>
  wszystkie().filter(({ pw }) => pw?.plugin === pluginId);
