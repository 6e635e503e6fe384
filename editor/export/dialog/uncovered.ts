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
import { showStage } from './progress';

const TIMES_SHOWN = 5;

/** Nothing without places. */
function told(question: string, places: { time: number }[]): string[] {
  if (places.length === 0) return [];
  const lines = places.slice(0, TIMES_SHOWN).map(({ time }) => ` • ${fmtTime(time)}`);
  if (places.length > TIMES_SHOWN) lines.push(' • …');
  return [[question, ...lines].join('\n')];
}

/** False when there is to be no export: the user looks at the place instead, or has cancelled. */
export async function acceptsUncovered({ t0, t1 }: FilmPlan): Promise<boolean> {
  // Many censors in a long film take a while.
  const isOver = (done: number): boolean => {
    showStage(`${I18N.t('modalExport.preparing')} ${Math.floor(100 * done)}%`);
    return state._cancel;
  };
  const places = await Censored.findUncovered(t0, t1, isOver);
  if (state._cancel) return false;
  const others = Censored.findOthers(t0, t1);
  const [first] = [...places, ...others].sort((a, b) => a.time - b.time);
  if (!first) return true;
  const n = places.length;
  const questions = [
    ...told(I18N.t(n === 1 ? 'export.uncoveredOne' : 'export.uncovered', { n }), places),
    ...told(I18N.t('export.otherPicture'), others),
  ];
  const [anyway, show] = [I18N.t('export.uncoveredAnyway'), I18N.t('export.uncoveredShow')];
  if (await zx.confirmLoss(questions.join('\n\n'), anyway, show)) {
    Censored.acceptOthers(others);
    return true;
  }
  closeDialog('exportModal');
  Playback.seek(first.time);
  Timeline.scrollToPlayhead();
  S.select([first.clip.id]);
  return false;
}
