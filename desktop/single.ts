// Lets the program run once for each data folder: a second start tells the first one and ends.
import { createHash } from 'node:crypto';
import { linkSync, mkdirSync, renameSync, rmSync } from 'node:fs';
import { connect, createServer, type Server } from 'node:net';
import { tmpdir, userInfo } from 'node:os';
import { join } from 'node:path';
import type { InstanceLock } from './types';

/** Longer paths can't name a socket (macOS has the smallest limit). */
const MAX_SOCKET_PATH = 100;

function socketPath(dataFolder: string): string {
  const hash = createHash('sha256').update(dataFolder).digest('hex').slice(0, 16);
  if (process.platform === 'win32') return `\\\\.\\pipe\\tavelo-${hash}`;
  const path = join(dataFolder, 'instance.sock');
  if (Buffer.byteLength(path) <= MAX_SOCKET_PATH) return path;
  const folder = join(tmpdir(), `tavelo-${userInfo().uid}`);
  mkdirSync(folder, { recursive: true, mode: 0o700 });
  return join(folder, `${hash}.sock`);
}

/** The listening server, or undefined when the path is taken. */
const listen = (path: string) =>
  new Promise<Server | undefined>((resolve, reject) => {
    const server = createServer();
    server.once('error', (error: NodeJS.ErrnoException) =>
      error.code === 'EADDRINUSE' ? resolve(undefined) : reject(error),
    );
    server.listen(path, () => resolve(server));
  });

/** False when nobody listens. */
const tell = (path: string) =>
  new Promise<boolean>((resolve) => {
    const socket = connect(path, () => socket.end('focus', () => resolve(true)));
    socket.once('error', () => resolve(false));
  });

/** Take the lock before the browser starts: two browsers can't share a profile. */
export async function lockInstance(dataFolder: string): Promise<InstanceLock> {
  mkdirSync(dataFolder, { recursive: true });
  const path = socketPath(dataFolder);
  for (;;) {
    const server = await listen(path);
    if (server) return hold(server);
    if (await tell(path)) return { first: false, onSecondStart() {}, release() {} };
    if (process.platform !== 'win32') await removeStale(path);
  }
}

/** Two starts may find the same stale socket: the rename lets only one of them take it away. */
async function removeStale(path: string): Promise<void> {
  const taken = `${path}.${process.pid}`;
  try {
    renameSync(path, taken);
    // The other start was quicker and this is its fresh socket: put it back.
    if (await tell(taken)) linkSync(taken, path);
  } catch {
    // Somebody else has taken it away, or listens already.
  }
  rmSync(taken, { force: true });
}

function hold(server: Server): InstanceLock {
  let secondStart: (() => void) | undefined;
  server.on('connection', (socket) => {
    socket.on('error', () => {});
    socket.resume();
    secondStart?.();
  });
  server.unref();
  return {
    first: true,
    onSecondStart: (f) => void (secondStart = f),
    release: () => void server.close(),
  };
}
