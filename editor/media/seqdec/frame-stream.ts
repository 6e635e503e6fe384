// Decodes a film from one place on, a few frames ahead of whoever takes them.
import { decoderConfig, _opiszBlad } from './decoder';
import { FarDecoder } from './far-decoder';
import { closedFailure, type SeqFailure } from './limits';
import type { SeqTrack } from './moov';
import { type Sample, SampleStream } from './sample-stream';
import { _teraz, IN_SOFTWARE, KOLEJKA_MAX, LIMIT_MS, NA_PRZOD, TLO_MS, zdarz } from './state';

/** What a source counts through all its streams. */
export interface Progress {
  /** Decoded frames. */
  klatek: number;
  /** Decoded frames that nobody was given. */
  pominietych: number;
  /** Samples without a picture. */
  pustych: number;
  /** Samples given to the decoder. */
  _podano: number;
  /** The last of them. */
  _dziennik: Sample[];
}

export interface SourceOptions {
  /** Decode without the hardware. */
  programowo?: boolean;
  /** How often the pictures are halved. */
  halvings?: number;
}

const LOG_LENGTH = 10;
const SILENCE_MS = 200;
/** Hardware encoders write such samples to say "the same picture again"; players skip them, decoders fail on them. */
const EMPTY_SAMPLE = 5;

export class FrameStream {
  klatka: VideoFrame | null = null;
  /** Time of the frame that was last given to anybody. */
  _uzytaTs: number | null = null;
  /** The frames after `klatka`, in rising time. */
  readonly _kolejka: VideoFrame[] = [];
  /** Time of the first frame between `klatka` and `_kolejka` that is no longer there. */
  _droppedTs: number | null = null;
  _blad: SeqFailure | null = null;
  /** All frames have come. */
  _eof = false;
  /** Samples at the start that could not be decoded for want of their keyframe. */
  _odrzuconeDelty = 0;
  sprzetowo: boolean | null = null;

  _source = new SampleStream();
  _track: SeqTrack | null = null;
  _dec: FarDecoder | null = null;
  _probki: Sample[] = [];
  /** Time of the first sample. */
  _pierwszaTs: number | null = null;
  /** The first keyframe has come. */
  _ruszyl = false;
  _eofDanych = false;
  _isFlushing = false;
  _zamkniete = false;
  /** Ends the waiting for the decoder. */
  _czekaj: (() => void) | null = null;

  /** Whether as many frames are decoded ahead as should be. */
  isAhead(): boolean {
    const { width, height } = this._track!;
    const { frames, pixels } = IN_SOFTWARE;
    const most = this.sprzetowo ? NA_PRZOD : Math.min(frames, pixels / (width * height));
    return this._kolejka.length >= Math.max(NA_PRZOD, most);
  }

  constructor(
    readonly od: number,
    readonly _progress: Progress,
  ) {}

  /** Rejects with the reason. */
  async open(src: string, { programowo, halvings = 0 }: SourceOptions): Promise<void> {
    const track = await this._source.open(src, this.od);
    const config = await decoderConfig(track, programowo);
    if (this._zamkniete) throw closedFailure();
    this._track = track;
    this.sprzetowo = config.hardwareAcceleration === 'prefer-hardware';
    this._dec = new FarDecoder({
      output: (frame) => this._accept(frame),
      error: (error) => this._fail(error),
    });
    this._dec.addEventListener('dequeue', () => this._obudz());
    this._dec.configure(config, halvings);
    this._zbierzProbki();
  }

  _accept(frame: VideoFrame): void {
    if (this._zamkniete) {
      frame.close();
      return;
    }
    this._progress.klatek++;
    this._kolejka.push(frame);
    this._obudz();
  }

  /** Goes on to the next frame. */
  _nastepna(): void {
    if (this.klatka && this.klatka.timestamp !== this._uzytaTs) this._progress.pominietych++;
    this.klatka?.close();
    this.klatka = this._kolejka.shift()!;
    this._droppedTs = null;
  }

  _fail(error: Error): void {
    this._blad ??= _opiszBlad(error, this._track!, { ...this._progress, sprzetowo: this.sprzetowo });
    this._obudz();
  }

  _zbierzProbki(): void {
    for (const sample of this._source.take()) {
      if (sample.data.length < EMPTY_SAMPLE) {
        this._progress.pustych++;
        continue;
      }
      if (this._pierwszaTs === null) {
        this._pierwszaTs = sample.ts;
        const [first, asked] = [sample.ts / 1e6, this.od].map((seconds) => seconds.toFixed(2));
        zdarz(`pierwsza próbka ${first} s (proszono od ${asked} s, ${sample.data.length} B)`);
      }
      this._probki.push(sample);
    }
  }

  _check(): void {
    if (this._zamkniete) throw closedFailure();
    if (this._blad) throw this._blad;
  }

  /**
   * Does the next thing that leads to a frame: feeds the decoder, reads on or waits. False when the decoder stayed
   * silent in the background.
   */
  async _krok(background = false): Promise<boolean> {
    this._check();
    while (!this._ruszyl && this._probki.length) {
      this._ruszyl = this._probki[0].key;
      if (this._ruszyl) break;
      this._probki.shift();
      this._odrzuconeDelty++;
    }
    if (this._probki.length) return this._feed() || this._awaitDecoder(background);
    if (this._eofDanych) {
      if (!this._isFlushing) this._flush();
      return this._eof || this._awaitDecoder(background);
    }
    this._eofDanych = !(await this._source.read());
    if (this._zamkniete) throw closedFailure();
    this._zbierzProbki();
    return true;
  }

  /**
   * Lets the last frames come. Not waited for as a whole: hardware goes on only when somebody takes the frames that are
   * there.
   */
  _flush(): void {
    this._isFlushing = true;
    void this._dec!.flush().then(() => {
      this._eof = true;
      this._obudz();
    });
  }

  /** False when the decoder takes no more. */
  _feed(): boolean {
    const before = this._progress._podano;
    const most = this.sprzetowo ? KOLEJKA_MAX : IN_SOFTWARE.queue;
    while (this._probki.length && this._dec!.decodeQueueSize < most) {
      const sample = this._probki.shift()!;
      const { key, ts, dur, data } = sample;
      const { _dziennik } = this._progress;
      if (_dziennik.push(sample) > LOG_LENGTH) _dziennik.shift();
      this._progress._podano++;
      this._dec!.decode(
        new EncodedVideoChunk({
          type: key ? 'key' : 'delta',
          timestamp: ts,
          duration: dur || undefined,
          data,
        }),
      );
    }
    return this._progress._podano > before;
  }

  async _awaitDecoder(background: boolean): Promise<boolean> {
    const began = _teraz();
    const woken = await this._czekajNaZdarzenie(background);
    const ms = Math.round(_teraz() - began);
    if (ms > SILENCE_MS) {
      const held = this._kolejka.length + (this.klatka ? 1 : 0);
      const state = `kolejka ${this._dec!.decodeQueueSize}, trzymane ${held}, klatek ${this._progress.klatek}`;
      zdarz(`dekoder milczał ${ms} ms${woken ? '' : ' (tło ustąpiło)'} (${state})`);
    }
    if (this._zamkniete) throw closedFailure();
    return woken;
  }

  /** Ends with the decoder's next sign of life. */
  _czekajNaZdarzenie(background: boolean): Promise<boolean> {
    return new Promise((done, fail) => {
      const timer = setTimeout(
        () => {
          this._czekaj = null;
          if (background) done(false);
          else fail(new Error(this._isFlushing ? 'flush dekodera nie odpowiada' : 'dekoder nie odpowiada'));
        },
        background ? TLO_MS : LIMIT_MS,
      );
      this._czekaj = () => {
        clearTimeout(timer);
        done(true);
      };
    });
  }

  _obudz(): void {
    const wake = this._czekaj;
    this._czekaj = null;
    wake?.();
  }

  close(): void {
    this._zamkniete = true;
    for (const frame of this._kolejka.splice(0)) frame.close();
    this.klatka?.close();
    this.klatka = null;
    this._dec?.close();
    this._source.close();
    this._probki = [];
    this._obudz();
  }
}
