// Films in which an object moves whose place is known in every frame.
import { execFileSync } from 'node:child_process';
import { toolPath } from '../../desktop/find-program';
import { FPS, HEIGHT, type Place, SIDE, WIDTH } from './followed-size';

export interface Scene {
  name: string;
  /** At a second of the film. */
  at(second: number): Place;
  /** Others of its kind, drawn before it. */
  others?(second: number): Place[];
  /** A pillar in front of it: its left and right edge. */
  pillar?: [left: number, right: number];
  /** Pixels by which the ground moves in a second. */
  pan?: number;
  /** Of ffmpeg. */
  filter?: string;
}

type Colour = readonly [r: number, g: number, b: number];

/** Without sudden changes, between 0 and 1. */
function cloud(x: number, y: number, seed: number): number {
  const corner = (a: number, b: number): number => {
    const value = Math.sin(a * 127.1 + b * 311.7 + seed * 74.7) * 43758.5453;
    return value - Math.floor(value);
  };
  const [a, b] = [Math.floor(x), Math.floor(y)];
  const [u, v] = [x - a, y - b].map((part) => part * part * (3 - 2 * part)) as [number, number];
  const top = corner(a, b) * (1 - u) + corner(a + 1, b) * u;
  const bottom = corner(a, b + 1) * (1 - u) + corner(a + 1, b + 1) * u;
  return top * (1 - v) + bottom * v;
}

/** Leaves and earth, more or less. */
function groundAt(x: number, y: number): Colour {
  const light =
    0.5 * cloud(x / 70, y / 70, 1) + 0.3 * cloud(x / 22, y / 22, 2) + 0.2 * cloud(x / 6, y / 6, 3);
  const warmth = cloud(x / 110, y / 110, 4);
  return [40 + 130 * light + 50 * warmth, 50 + 150 * light, 30 + 110 * light * (1 - 0.4 * warmth)];
}

/** A face with hair, eyes and a mouth; null outside it. `u` and `v` go from -1 to 1. */
function faceAt(u: number, v: number): Colour | null {
  if (u * u + v * v > 1) return null;
  const shade = 1 - 0.25 * (u + 1) * 0.5 - 0.1 * cloud(8 * u, 8 * v, 5);
  const isHair = v < -0.55 + 0.25 * u * u;
  const isEye = ((Math.abs(u) - 0.38) / 0.16) ** 2 + ((v + 0.15) / 0.1) ** 2 < 1;
  const isMouth = (u / 0.36) ** 2 + ((v - 0.5) / 0.1) ** 2 < 1;
  const [r, g, b] = isHair ? [70, 45, 30] : isEye ? [40, 50, 60] : isMouth ? [160, 60, 60] : [225, 175, 145];
  return [r * shade, g * shade, b * shade];
}

/** The ground is wider than the frame, so that it can move. */
const GROUND = 2 * WIDTH;
let ground: Uint8Array | undefined;

function makeGround(): Uint8Array {
  const pixels = new Uint8Array(GROUND * HEIGHT * 3);
  for (let i = 0; i < GROUND * HEIGHT; i++) pixels.set(groundAt(i % GROUND, Math.floor(i / GROUND)), 3 * i);
  return pixels;
}

function drawFace(frame: Uint8Array, { x, y, zoom = 1, turn = 0 }: Place): void {
  const [sin, cos] = [Math.sin((turn * Math.PI) / 180), Math.cos((turn * Math.PI) / 180)];
  const reach = Math.ceil(zoom * SIDE.h * 0.5 + 1);
  for (let row = Math.max(0, Math.round(y) - reach); row < Math.min(HEIGHT, y + reach); row++) {
    for (let column = Math.max(0, Math.round(x) - reach); column < Math.min(WIDTH, x + reach); column++) {
      const [dx, dy] = [column + 0.5 - x, row + 0.5 - y];
      const colour = faceAt(
        (dx * cos + dy * sin) / (zoom * SIDE.w * 0.5),
        (dy * cos - dx * sin) / (zoom * SIDE.h * 0.5),
      );
      if (colour) frame.set(colour, 3 * (row * WIDTH + column));
    }
  }
}

function drawFrame(frame: Uint8Array, { at, others, pillar, pan = 0 }: Scene, second: number): void {
  ground ??= makeGround();
  const left = Math.round(pan * second);
  for (let row = 0; row < HEIGHT; row++) {
    const from = 3 * (row * GROUND + left);
    frame.set(ground.subarray(from, from + 3 * WIDTH), 3 * row * WIDTH);
  }
  for (const other of others?.(second) ?? []) drawFace(frame, other);
  drawFace(frame, at(second));
  if (!pillar) return;
  for (let row = 0; row < HEIGHT; row++)
    for (let column = pillar[0]; column < pillar[1]; column++)
      frame.set([90 + 20 * cloud(column / 9, row / 30, 6), 85, 80], 3 * (row * WIDTH + column));
}

/** Answers the path. */
export function filmOf(scene: Scene, seconds: number, path: string): string {
  const size = WIDTH * HEIGHT * 3;
  const frames = new Uint8Array(size * seconds * FPS);
  for (let i = 0; i < seconds * FPS; i++)
    drawFrame(frames.subarray(i * size, (i + 1) * size), scene, i / FPS);
  const input = `-v error -y -f rawvideo -pix_fmt rgb24 -s ${WIDTH}x${HEIGHT} -r ${FPS} -i -`.split(' ');
  const output = '-c:v libx264 -preset veryfast -crf 24 -pix_fmt yuv420p'.split(' ');
  const args = [...input, '-vf', scene.filter ?? 'null', ...output, path];
  execFileSync(toolPath('ffmpeg')!, args, { input: frames, stdio: ['pipe', 'inherit', 'inherit'] });
  return path;
}
