// The widget clips of plugins in the open project, those inside compound clips included.
import { S } from '../../model/s';
import type { Clip } from '../../model/types';

export const wszystkie = (): Clip[] => [...S.everyClip()].filter(({ type }) => type === 'pwidget');

export const instancesOf = (pluginId: string): Clip[] =>
  wszystkie().filter(({ pw }) => pw?.plugin === pluginId);
