// The items of a list parameter.
import type { ListItem } from '../../../../common/bridge';
import { _domyslnePola } from '../../../../common/plugins/defaults';
import { isRecord, own } from '../../../../common/records';
import { deepClone } from '../../../base/values/deep-clone';
import { type Param, read, type Subject } from '../subject';

/** As they are stored, with what a newer version of the plugin may know of them. */
export function itemsOf(subject: Subject, p: Param<'list'>): ListItem[] {
  const stored = own(subject.clip.pw?.params, p.key);
  return Array.isArray(stored) && stored.every(isRecord) ? stored : (read(subject, p) as ListItem[]);
}

/** Its moments aren't set yet. */
export const newItem = ({ fields }: Param<'list'>): ListItem =>
  Object.fromEntries(
    fields.map((field) => [field.key, field.type === 'moment' ? null : deepClone(_domyslnePola(field))]),
  );
