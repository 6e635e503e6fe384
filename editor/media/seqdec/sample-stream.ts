// A film's samples as the host reads them, and when each is shown.
import type { Bytes, SeqHandle } from '../../../common/bridge';
import { zx } from '../../base/bridge';
import { answerInTime, closedFailure } from './limits';
import { type SeqTrack, unsupported } from './moov';
import { Mp4Parser } from './mp4-parser';
import { _teraz, zdarz } from './state';

/** Times in µs from the film's beginning. */
export interface Sample {
  key: boolean;
  ts: number;
  dur: number;
  data: Bytes;
}

const SLOW_READ_MS = 200;
const TURNS = [90, 180, 270];

export class SampleStream {
  _h: SeqHandle | null = null;
  _parser = new Mp4Parser();
  /** Comes while the piece before it is decoded. */
  _nextPiece: Promise<Bytes | null> | null = null;
  _zamkniete = false;

  /** Degrees clockwise by which the pictures must be turned. */
  get rotacja(): number {
    return TURNS.find((turn) => turn === this._h?.rotation) ?? 0;
  }

  /** From the keyframe at or before second `od`. Rejects with the reason. */
  async open(src: string, od: number): Promise<SeqTrack> {
    const handle = await zx.seqOpen({ src, start: od }).catch((error: Error) => {
      throw new Error(`seqOpen: ${error.message}`);
    });
    if (!handle) throw new Error('brak strumienia');
    this._h = handle;
    if (this._zamkniete) {
      this._closeHost();
      throw closedFailure();
    }
    const { bledy } = this._parser;
    while (!this._parser.track) {
      const piece = await this._czytaj();
      if (!piece)
        throw new Error(['strumień skończył się przed moov', bledy.join('; ')].filter(Boolean).join(': '));
      this._parser.push(piece);
      if (bledy.length && !this._parser.track) throw new Error(bledy.join('; '));
    }
    const { track } = this._parser;
    if (!track.codec) throw new Error(unsupported(track));
    return track;
  }

  /** Reads on. False at the end. */
  async read(): Promise<boolean> {
    const piece = await this._czytaj();
    this._parser.push(piece);
    return !!piece;
  }

  /** What has arrived since the last call. */
  take(): Sample[] {
    const { timescale, mediaStart, przesuniecie } = this._parser.track!;
    const start = Number(this._h!.start) || 0;
    return this._parser.zdarzenia
      .splice(0)
      .flatMap((event) => (event.typ === 'probki' ? event.probki : []))
      .map(({ key, pts, dur, data }) => ({
        key,
        ts: Math.round((przesuniecie + (pts - mediaStart) / timescale - start) * 1e6),
        dur: Math.round((dur / timescale) * 1e6),
        data,
      }));
  }

  /** Null at the end. */
  async _czytaj(): Promise<Bytes | null> {
    const began = _teraz();
    const { id } = this._h!;
    const piece = await answerInTime(this._nextPiece ?? zx.seqRead(id), 'strumień nie odpowiada');
    this._nextPiece = piece?.length && !this._zamkniete ? zx.seqRead(id) : null;
    // Its failure is met when the piece is wanted.
    this._nextPiece?.catch(() => {});
    const ms = Math.round(_teraz() - began);
    if (ms > SLOW_READ_MS) zdarz(`odczyt strumienia trwał ${ms} ms (${piece?.length ?? 0} B)`);
    return piece?.length ? piece : null;
  }

  close(): void {
    this._zamkniete = true;
    if (this._h) this._closeHost();
  }

  _closeHost(): void {
    zx.seqClose(this._h!.id).catch(() => {});
  }
}
