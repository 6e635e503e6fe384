// Draws the frames of the film, one after the other, each from exactly the source pictures that belong to it.
import { I18N } from '../../i18n/i18n';
import { Preview } from '../../preview/preview';
import type { Ctx, FrameProvider } from '../../preview/types';
import { timeOf, type FilmPlan } from '../film-plan';
import type { StageTimes } from '../report';
import { state } from '../state';
import { drawCutOut } from './cut-outs';
import { _frameUsesBgRemove, _prepareFrame, getFrame } from './frames';
import type { DrawnFrame } from './send-frames';
import { _clearSnapshots, _snapshot } from './snapshots';
import { _straznik } from './stage-limit';

type DrawFrame = (g: Ctx, frame: number) => Promise<DrawnFrame>;

/** Runs the work and adds what it took to one of the stages. */
async function timed<Result>(
  times: StageTimes,
  stage: keyof StageTimes,
  work: () => Result,
): Promise<Awaited<Result>> {
  const began = performance.now();
  const result = await work();
  times[stage] += performance.now() - began;
  return result;
}

/** Draws frame after frame of one film. */
export function painter(films: FrameProvider = { getFrame }): (g: Ctx, time: number) => Promise<DrawnFrame> {
  /** What lay over the films in the frame before; null when that can't be told. */
  let look: string | null = null;
  const paint = async (g: Ctx, time: number): Promise<DrawnFrame> => {
    const before = look;
    const over = Preview.renderOverFilm(time, films, g, before);
    if (over) {
      ({ look } = over);
      return { films: over.films, surface: look !== null && look === before ? null : g.canvas };
    }
    look = null;
    await Promise.all([...state._seq.values()].map(({ source }) => source.copy()));
    Preview.renderFrame(time, films, g);
    return { films: [], surface: g.canvas };
  };
  return (g, time) => drawCutOut(() => paint(g, time));
}

/**
 * The players go on to the next frame while this one is drawn from copies of their pictures. They are sent to frame
 * `first` at once.
 */
export function fastDrawer(plan: FilmPlan, times: StageTimes, first: number): DrawFrame {
  const paint = painter();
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
    const drawn = await timed(times, 'render', () => paint(g, time));
    if (!isCopied) sendPlayers(frame + 1);
    return drawn;
  };
}

/** People are cut out of the player's own picture. */
async function copyPictures(time: number): Promise<boolean> {
  if (!_frameUsesBgRemove(time)) return _snapshot(time);
  _clearSnapshots();
  return false;
}

export function normalDrawer(plan: FilmPlan, times: StageTimes): DrawFrame {
  const paint = painter();
  return async (g, frame) => {
    const time = timeOf(plan, frame);
    await timed(times, 'przygotowanie', () => _straznik(_prepareFrame(time), I18N.t('export.stageSeek')));
    return timed(times, 'render', () => paint(g, time));
  };
}
