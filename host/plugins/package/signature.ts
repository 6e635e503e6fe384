// The gallery's signature of a package: it proves that nothing was changed since.
import { createHash, sign, verify } from 'node:crypto';
import { isRecord, own } from '../../../common/records';
import type { PluginSignature } from '../../../common/bridge';
import type { Files } from './zip';

const SIGNATURE = 'signature.json';
const ALG = 'RSA-SHA256';

export const sha256 = (bytes: Uint8Array): string => createHash('sha256').update(bytes).digest('hex');

/** The digests of all files but the signature, by ascending name. */
export const skroty = (files: Files): Record<string, string> =>
  Object.fromEntries(
    [...files.keys()]
      .filter((name) => name !== SIGNATURE)
      .sort()
      .map((name) => [name, sha256(files.get(name)!)]),
  );

/** What is signed, byte for byte: every verifier must build the same text. */
const tekstDoPodpisu = (id: unknown, version: unknown, files: Record<string, string>): Buffer =>
  Buffer.from(JSON.stringify({ id, version, files }));

/** Throws for a file that is missing or no JSON, also for a mark of the byte order before it. */
const parsed = (files: Files, name: string): unknown => JSON.parse(Buffer.from(files.get(name)!).toString());

/** For the gallery, which has the private key: the same files with their signature. Throws without a manifest. */
export function podpisz(files: Files, privateKey: string, signer = 'Orlanza'): Files {
  const manifest = parsed(files, 'manifest.json');
  const [id, version] = [own(manifest, 'id'), own(manifest, 'version')];
  const digests = skroty(files);
  const sig = sign('sha256', tekstDoPodpisu(id, version, digests), privateKey).toString('base64');
  const text = JSON.stringify({ alg: ALG, signer, id, version, files: digests, sig }, null, 1);
  return new Map(files).set(SIGNATURE, Buffer.from(text));
}

/** What isn't JSON is undefined. */
function readable(files: Files, name: string): unknown {
  try {
    return parsed(files, name);
  } catch {
    return undefined;
  }
}

function isSigned(text: Buffer, sig: string, publicKey: string): boolean {
  try {
    return verify('sha256', text, publicKey, Buffer.from(sig, 'base64'));
  } catch {
    // Not a key, or not a signature.
    return false;
  }
}

/** `publicKey` is the gallery's, in PEM form. */
export function sprawdzPodpis(files: Files, publicKey: string): PluginSignature {
  const bad = (powod: string): PluginSignature => ({ stan: 'zly', powod });
  if (!files.has(SIGNATURE)) return { stan: 'brak' };
  const signature = readable(files, SIGNATURE);
  if (signature === undefined) return bad('nieczytelny podpis');
  const [sig, signed, signer] = ['sig', 'files', 'signer'].map((field) => own(signature, field));
  if (own(signature, 'alg') !== ALG || typeof sig !== 'string' || !isRecord(signed))
    return bad('niepełny podpis');
  const manifest = readable(files, 'manifest.json');
  if (manifest === undefined) return bad('brak manifestu');
  const [id, version] = [own(manifest, 'id'), own(manifest, 'version')];
  if (own(signature, 'id') !== id || own(signature, 'version') !== version)
    return bad('podpis dotyczy innego pluginu albo innej wersji');
  const digests = skroty(files);
  const names = Object.keys(digests);
  if (
    names.length !== Object.keys(signed).length ||
    names.some((name) => own(signed, name) !== digests[name])
  )
    return bad('zawartość zmieniona po podpisaniu');
  if (!isSigned(tekstDoPodpisu(id, version, digests), sig, publicKey))
    return bad('podpis nie pasuje do klucza galerii');
  return { stan: 'ok', signer: typeof signer === 'string' ? signer.slice(0, 60) : '' };
}
