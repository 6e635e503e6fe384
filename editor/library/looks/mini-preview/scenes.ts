// The two sample pictures on which effects and transitions show themselves: a warm day and a cool night.

/** Pixels of a sample, and of every frame of a badge before it is made small. */
export const PW = 320;
export const PH = 180;

interface Scene {
  sky: readonly (readonly [at: number, color: string])[];
  light: string;
  /** Share of the width. */
  lightX: number;
  hills: string;
  specks: string;
  lines: string;
}

const DAY: Scene = {
  sky: [
    [0, '#2b6fb8'],
    [0.55, '#f2a65a'],
    [1, '#c94f2e'],
  ],
  light: '#fff3c4',
  lightX: 0.74,
  hills: '#3d2b1f',
  specks: '#7fd8c6',
  lines: 'rgb(255 255 255 / 0.35)',
};

const NIGHT: Scene = {
  sky: [
    [0, '#12123a'],
    [0.6, '#5a2a8a'],
    [1, '#0b6f7a'],
  ],
  light: '#e8f4ff',
  lightX: 0.26,
  hills: '#131a2e',
  specks: '#ff7db0',
  lines: 'rgb(255 255 255 / 0.22)',
};

/** Small squares, on which sharpening, grain and large pixels show. */
const SPECKS = 26;
const LINES = 7;

function _scene({ sky, light, lightX, hills, specks, lines }: Scene): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width: PW, height: PH });
  const g = canvas.getContext('2d')!;
  const gradient = g.createLinearGradient(0, 0, 0, PH);
  for (const [at, color] of sky) gradient.addColorStop(at, color);
  g.fillStyle = gradient;
  g.fillRect(0, 0, PW, PH);

  g.fillStyle = light;
  g.beginPath();
  g.arc(lightX * PW, 0.3 * PH, 0.11 * PH, 0, 2 * Math.PI);
  g.fill();

  g.fillStyle = hills;
  g.beginPath();
  g.moveTo(0, PH);
  g.bezierCurveTo(0.2 * PW, 0.58 * PH, 0.42 * PW, 0.82 * PH, 0.62 * PW, 0.66 * PH);
  g.bezierCurveTo(0.8 * PW, 0.54 * PH, 0.9 * PW, 0.74 * PH, PW, 0.6 * PH);
  g.lineTo(PW, PH);
  g.fill();

  g.fillStyle = specks;
  const rows = Math.round(0.24 * PH);
  for (let i = 0; i < SPECKS; i++) g.fillRect((53 * i) % PW, 0.72 * PH + ((37 * i) % rows), 3, 3);

  g.fillStyle = lines;
  for (let i = 1; i <= LINES; i++) g.fillRect(0, (PH * i) / (LINES + 1), PW, 1);
  return canvas;
}

let _sa: HTMLCanvasElement | undefined;
let _sb: HTMLCanvasElement | undefined;

export const sampleA = (): HTMLCanvasElement => (_sa ??= _scene(DAY));
export const sampleB = (): HTMLCanvasElement => (_sb ??= _scene(NIGHT));
