// Finds the places of a film at which one scene ends and the next begins.
import type { SceneOptions } from '../../common/bridge';
import { stretchArgs } from '../ffmpeg/stretch-args';

/** How much of the picture must change, 0 to 100. */
const SCENY_PROG: Record<SceneOptions['czulosc'], number> = { low: 16, std: 10, high: 6 };
/** Seconds. */
const SHORTEST_SCENE = 0.5;

export function scenyArgs(o: {
  src: string;
  /** Of `otherTracksOff`. */
  tracks: string[];
  start: number;
  duration: number;
  czulosc: SceneOptions['czulosc'];
}): string[] {
  const threshold = Object.hasOwn(SCENY_PROG, o.czulosc) ? SCENY_PROG[o.czulosc] : SCENY_PROG.std;
  return [
    ...'-hide_banner -loglevel info'.split(' '),
    ...stretchArgs(o.start, o.duration),
    ...o.tracks,
    '-i',
    o.src,
    ...'-map 0:v:0 -an -sn -dn -vf'.split(' '),
    // In small pictures the same cuts are found many times faster.
    `scale=320:-2,scdet=threshold=${threshold}:sc_pass=0`,
    ...'-f null -'.split(' '),
  ];
}

/**
 * Seconds from the start of the stretch, read from ffmpeg's log. Of cuts that would leave a scene shorter than
 * `minScena` the first stays: a camera's flash is no scene.
 */
export function scenyZLogu(tekst: string, dlugosc: number, minScena: number): number[] {
  const shortest = minScena > 0 ? minScena : SHORTEST_SCENE;
  const end = dlugosc > 0 ? dlugosc : Infinity;
  const times = Array.from(tekst.matchAll(/lavfi\.scd\.time:\s*([\d.]+)/g), ([, time]) => Number(time))
    .filter(Number.isFinite)
    .sort((a, b) => a - b);
  const cuts: number[] = [];
  let last = 0;
  for (const time of times) {
    if (time - last < shortest || end - time < shortest) continue;
    cuts.push(Math.round(time * 1000) / 1000);
    last = time;
  }
  return cuts;
}
