// Gives every frame of the film the cut-outs of exactly its own pictures.
import { unless } from '../../base/in-time';
import { BgRemove } from '../../image/cut-out/bg-remove';
import { S } from '../../model/s';
import { Playback } from '../../playback/playback';
import { cutsOutPeople } from '../../preview/clip/opaque';
import { stages } from '../../preview/kinds';
import { isCancelled } from '../cancel';
import { isStopped } from './players';
import { state } from '../state';

/** For what fails, and for clips composed of others, which change when these are cut out. */
const MOST_TRIES = 2;

/** Loading the model may take longer than a single frame is allowed to. */
export async function loadCutOuts(): Promise<void> {
  const clips = S.project.tracks.flatMap(({ clips }) => clips);
  const needsModel = clips.some((clip) => [clip, ...Playback.partsOf(clip)].some(cutsOutPeople));
  if (needsModel) await unless(isCancelled, BgRemove._load());
}

/** Draws a frame, and again with the cut-outs that it lacked. Frames that must do without are counted. */
export async function drawCutOut<Drawn>(draw: () => Promise<Drawn>): Promise<Drawn> {
  const { uncut } = BgRemove;
  // The export has ended meanwhile.
  if (!uncut) return draw();
  uncut.clear();
  let drawn = await draw();
  for (let i = 0; i < MOST_TRIES && uncut.size > 0 && !isStopped(); i++) {
    const made: unknown[] = [];
    for (const { clip, picture, sw, sh, time } of uncut.values())
      made.push(await stages.people.prepare?.(clip, picture, sw, sh, time).catch(() => null));
    if (!made.some(Boolean)) continue;
    uncut.clear();
    drawn = await draw();
  }
  if (uncut.size > 0) state._uncut++;
  return drawn;
}
