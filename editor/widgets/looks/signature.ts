// Tells whether two widgets look the same.
import { _coerce, isRecord } from '../../model/coerce';
import { TextClips } from '../../text/text-clips';
import { defaults } from '../core/kinds';
import { configOnly, makeTextData } from '../core/record';
import type { CustomLook, WidgetText } from '../core/types';

/** With the fields of all records in one order. */
function sorted(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(sorted);
  if (!isRecord(value)) return value;
  const fields = Object.keys(value).toSorted();
  return Object.fromEntries(fields.map((field) => [field, sorted(value[field])]));
}

/** Equal for looks that are drawn alike, whatever their records leave out. */
export function lookSig(t: WidgetText): string {
  const look = _coerce(configOnly(defaults(t.widget.kind)), configOnly(t.widget));
  return `${TextClips._styleJSON(t)}|${JSON.stringify(sorted(look))}`;
}

/** Of a new widget, in its own look or in one of the user's. */
export const sigOfNew = (kind: string, look?: CustomLook): string => lookSig(makeTextData(kind, look));
