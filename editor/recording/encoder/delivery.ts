// Brings the encoded stream to the host, in order and some chunks at a time.
import { zx } from '../../base/bridge';
import { joined } from '../../base/values/bytes';
import { fault, type Encoding } from './state';

/** A batch of so many bytes goes at once. */
const PACZKA_MAX_B = 512 * 1024;

export function _wyslijPaczke(s: Encoding): void {
  if (s.paczka.length === 0) return;
  const batch = joined(s.paczka);
  s.paczka = [];
  s.paczkaBajtow = 0;
  s.ostatniaPaczka = performance.now();
  s.zapis = s.zapis.then(async () => {
    if (s.isInterrupted) return;
    try {
      await zx.recData(batch);
    } catch (error) {
      s.isInterrupted = true;
      fault(s, error);
    }
  });
}

export function takeChunk(s: Encoding, chunk: EncodedVideoChunk): void {
  const bytes = new Uint8Array(chunk.byteLength);
  chunk.copyTo(bytes);
  s.paczka.push(bytes);
  s.paczkaBajtow += bytes.length;
  s.bajtow += bytes.length;
  if (s.paczkaBajtow >= PACZKA_MAX_B) _wyslijPaczke(s);
}
