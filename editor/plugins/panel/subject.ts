// The widget clip that the panel shows, and the settings that its plugin declares.
import type { WidgetParam } from '../../../common/bridge';
import { isRecord } from '../../../common/records';
import type { Clip } from '../../model/types';
import { _local } from '../../widgets/core/times';
import { valueOf } from '../engine/values';
import { Plugins, type Resolved } from '../plugins';

export interface Subject extends Resolved {
  clip: Clip;
}

export type Param<Type extends WidgetParam['type']> = Extract<WidgetParam, { type: Type }>;

/** Adds the editor of a parameter to a section. */
export type Editor<Type extends WidgetParam['type']> = (
  section: HTMLElement,
  subject: Subject,
  p: Param<Type>,
  label: string,
) => void;

export const read = ({ clip }: Subject, p: WidgetParam): unknown => valueOf(p, clip.pw);

/** The caller holds the edit. */
export function write({ pw }: Clip, key: string, value: unknown): void {
  if (!isRecord(pw!.params)) pw!.params = {};
  pw!.params[key] = value;
}

/** The field's value for the kit's controls, and how they change it. */
export const access = <Value>(subject: Subject, p: WidgetParam) =>
  [() => read(subject, p) as Value, (value: Value) => write(subject.clip, p.key, value)] as const;

export const labelOf = ({ plugin }: Subject, { label, key }: Pick<WidgetParam, 'label' | 'key'>): string =>
  Plugins.t(plugin, label, key);

/** Seconds from the clip's start to the playhead. */
export const _lokalnie = (clip: Clip): number => Math.round(_local(clip) * 100) / 100;
