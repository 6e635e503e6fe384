// `g`, on which logic draws: it only notes down what is to be drawn.
import { isRecord } from '../../../../common/records';
import { MAX_POLECEN } from '../limits';

/** A name and its arguments. */
type Command = [name: string, ...args: unknown[]];

/**
 * JSON has no NaN or Infinity and would write them as null, so both become 0 here, as does a
 * missing argument.
 */
const number = (value: unknown): number => (Number.isFinite(Number(value)) ? Number(value) : 0);
/**
 * A missing argument gives 1, which changes nothing when multiplied, but null still gives 0.
 */
const factor = (value: unknown): number => (Number.isFinite(Number(value)) ? Number(value) : 1);
const text = (value: unknown): string => String(value ?? '');
const style = (value: unknown): object => (isRecord(value) ? value : {});
/**
 * Takes a flat list: a nested pair such as `[3, 4]` isn't a number and becomes a single 0.
 */
const points = (value: unknown): number[] => Array.from((value as number[]) ?? [], (n) => number(n));
const rule = (value: unknown): string => (value === 'evenodd' ? value : 'nonzero');

/** What the arguments of each command become. */
const COMMANDS: Record<string, ((value: unknown) => unknown)[]> = {
  save: [],
  restore: [],
  translate: [number, number],
  rotate: [number],
  scale: [factor, factor],
  alpha: [factor],
  rect: [number, number, number, number, style],
  circle: [number, number, number, style],
  ellipse: [number, number, number, number, style],
  line: [number, number, number, number, style],
  poly: [points, style],
  path: [text, style],
  text: [text, number, number, style],
  image: [text, number, number, number, number, style],
  clip: [text, rule],
};

export function recorder() {
  const commands: Command[] = [];
  const noteDown =
    (name: string) =>
    (...args: unknown[]): void => {
      // `save` and `restore` count towards the limit too.
      if (commands.length >= MAX_POLECEN) throw new Error('za dużo poleceń rysowania w jednej klatce');
      // The table sets the length: extra arguments are dropped and missing ones get defaults, so
      // `circle(10, '20')` becomes `['circle', 10, 20, 0, {}]`.
      commands.push([name, ...COMMANDS[name].map((convert, i) => convert(args[i]))]);
    };
  const g = Object.fromEntries(Object.keys(COMMANDS).map((name) => [name, noteDown(name)]));
  // Taken out before it is replaced, or the new `scale` would call itself without end.
  const { scale } = g;
  // `scale(2)` notes down 2 and 2; without the default, `factor` would make the second 1.
  g.scale = (x: unknown, y: unknown = x) => scale(x, y);
  return { g, commands };
}
