// Lays films that fill the frame over each other, as a surface does: each covers what lies below by its opacity.
import { planesLength, type Planes } from './lay-over';
import { type Tone, type Toner, toner } from './tones';

export interface Film {
  /** As large as the frame, in the colours of HD television. */
  picture: VideoFrame;
  /** Above 0, up to 1. */
  opacity: number;
  /** Its colour filter. */
  tones: Tone[];
}

/** Two of the four bytes in a number. */
const HALF_OF_THEM = 0xff00ff;

// Four black bytes of brightness, and of colour.
const BLACK = 0x10101010;
const GREY = 0x80808080 | 0;

/** Planes that can be read and written four bytes at a time. */
interface Layer {
  planes: Planes;
  fours: Int32Array<ArrayBuffer>;
}

function newLayer(width: number, height: number): Layer {
  const fours = new Int32Array(Math.ceil(planesLength(width, height) / 4));
  return { fours, planes: new Uint8Array(fours.buffer, 0, planesLength(width, height)) };
}

/** `share` of `above` counts in 1/256. */
function mixed(below: number, above: number, share: number): number {
  const rest = 256 - share;
  const even = Math.imul(below & HALF_OF_THEM, rest) + Math.imul(above & HALF_OF_THEM, share) + 0x800080;
  const odd =
    Math.imul((below >>> 8) & HALF_OF_THEM, rest) + Math.imul((above >>> 8) & HALF_OF_THEM, share) + 0x800080;
  return ((even >>> 8) & HALF_OF_THEM) | (odd & ~HALF_OF_THEM);
}

/** Lays films into memory that is used again for each frame. */
export class Films {
  /** What is made of them. */
  readonly planes: Planes;
  readonly _lowest: Layer;
  _upper?: Layer;
  /** By the steps: those of a film mostly stay the same. */
  _toners = new Map<string, Toner>();

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    this._lowest = newLayer(width, height);
    this.planes = this._lowest.planes;
  }

  /** From the bottom up. Closes their pictures. */
  async lay(films: Film[]): Promise<void> {
    const isMixed = films.length > 1 || films.some(({ opacity }) => opacity < 1);
    for (const [i, film] of films.entries()) {
      const share = Math.round(film.opacity * 256);
      if (i === 0) {
        await this._read(film, this._lowest, isMixed);
        if (share < 256) this._darken(share);
      } else {
        this._upper ??= newLayer(this.width, this.height);
        await this._read(film, this._upper, isMixed);
        this._cover(this._upper.fours, share);
      }
    }
  }

  /** Planes can hold colours that no screen shows: before they are mixed they must be limited. */
  async _read({ picture, tones }: Film, { planes }: Layer, isLimited: boolean): Promise<void> {
    await picture.copyTo(planes);
    picture.close();
    if (isLimited || tones.length > 0) this._toner(tones)(planes, this.width, this.height);
  }

  _toner(tones: Tone[]): Toner {
    const key = JSON.stringify(tones);
    let found = this._toners.get(key);
    if (!found) {
      // Flashes have other steps in each frame.
      if (this._toners.size >= MOST_TONERS) this._toners.clear();
      this._toners.set(key, (found = toner(tones)));
    }
    return found;
  }

  _darken(share: number): void {
    const { fours } = this._lowest;
    const colours = (this.width * this.height) / 4;
    for (let i = 0; i < colours; i++) fours[i] = mixed(BLACK, fours[i], share);
    for (let i = colours; i < fours.length; i++) fours[i] = mixed(GREY, fours[i], share);
  }

  _cover(upper: Int32Array, share: number): void {
    const { fours } = this._lowest;
    for (let i = 0; i < fours.length; i++) fours[i] = mixed(fours[i], upper[i], share);
  }
}

const MOST_TONERS = 8;
