// Lays films that fill the frame over each other, as a surface does.
import { BLACK, filmMixer, GREY, type Mixer, STEP, type Tone } from './film-mixer';
import { planesLength, type Planes } from './lay-surface';

export interface Film {
  /** As large as the frame, in YUV 4:2:0 by BT.709. */
  picture: VideoFrame;
  /** Above 0, up to 1. */
  opacity: number;
  /** Its colour filter. */
  tones: Tone[];
}

const isAlone = (films: Film[]): boolean =>
  films.length === 1 && films[0].opacity === 1 && films[0].tones.length === 0;

/** Whether `Films` can do it in a frame of this width. */
export const canLay = (films: Film[], width: number): boolean => isAlone(films) || width % STEP === 0;

const PAGE = 65_536;
/** A flash has another filter in each of its frames. */
const MOST_MIXERS = 8;

/** Makes one frame after the other in the same memory. */
export class Films {
  readonly planes: Planes;
  /** The film that is being laid over the others. */
  readonly _film: Planes;
  readonly _memory: WebAssembly.Memory;
  /** By the filter. */
  readonly _mixers = new Map<string, Mixer>();

  constructor(
    readonly width: number,
    readonly height: number,
  ) {
    const length = planesLength(width, height);
    this._memory = new WebAssembly.Memory({ initial: Math.ceil((2 * length) / PAGE) });
    this._film = new Uint8Array(this._memory.buffer, 0, length);
    this.planes = new Uint8Array(this._memory.buffer, length, length);
  }

  /** From the bottom up, over black. Closes their pictures; without any the planes stay as they are. */
  async lay(films: Film[]): Promise<void> {
    const isMixed = !isAlone(films);
    if (films.length > 0 && films[0].opacity < 1) this._blacken();
    for (const { picture, opacity, tones } of films) {
      await picture.copyTo(isMixed ? this._film : this.planes);
      picture.close();
      if (isMixed) this._mixer(tones)(opacity);
    }
  }

  _blacken(): void {
    const colours = this.width * this.height;
    this.planes.fill(BLACK, 0, colours).fill(GREY, colours);
  }

  _mixer(tones: Tone[]): Mixer {
    const key = JSON.stringify(tones);
    let mixer = this._mixers.get(key);
    if (!mixer) {
      if (this._mixers.size >= MOST_MIXERS) this._mixers.clear();
      mixer = filmMixer(this._memory, this.width, this.height, tones);
      this._mixers.set(key, mixer);
    }
    return mixer;
  }
}
