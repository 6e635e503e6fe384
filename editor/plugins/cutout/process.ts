// Takes a picture's background away, and the shoulders off a head.
import { BgRemove } from '../../image/cut-out/bg-remove';
import type { MediaItem } from '../../model/types';
import { zaladuj } from '../frames/pictures';
import { surfaceOf } from '../sheets/clear-copy';
import { bezTla } from '../sheets/clear-ground';
import { analizuj } from '../sheets/mask';
import { brzegTla, FAINT, PLAIN, ramka, szyja } from './figure';

interface Cleared {
  /** It was transparent already, its colour was taken out, the model cut out a person, or nothing helped. */
  sposob: 'przezr' | 'kolor' | 'ai' | 'bez';
  d: Uint8ClampedArray<ArrayBuffer>;
}

interface CutOut extends Pick<Cleared, 'sposob'> {
  canvas: HTMLCanvasElement;
  /** The shoulders are gone. */
  szyja: boolean;
  /** The picture itself will do. */
  bezZmian: boolean;
}

/** px; no face in a film needs more. */
const LONGEST = 1600;

/** Of the border that is ground: perhaps a plain one. */
const RATHER_PLAIN = 0.5;

/** Every so many pixels are enough to see whether somebody was found. */
const EVERY = 7;
const SOLID = 128;
const SOMEBODY = 0.03;

function hasSomebody(d: Uint8ClampedArray): boolean {
  const pixels = d.length / 4;
  let solid = 0;
  for (let i = 0; i < pixels; i += EVERY) if (d[4 * i + 3] > SOLID) solid++;
  return solid * EVERY > SOMEBODY * pixels;
}

async function clear({ canvas }: CanvasRenderingContext2D, d: Cleared['d']): Promise<Cleared> {
  const { width: W, height: H } = canvas;
  const { przezr, m, bg, tlo } = analizuj(d, W, H);
  if (przezr) return { sposob: 'przezr', d };
  const plain = brzegTla(tlo, W, H);
  const withoutColour = (): Cleared => ({ sposob: 'kolor', d: bezTla(d, W, H, { m, bg: bg!, tlo: tlo! }) });
  if (plain > PLAIN) return withoutColour();
  const cut = await BgRemove.wytnijObraz(canvas, W, H);
  const person = cut?.getContext('2d')!.getImageData(0, 0, W, H).data;
  if (person && hasSomebody(person)) return { sposob: 'ai', d: person };
  return plain > RATHER_PLAIN ? withoutColour() : { sposob: 'bez', d };
}

/** Instead of a hard cut through the neck, as a share of the height. */
const FADE = 0.03;

function fadeOut(g: CanvasRenderingContext2D): void {
  const { width, height } = g.canvas;
  const start = height - Math.max(2, Math.round(FADE * height));
  const fade = g.createLinearGradient(0, start, 0, height);
  fade.addColorStop(0, 'transparent');
  fade.addColorStop(1, '#000');
  Object.assign(g, { fillStyle: fade, globalCompositeOperation: 'destination-out' });
  g.fillRect(0, start, width, height - start);
}

/** Cuts the figure out; null when the picture can't be read. */
export async function przetworz({ url }: Pick<MediaItem, 'url'>): Promise<CutOut | null> {
  const image = await zaladuj(url);
  if (!image) return null;
  const { naturalWidth, naturalHeight } = image;
  const scale = Math.min(1, LONGEST / Math.max(naturalWidth, naturalHeight));
  const [W, H] = [naturalWidth, naturalHeight].map((side) => Math.max(1, Math.round(scale * side)));
  const g = surfaceOf(W, H);
  g.drawImage(image, 0, 0, W, H);
  const { sposob, d } = await clear(g, g.getImageData(0, 0, W, H).data);

  const alfa = new Uint8ClampedArray(W * H);
  for (let i = 0; i < alfa.length; i++) alfa[i] = d[4 * i + 3];
  const neck = sposob === 'bez' ? null : szyja(alfa, W, H);
  const { x, y, w, h } = ramka(alfa, W, H, FAINT, neck ?? H) ?? { x: 0, y: 0, w: W, h: H };
  const out = surfaceOf(w, h);
  out.putImageData(new ImageData(d, W, H), -x, -y);
  if (neck !== null) fadeOut(out);
  const isWhole = scale === 1 && neck === null && w === W && h === H;
  return {
    canvas: out.canvas,
    sposob,
    szyja: neck !== null,
    bezZmian: sposob === 'bez' || (sposob === 'przezr' && isWhole),
  };
}
