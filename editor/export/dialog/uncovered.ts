// Asks before a film is made in which something can be seen that its maker has hidden.
import { zx } from '../../base/bridge';
import { closeDialog } from '../../base/window/dialogs/dialogs';
import { fmtTime } from '../../base/values/time-texts';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { Censored } from '../../preview/censored/censored';
import { Timeline } from '../../timeline/timeline';
import type { FilmPlan } from '../film-plan';
import { state } from '../state';

const TIMES_SHOWN = 5;

/** False when there is to be no export: the user looks at the place instead, or has cancelled. */
export async function acceptsUncovered({ t0, t1 }: FilmPlan): Promise<boolean> {
  const places = await Censored.findUncovered(t0, t1, () => state._cancel);
  if (state._cancel) return false;
  const [first] = places;
  if (!first) return true;
  const n = places.length;
  const lines = places.slice(0, TIMES_SHOWN).map(({ time }) => ` • ${fmtTime(time)}`);
  if (n > TIMES_SHOWN) lines.push(' • …');
  const question = I18N.t(n === 1 ? 'export.uncoveredOne' : 'export.uncovered', { n });
  const [anyway, show] = [I18N.t('export.uncoveredAnyway'), I18N.t('export.uncoveredShow')];
  if (await zx.confirmLoss(`${question}\n${lines.join('\n')}`, anyway, show)) return true;
  closeDialog('exportModal');
  Playback.seek(first.time);
  Timeline.scrollToPlayhead();
  S.select([first.clip.id]);
  return false;
}
