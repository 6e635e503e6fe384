// For `npm run sounds`: the built-in sound effects as WAV files, and a sheet with the loudness, wave and spectrum of each.
import { SFX } from '../../editor/sound/sfx/sfx';
import { bufferToWav } from '../../editor/sound/wav';
import { loudness } from './loudness';

const COLUMNS = 5;
const GAP = 8;
const LABEL = 22;
const WIDTH = 380;
const WAVE = 60;
const SPECTRUM = 160;
const TILE = LABEL + WAVE + SPECTRUM + GAP;

/** Hz at the bottom and at the top. */
const [LOW, HIGH] = [30, 18_000];
/** Decibels that are drawn black. */
const SILENCE = -90;

/** For each row of the spectrum a short wave of its frequency, to be compared with the sound. */
function probes(rate: number): [Float32Array, Float32Array][] {
  return Array.from({ length: SPECTRUM }, (_, row) => {
    const freq = HIGH * (LOW / HIGH) ** (row / (SPECTRUM - 1));
    const length = Math.round(Math.min(4096, (24 * rate) / freq));
    const part = (wave: (x: number) => number) =>
      Float32Array.from(
        { length },
        (_, i) =>
          (wave((2 * Math.PI * freq * i) / rate) * (1 - Math.cos((2 * Math.PI * i) / length)) * 2) / length,
      );
    return [part(Math.cos), part(Math.sin)];
  });
}

function strength(sound: Float32Array, middle: number, [cos, sin]: [Float32Array, Float32Array]): number {
  const start = Math.round(middle - cos.length / 2);
  let [re, im] = [0, 0];
  for (let i = Math.max(0, -start); i < cos.length && start + i < sound.length; i++) {
    re += sound[start + i] * cos[i];
    im += sound[start + i] * sin[i];
  }
  return Math.hypot(re, im);
}

function drawSound(g: CanvasRenderingContext2D, buffer: AudioBuffer): void {
  const [left, right] = [buffer.getChannelData(0), buffer.getChannelData(1)];
  const rows = probes(buffer.sampleRate);
  const perPixel = buffer.length / WIDTH;
  for (let x = 0; x < WIDTH; x++) {
    // The left ear above the middle, the right one below.
    const loudest = (samples: Float32Array) =>
      samples.subarray(x * perPixel, (x + 1) * perPixel).reduce((peak, v) => Math.max(peak, Math.abs(v)), 0);
    const [up, down] = [left, right].map((samples) => (loudest(samples) * WAVE) / 2);
    g.fillStyle = '#8fd0ff';
    g.fillRect(x, WAVE / 2 - up, 1, up + down);
    rows.forEach((probe, y) => {
      const dB = 20 * Math.log10(strength(left, (x + 0.5) * perPixel, probe) + 1e-9);
      const light = Math.max(0, 1 - dB / SILENCE);
      g.fillStyle = `hsl(${280 - 240 * light} 90% ${70 * light}%)`;
      g.fillRect(x, WAVE + y, 1, 1);
    });
  }
}

const address = (bytes: BlobPart): Promise<string> =>
  new Promise((resolve) => {
    const reader = new FileReader();
    reader.addEventListener('load', () => resolve(reader.result as string));
    reader.readAsDataURL(new Blob([bytes]));
  });

/** The files' data addresses by their names; all effects when none is named. */
export async function run(wishes: string[]): Promise<Record<string, string>> {
  const ids = wishes.length > 0 ? wishes : SFX.LIST.map(({ id }) => id);
  const files: Record<string, string> = {};
  const sheet = document.createElement('canvas');
  sheet.width = GAP + Math.min(COLUMNS, ids.length) * (WIDTH + GAP);
  sheet.height = Math.ceil(ids.length / COLUMNS) * TILE;
  const g = sheet.getContext('2d')!;
  g.fillStyle = '#1c1c22';
  g.fillRect(0, 0, sheet.width, sheet.height);
  g.font = '14px sans-serif';
  for (const [i, id] of ids.entries()) {
    const sound = await SFX.render(id);
    files[`${id}.wav`] = await address(bufferToWav(sound));
    g.setTransform(1, 0, 0, 1, GAP + (i % COLUMNS) * (WIDTH + GAP), Math.floor(i / COLUMNS) * TILE);
    g.fillStyle = '#fff';
    g.fillText(`${id}  ${sound.duration.toFixed(2)} s  ${(await loudness(sound)).toFixed(1)} LUFS`, 0, 16);
    g.translate(0, LABEL);
    drawSound(g, sound);
  }
  return { ...files, 'sheet.png': sheet.toDataURL() };
}
