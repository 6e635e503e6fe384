// Fetches a picture that the user dragged in from a web page.
import type { FetchedImage } from '../../common/bridge';

/** Most bytes of a picture from the web. */
export const OBRAZ_Z_SIECI_MAX = 60 * 1024 * 1024;
/** For the whole download. */
const TIME_LIMIT_MS = 30_000;
const ACCEPT = 'image/avif,image/webp,image/png,image/jpeg,image/*;q=0.8,*/*;q=0.1';
const NAME_LENGTH = 120;

const failure = (reason: string): Error => new Error(`pobieranie obrazu: ${reason}`);

function checkSize(bytes: number): void {
  if (bytes > OBRAZ_Z_SIECI_MAX) throw failure('plik za duży');
}

function lastName({ pathname }: URL): string {
  const name = pathname.replace(/\/$/, '').split('/').at(-1)!;
  try {
    return decodeURIComponent(name).slice(0, NAME_LENGTH);
  } catch {
    return name.slice(0, NAME_LENGTH);
  }
}

export async function fetchImage({ url }: { url: string }): Promise<FetchedImage> {
  if (!URL.canParse(url)) throw failure('zły adres');
  const address = new URL(url);
  if (!/^https?:$/.test(address.protocol)) throw failure('tylko http i https');

  // Ends the download wherever it stands, also when an error below has left it open.
  const signal = AbortSignal.timeout(TIME_LIMIT_MS);
  const response = await fetch(address, { headers: { accept: ACCEPT }, signal });
  if (!response.ok) throw failure(`HTTP ${response.status}`);
  checkSize(Number(response.headers.get('content-length')));
  const chunks: Uint8Array[] = [];
  let size = 0;
  for await (const chunk of response.body ?? []) {
    size += chunk.length;
    checkSize(size);
    chunks.push(chunk);
  }
  const type = (response.headers.get('content-type') ?? '').split(';')[0].trim().toLowerCase();
  return { data: Buffer.concat(chunks), type, name: lastName(address) };
}
