// One clip's film, decoded frame after frame without seeking, for times that don't go back.
import { DEFAULT_FPS } from '../../base/values/numbers';
import { fileName } from '../../base/values/paths';
import { CopiedPicture } from './copied';
import { FrameStream, type Progress, type SourceOptions } from './frame-stream';
import { closedFailure, type SeqFailure } from './limits';
import type { Sample } from './sample-stream';
import { _teraz, countFailure, dostepny, state, zdarz } from './state';
import { turn, type TurnedPicture } from './turned';

/** A stream starts so many seconds earlier than asked. */
const MARGIN = 0.05;
/** And so many more when its first keyframe was missing. */
const EARLIER = 0.35;
/** µs, for rounding only: any more would show frames early where the rates of film and export differ slightly. */
const ROUNDING = 10;

const micros = (seconds: number): number => Math.round(seconds * 1e6);

/** Must be closed, also when it could not be opened. */
export class Source implements Progress {
  klatek = 0;
  pominietych = 0;
  pustych = 0;
  _podano = 0;
  _dziennik: Sample[] = [];

  readonly fps: number;
  _stream: FrameStream;
  _zamkniete = false;
  /** Ends with the last job. */
  _lancuch: Promise<unknown> = Promise.resolve();
  /** Somebody waits for a frame: background decoding must make way. */
  _pilne = false;
  _dogrywanie = false;
  _cofnieto = false;
  /** The last request in µs, and how much later it was than the one before. */
  _ostTu: number | null = null;
  _krokTu = 0;
  _obr: TurnedPicture | null = null;
  _copied: CopiedPicture | null = null;

  /** `odSek` is the time of the first frame that will be wanted. Opens nothing yet. */
  constructor(
    readonly src: string,
    odSek: number,
    fps?: number,
    readonly opts: SourceOptions = {},
  ) {
    this.fps = fps || DEFAULT_FPS;
    this._stream = this._newStream(odSek);
  }

  /** The frame that `frameAt` answered last. */
  get klatka(): VideoFrame | null {
    return this._stream.klatka;
  }

  get _blad(): SeqFailure | null {
    return this._stream._blad;
  }

  /** Whether hardware decodes; null before the opening. */
  get sprzetowo(): boolean | null {
    return this._stream.sprzetowo;
  }

  /** Degrees clockwise by which `obraz` turns the frames. */
  get rotacja(): number {
    return this._stream._source.rotacja;
  }

  /** False when the film can't be decoded here; `_blad` says why. Never rejects. */
  async open(): Promise<boolean> {
    if (!dostepny()) return false;
    const began = _teraz();
    const stream = this._stream;
    try {
      await stream.open(this.src, this.opts);
    } catch (error) {
      if (!this._zamkniete) this._powod(error as Error);
      return false;
    }
    const ms = Math.round(_teraz() - began);
    zdarz(`otwarcie ${fileName(this.src)} od ${stream.od.toFixed(2)} s: ${ms} ms`);
    const { staty } = state;
    if (staty) {
      staty.zrodel++;
      staty.sprzetowo = stream.sprzetowo! && staty.sprzetowo !== false;
    }
    return true;
  }

  /**
   * The frame that a player shows at this second of the film; null when the film has none. It stays the source's own and
   * ends with the next call. Rejects when the film can't be decoded any further.
   */
  frameAt(t: number): Promise<VideoFrame | null> {
    // Decoding ahead may stand in the middle of reading on.
    if (this._isDecoded(micros(t))) return this._frameAt(t);
    this._pilne = true;
    this._stream._obudz();
    return this._wykonaj(() => this._frameAt(t));
  }

  async _frameAt(t: number): Promise<VideoFrame | null> {
    this._pilne = false;
    if (this._zamkniete) throw closedFailure();
    const tu = micros(t);
    this._krokTu = this._ostTu === null ? 0 : Math.max(0, tu - this._ostTu);
    this._ostTu = tu;
    if (this._isPast(tu)) await this._odNowa(t);

    for (;;) {
      const isReached = this._reach(tu);
      if (this._lacksKeyframe()) {
        this._cofnieto = true;
        console.warn('Dekoder sekwencyjny: strumień bez klatki kluczowej na starcie — cofam o 0,4 s');
        zdarz('cofnięcie startu o 0,4 s (brak klatki kluczowej)');
        await this._odNowa(this._stream.od - EARLIER);
      } else if (isReached) break;
      else await this._stream._krok();
    }
    const stream = this._stream;
    // Before its first frame a player shows that one.
    if (!stream.klatka && stream._kolejka.length) stream._nastepna();
    if (!stream.klatka) return null;
    stream._uzytaTs = stream.klatka.timestamp;
    this._odrzucZbedne();
    this._dogrywaj();
    return stream.klatka;
  }

  /** The stream has gone on too far for this time. */
  _isPast(tu: number): boolean {
    const { klatka, _kolejka, _droppedTs } = this._stream;
    if (!klatka) return false;
    const isDropped =
      _droppedTs !== null && _droppedTs <= tu + ROUNDING && _kolejka[0].timestamp > tu + ROUNDING;
    return isDropped || tu < klatka.timestamp - Math.round(1e6 / this.fps / 4);
  }

  /** `_frameAt` will have nothing to wait for. */
  _isDecoded(tu: number): boolean {
    const { klatka, _kolejka, _eof } = this._stream;
    const isLast = _eof || (_kolejka.at(-1)?.timestamp ?? 0) > tu + ROUNDING;
    return !this._zamkniete && !!klatka && isLast && !this._isPast(tu);
  }

  /** Goes on to the last frame that isn't later. True when no other can come. */
  _reach(tu: number): boolean {
    const stream = this._stream;
    while (stream._kolejka.length && stream._kolejka[0].timestamp <= tu + ROUNDING) stream._nastepna();
    return stream._kolejka.length > 0 || stream._eof;
  }

  /** The wanted frame belongs to a keyframe before the stream's start; decoding ahead may have gone on to the next. */
  _lacksKeyframe(): boolean {
    const { _odrzuconeDelty, klatka, od } = this._stream;
    return _odrzuconeDelty > 0 && !klatka && od > 0 && !this._cofnieto;
  }

  /** Decodes the next frames while nobody waits. */
  _dogrywaj(): void {
    if (this._dogrywanie || this._zamkniete || this._stream._eof) return;
    this._dogrywanie = true;
    void this._wykonaj(async () => {
      const stream = this._stream;
      try {
        while (!this._zamkniete && !stream._eof && !this._pilne) {
          this._odrzucZbedne();
          if (stream.isAhead() || !(await stream._krok(true))) break;
        }
        this._odrzucZbedne();
      } catch (error) {
        stream._blad ??= error as Error;
      }
      this._dogrywanie = false;
    });
  }

  /** Drops what is never asked for: most frames of a sped-up clip. They must not stop the decoding ahead. */
  _odrzucZbedne(): void {
    if (this._ostTu === null || this._krokTu <= (1.5 * 1e6) / this.fps) return;
    // A quarter of a step to spare, for uneven steps.
    const limit = this._ostTu + 0.75 * this._krokTu;
    const stream = this._stream;
    const { _kolejka } = stream;
    while (_kolejka.length > 1 && _kolejka[1].timestamp <= limit) {
      const frame = _kolejka.shift()!;
      stream._droppedTs ??= frame.timestamp;
      frame.close();
      this.pominietych++;
    }
  }

  _newStream(seconds: number): FrameStream {
    return new FrameStream(Math.max(0, seconds - MARGIN), this);
  }

  async _odNowa(t: number): Promise<void> {
    this._stream.close();
    this._stream = this._newStream(t);
    this._ostTu = null;
    this._krokTu = 0;
    const isOpen = await this.open();
    if (this._zamkniete) throw closedFailure();
    if (!isOpen) throw this._blad ?? new Error('ponowne otwarcie nie powiodło się');
  }

  /** One job after the other, whatever becomes of them. */
  _wykonaj<Result>(job: () => Promise<Result>): Promise<Result> {
    const result = this._lancuch.then(job);
    this._lancuch = result.catch(() => {});
    return result;
  }

  _powod(reason: Error): void {
    this._stream._blad ??= reason;
    countFailure(reason.message);
  }

  /** Makes the current frame quick to draw. */
  async copy(): Promise<void> {
    if (this.klatka) await (this._copied ??= new CopiedPicture()).keep(this.klatka);
  }

  /** The current frame as a player shows it, upright. */
  obraz(): VideoFrame | OffscreenCanvas | null {
    const frame = this.klatka;
    if (!frame) return null;
    const picture = this._copied?.of(frame) ?? frame;
    if (!this.rotacja) return picture;
    this._obr ??= { surface: new OffscreenCanvas(1, 1), frame: null };
    return turn(this._obr, frame, picture, this.rotacja);
  }

  /** At once, also while somebody waits for a frame: they are told that the source is closed. */
  close(): void {
    if (this._zamkniete) return;
    this._zamkniete = true;
    zdarz(`zamknięcie ${fileName(this.src)} (klatek ${this.klatek})`);
    if (state.staty) {
      state.staty.klatek += this.klatek;
      state.staty.pominietych += this.pominietych;
      state.staty.pustych += this.pustych;
    }
    this._stream.close();
  }
}
