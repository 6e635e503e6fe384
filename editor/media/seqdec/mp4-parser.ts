// Takes an MP4 stream apart while it arrives, in pieces of any size.
import { joined } from '../../base/values/bytes';
import type { Bytes } from '../../../common/bytes';
import { headAt, viewOf } from './boxes';
import { _parseMoof, type SeqSample } from './moof';
import { _parseMoov, type SeqTrack } from './moov';

type SeqEvent = { typ: 'track'; track: SeqTrack } | { typ: 'probki'; probki: SeqSample[] };

/** A larger box is no group of pictures: the stream is broken, or has no keyframes. */
const BOX_MAX = 512 * 1024 * 1024;

export class Mp4Parser {
  /** The beginning of a box that isn't complete. */
  _buf: Bytes[] = [];
  _moof: Bytes | null = null;
  track: SeqTrack | null = null;
  /** What was found. Whoever uses it empties the list. */
  zdarzenia: SeqEvent[] = [];
  bledy: string[] = [];
  _pending = 0;
  /** With fewer bytes there is nothing new to see. */
  _needed = 8;

  /** Throws when the place in the stream is lost. */
  push(piece: Bytes | null): void {
    if (!piece?.length) return;
    this._buf.push(piece);
    this._pending += piece.length;
    if (this._pending < this._needed) return;
    const bytes = joined(this._buf);
    const rest = bytes.subarray(this._readBoxes(bytes));
    // A copy, so that the rest doesn't hold on to the memory of all that was read.
    this._buf = rest.length ? [rest.length < bytes.length ? rest.slice() : rest] : [];
    this._pending = rest.length;
  }

  /** Answers where the first incomplete box starts. */
  _readBoxes(bytes: Bytes): number {
    const view = viewOf(bytes);
    let at = 0;
    for (let box; (box = headAt(view, at));) {
      const { type, head, size } = box;
      if (size === 0) this._lose(`box ${type} o rozmiarze 0`);
      if (size < head) this._lose(`uszkodzony box ${type}`);
      if (size > BOX_MAX) this._lose(`box ${type} większy niż 512 MiB`);
      this._needed = size;
      if (at + size > bytes.length) return at;
      this._take(type, head, bytes.subarray(at, at + size));
      at += size;
    }
    this._needed = bytes.length - at < 8 ? 8 : 16;
    return at;
  }

  _lose(error: string): never {
    this.bledy.push(error);
    this._buf = [];
    this._pending = 0;
    this._needed = 8;
    throw new Error(error);
  }

  _take(type: string, head: number, box: Bytes): void {
    if (type === 'moof') this._moof = box;
    if (type === 'moov') {
      const track = _parseMoov(box, head, this.bledy);
      if (!track) return;
      this.track = track;
      this.zdarzenia.push({ typ: 'track', track });
    }
    if (type === 'mdat') {
      if (!this._moof) {
        this.bledy.push('mdat bez moof');
        return;
      }
      const probki = _parseMoof(joined([this._moof, box]), this._moof.length, this.bledy);
      this._moof = null;
      if (probki.length) this.zdarzenia.push({ typ: 'probki', probki });
    }
  }
}
