// Draws the frames of the film, one after the other, each from exactly the source pictures that belong to it.
import { I18N } from '../../i18n/i18n';
import { Preview } from '../../preview/preview';
import type { Ctx } from '../../preview/types';
import { timeOf, type FilmPlan } from '../film-plan';
import { _frameUsesBgRemove, _prepareFrame, getFrame } from './frames';
import type { StageTimes } from '../report';
import { _clearSnapshots, _snapshot } from './snapshots';
import { _straznik } from './stage-limit';

type DrawFrame = (g: Ctx, frame: number) => Promise<void>;

/** Runs the work and adds what it took to one of the stages. */
async function timed(times: StageTimes, stage: keyof StageTimes, work: () => unknown): Promise<void> {
  const began = performance.now();
  await work();
  times[stage] += performance.now() - began;
}

const drawAt = (g: Ctx, time: number): void => Preview.renderFrame(time, { getFrame }, g);

/**
 * The players go on to the next frame while this one is drawn from copies of their pictures. They are sent to frame
 * `first` at once.
 */
export function fastDrawer(plan: FilmPlan, times: StageTimes, first: number): DrawFrame {
  let players: Promise<void>;
  const sendPlayers = (frame: number): void => {
    players = frame < plan.frames ? _prepareFrame(timeOf(plan, frame), false, true) : Promise.resolve();
    // Its failure is met when the frame's turn comes.
    players.catch(() => {});
  };
  sendPlayers(first);
  return async (g, frame) => {
    const time = timeOf(plan, frame);
    let isCopied = false;
    await timed(times, 'przygotowanie', async () => {
      await _straznik(players, I18N.t('export.stageSeek'));
      // Not before: a decoded frame ends with the next request.
      await _straznik(_prepareFrame(time, true, false), I18N.t('export.stageDecode'));
      isCopied = await _straznik(copyPictures(time), I18N.t('export.stageSnapshot'));
      if (isCopied) sendPlayers(frame + 1);
    });
    await timed(times, 'render', () => drawAt(g, time));
    if (!isCopied) sendPlayers(frame + 1);
  };
}

/** People are cut out of the player's own picture. */
async function copyPictures(time: number): Promise<boolean> {
  if (!_frameUsesBgRemove(time)) return _snapshot(time);
  _clearSnapshots();
  return false;
}

export const normalDrawer =
  (plan: FilmPlan, times: StageTimes): DrawFrame =>
  async (g, frame) => {
    const time = timeOf(plan, frame);
    await timed(times, 'przygotowanie', () => _straznik(_prepareFrame(time), I18N.t('export.stageSeek')));
    await timed(times, 'render', () => drawAt(g, time));
  };
