// Takes over what an earlier version remembered: the user's changes to the default look of each kind.
import { settings } from '../../base/settings/settings';
import { storedJson } from '../../base/settings/stored-json';
import { isRecord } from '../../model/coerce';
import { available } from '../core/kinds';
import { makeTextData } from '../core/record';
import { lookSig, sigOfNew } from './signature';
import { customLooks, newLook, saveLooks } from './store';

const OLD_KEY = 'zx-text-styles';
const DONE_KEY = 'zx-widget-custom-migrated';
const PREFIX = 'widget.';

/** Once. */
export function migrateRemembered(): void {
  // Without this mark, looks that the user has removed since would return at the next start.
  if (settings.getItem(DONE_KEY)) return;
  const old = storedJson(OLD_KEY);
  const list = customLooks();
  for (const [id, changes] of Object.entries(isRecord(old) ? old : {})) {
    const kind = id.slice(PREFIX.length);
    if (!id.startsWith(PREFIX) || !available(kind) || !isRecord(changes)) continue;
    const { widget, ...style } = changes;
    const t = makeTextData(kind);
    // The kind comes last, so one stored among the old settings can't replace the one from the
    // key.
    Object.assign(t.widget, isRecord(widget) ? widget : {}, { kind });
    Object.assign(t, style);
    // Changes that add up to the look of a new widget aren't worth an entry. The others go to the
    // end of the list, behind newer looks, and are the first to be cut when it is full.
    if (lookSig(t) !== sigOfNew(kind)) list.push(newLook(t));
  }
  saveLooks(list);
  settings.setItem(DONE_KEY, '1');
}
