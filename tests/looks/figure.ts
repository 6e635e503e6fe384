// A person before a screen, drawn to stand in for a film: skin, fine hair, the screen's light on the edges, and noise.
import { rnd } from '../../editor/preview/effects/random';

/**
 * From light to dark: the three stops of the face's gradient. The middle one is also the neck.
 */
const SKIN = ['#f0c4a4', '#d99e7c', '#a86a4c'];
const HAIR = ['#2a1a14', '#5a3a26', '#8a5c38'];
const SHIRT = '#3b5c8c';

type Ctx = CanvasRenderingContext2D;

function shape(g: Ctx, colour: string | CanvasGradient, draw: (path: Path2D) => void): void {
  const path = new Path2D();
  draw(path);
  g.fillStyle = colour;
  // oxlint-disable-next-line unicorn/no-array-fill-with-reference-type -- it takes the surface for an array
  g.fill(path);
}

/**
 * Draws the strands numbered `from` up to but not including `to`, each rooted on an ellipse around
 * the head. Canvas y grows downwards, so angles between π and 2π lie on the upper half.
 */
function hair(g: Ctx, from: number, to: number): void {
  g.lineCap = 'round';
  for (let i = from; i < to; i++) {
    const angle = Math.PI * (1.02 + 0.96 * rnd(i, 1));
    const [x, y] = [960 + 150 * Math.cos(angle), 420 + 190 * Math.sin(angle)];
    // The cube keeps most strands short: a random 0.5 gives 60 + 150 * 0.125, about 79 pixels,
    // while 1 would give 210.
    const reach = 60 + 150 * rnd(i, 2) ** 3;
    const bend = (rnd(i, 3) - 0.5) * 160;
    g.strokeStyle = HAIR[i % HAIR.length]!;
    g.lineWidth = 1 + 4 * rnd(i, 4);
    g.beginPath();
    g.moveTo(x, y);
    g.quadraticCurveTo(
      x + reach * Math.cos(angle) + bend / 2,
      y + reach * Math.sin(angle),
      x + reach * Math.cos(angle) + bend,
      y + reach * (0.8 + Math.sin(angle)),
    );
    g.stroke();
  }
}

/**
 * Painted from back to front, as later shapes cover earlier ones: the mass of hair must come
 * before the face, and the loose strands last.
 */
function person(g: Ctx): void {
  shape(g, SHIRT, (path) => {
    path.moveTo(480, 1080);
    path.bezierCurveTo(500, 800, 700, 760, 860, 720);
    path.lineTo(1060, 720);
    path.bezierCurveTo(1220, 760, 1420, 800, 1440, 1080);
  });
  shape(g, SKIN[1], (path) => path.roundRect(880, 560, 160, 220, 60));
  shape(g, HAIR[0], (path) => path.ellipse(960, 400, 185, 220, 0, 0, 2 * Math.PI));
  const face = g.createRadialGradient(910, 400, 20, 960, 450, 240);
  // Stops at 0, 0.5 and 1. A fourth colour would land at 1.5, which `addColorStop` refuses with an
  // error.
  SKIN.forEach((colour, i) => face.addColorStop(i / 2, colour));
  shape(g, face, (path) => path.ellipse(960, 450, 150, 195, 0, 0, 2 * Math.PI));
  for (const x of [905, 1015]) {
    shape(g, '#fff', (path) => path.ellipse(x, 430, 24, 13, 0, 0, 2 * Math.PI));
    shape(g, '#3a2a1c', (path) => path.arc(x, 430, 11, 0, 2 * Math.PI));
  }
  shape(g, '#b2584e', (path) => path.ellipse(960, 550, 46, 14, 0, 0, 2 * Math.PI));
  hair(g, 0, 420);
}

const W = 1920;
const H = 1080;

const surface = (width = W, height = H): Ctx =>
  Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;

/** The screen's light falls on the edges from behind. */
function spill(g: Ctx, screen: string): void {
  const around = surface();
  around.fillStyle = screen;
  around.fillRect(0, 0, W, H);
  // Cuts the figure out of the sheet of screen colour, which leaves the colour only around it.
  around.globalCompositeOperation = 'destination-out';
  around.drawImage(g.canvas, 0, 0);
  // The blur carries that colour inwards over the outline, and `source-atop` keeps it to pixels
  // the figure already has. Mode, alpha and filter stay set on `g`, so the person must be finished
  // before this.
  g.globalCompositeOperation = 'source-atop';
  g.globalAlpha = 0.6;
  g.filter = 'blur(7px)';
  g.drawImage(around.canvas, 0, 0);
}

/** Films have a quarter of the colours that they have of the light, and noise. */
function asFilm(g: Ctx): void {
  // Half the width and half the height make a quarter of the pixels. Drawn back with the mode
  // `color`, they replace hue and saturation, while the brightness stays sharp.
  const colours = surface(W / 2, H / 2);
  colours.imageSmoothingQuality = 'high';
  colours.drawImage(g.canvas, 0, 0, W / 2, H / 2);
  g.globalCompositeOperation = 'color';
  g.drawImage(colours.canvas, 0, 0, W, H);
  const image = g.getImageData(0, 0, W, H);
  // Shifts red, green and blue separately and leaves alpha alone. The array rounds and clamps to
  // 0..255 by itself.
  for (let i = 0; i < image.data.length; i++) if (i % 4 < 3) image.data[i] += 10 * (rnd(i, 5) - 0.5);
  g.putImageData(image, 0, 0);
}

/** A picture of 1920 × 1080 pixels. */
export function figure(screen: string): HTMLCanvasElement {
  const g = surface();
  g.fillStyle = g.createRadialGradient(700, 300, 100, 960, 540, 1200);
  // Reading `fillStyle` gives back the same gradient object, so stops can still be added to it.
  g.fillStyle.addColorStop(0, screen);
  g.fillStyle.addColorStop(1, `color-mix(in srgb, ${screen}, black 30%)`);
  g.fillRect(0, 0, W, H);
  // The person gets a surface of their own because `spill` needs transparency around them. Film
  // noise comes last, so that it lies on person and screen alike.
  const front = surface();
  person(front);
  spill(front, screen);
  g.drawImage(front.canvas, 0, 0);
  asFilm(g);
  return g.canvas;
}
