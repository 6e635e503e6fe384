// Sends a file over HTTP, whole or in the part that a media player asks for.
import { createReadStream } from 'node:fs';
import type { IncomingMessage, ServerResponse } from 'node:http';
import { extname } from 'node:path';
import { pipeline } from 'node:stream/promises';
import { canRead, SILENCE_MS, statInTime } from '../silent-drives';

const CONTENT_TYPES: Record<string, string> = {
  html: 'text/html; charset=utf-8',
  css: 'text/css; charset=utf-8',
  js: 'text/javascript; charset=utf-8',
  mjs: 'text/javascript; charset=utf-8',
  json: 'application/json',
  txt: 'text/plain; charset=utf-8',
  wasm: 'application/wasm',
  woff2: 'font/woff2',
  woff: 'font/woff',
  ttf: 'font/ttf',
  otf: 'font/otf',
  svg: 'image/svg+xml',
  png: 'image/png',
  jpg: 'image/jpeg',
  jpeg: 'image/jpeg',
  webp: 'image/webp',
  avif: 'image/avif',
  gif: 'image/gif',
  bmp: 'image/bmp',
  ico: 'image/x-icon',
  mp4: 'video/mp4',
  m4v: 'video/mp4',
  mov: 'video/quicktime',
  mkv: 'video/x-matroska',
  webm: 'video/webm',
  avi: 'video/x-msvideo',
  mpg: 'video/mpeg',
  mpeg: 'video/mpeg',
  vob: 'video/mpeg',
  vro: 'video/mpeg',
  mp3: 'audio/mpeg',
  wav: 'audio/wav',
  aac: 'audio/aac',
  m4a: 'audio/mp4',
  ogg: 'audio/ogg',
  opus: 'audio/ogg',
  flac: 'audio/flac',
};

const UNKNOWN = 'application/octet-stream';

/** Of the program's own files. */
export function contentType(path: string): string {
  const ending = extname(path).slice(1).toLowerCase();
  return Object.hasOwn(CONTENT_TYPES, ending) ? CONTENT_TYPES[ending] : UNKNOWN;
}

/** Of any other file: none is a page, a style or a script, or a stranger's could take the program over. */
export function mediaType(path: string): string {
  const type = contentType(path);
  return /^(image|video|audio|font)\//.test(type) ? type : UNKNOWN;
}

/**
 * What a player gets that asks for all the rest of a file; it then asks on. It reads as slowly as it plays, and with six
 * such answers under way the browser has no connection left: the next film would wait for many seconds.
 */
const PIECE = 2 * 1024 * 1024;

/** First and last byte to be sent; "whole" without a usable range, "outside" when the file has no such bytes. */
function requestedRange(
  header: string | undefined,
  size: number,
): { first: number; last: number } | 'whole' | 'outside' {
  const [, from = '', to = ''] = /^bytes=(\d*)-(\d*)$/.exec(header?.trim() ?? '') ?? [];
  if (from === '' && to === '') return 'whole';
  const end = size - 1;
  const first = from === '' ? Math.max(0, size - Number(to)) : Number(from);
  const last = from === '' ? end : to === '' ? first + PIECE - 1 : Number(to);
  if (from !== '' && to !== '' && last < first) return 'whole';
  return first > end ? 'outside' : { first, last: Math.min(last, end) };
}

/** Small enough that also a slow drive has it in `STALL_MS`. */
const CHUNK = 256 * 1024;
const STALL_MS = 1000;

/**
 * The byte from which a player wants the rest of a film that it has begun. When that breaks off, it asks again by itself, for
 * half a minute.
 */
const goesOnAt = (range = ''): number => Number(/^bytes=(\d+)-$/.exec(range)?.[1] ?? 0);

export async function sendFile(
  path: string,
  type: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  // The browser has few connections: one that waits for a silent drive is missing to other films.
  const at = goesOnAt(request.headers.range);
  response.setTimeout(at > 0 ? STALL_MS : SILENCE_MS, () => {
    // A film that stands still takes nothing for a while.
    if (!response.writableNeedDrain && !response.writableEnded) response.destroy();
  });
  const info = await statInTime(path).catch(() => undefined);
  // Each read that hangs holds a thread: this question is asked only once at a time.
  if (!info?.isFile() || (at > 0 && !(await canRead(path, at)))) {
    response.writeHead(404).end();
    return;
  }
  const { size } = info;
  const range = requestedRange(request.headers.range, size);
  response.setHeader('Accept-Ranges', 'bytes');
  if (range === 'outside') {
    response.writeHead(416, { 'Content-Range': `bytes */${size}` }).end();
    return;
  }
  const { first, last } = range === 'whole' ? { first: 0, last: size - 1 } : range;
  const length = last - first + 1;
  if (range !== 'whole') response.setHeader('Content-Range', `bytes ${first}-${last}/${size}`);
  response.writeHead(range === 'whole' ? 200 : 206, {
    'Content-Type': type,
    'Content-Length': length,
  });
  if (request.method === 'HEAD' || length === 0) {
    response.end();
    return;
  }
  const file = createReadStream(path, { start: first, end: last, highWaterMark: CHUNK });
  // It fails when the player stops reading early, which is its right; the file is closed either way.
  await pipeline(file, response).catch(() => {});
  // The file shrank meanwhile: the player would wait for the rest for ever.
  if (file.bytesRead < length) request.socket.destroy();
}
