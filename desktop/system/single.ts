// Lets the program run once for each data folder: a second start tells the first one and ends.
import { createHash } from 'node:crypto';
import { linkSync, mkdirSync, renameSync, rmSync } from 'node:fs';
import { connect, createServer, type Server, type Socket } from 'node:net';
import { tmpdir, userInfo } from 'node:os';
import { join } from 'node:path';
import type { InstanceLock } from '../types';
import { makePrivate } from './private-folder';

/** Longer paths can't name a socket (macOS has the smallest limit). */
const MAX_SOCKET_PATH = 100;

function socketPath(dataFolder: string): string {
  const hash = createHash('sha256').update(dataFolder).digest('hex').slice(0, 16);
  if (process.platform === 'win32') return `\\\\.\\pipe\\tavelo-${hash}`;
  const path = join(dataFolder, 'instance.sock');
  if (Buffer.byteLength(path) <= MAX_SOCKET_PATH) return path;
  const folder = join(tmpdir(), `tavelo-${userInfo().uid}`);
  if (!makePrivate(folder))
    throw new Error(
      `${folder} belongs to somebody else: Tavelo needs it removed, or a data folder with a shorter path.`,
    );
  return join(folder, `${hash}.sock`);
}

/** Another one runs on the same data folder; its window has come to the front. */
export class AlreadyRunning extends Error {
  /** `answer` is the first one's. */
  constructor(answer: string) {
    const [pid] = /\d+/.exec(answer) ?? [];
    const how = `, unseen. To end it, type: kill ${pid} (a second time if unsaved work holds it)`;
    super(`Tavelo is already running${pid ? how : ''}.`);
  }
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

/** Asks the first one to come forward, and waits for its end when it can't any more. */
const call = (path: string) =>
  new Promise<AlreadyRunning | 'ended' | 'nobody'>((resolve) => {
    const socket = connect(path);
    socket.once('data', (answer) => resolve(new AlreadyRunning(String(answer))));
    socket.once('end', () => resolve('ended'));
    socket.once('error', () => resolve('nobody'));
  });

/**
 * Rejects with `AlreadyRunning` when another one has come forward. Take the lock before the browser starts: two browsers
 * can't share a profile.
 */
export async function lockInstance(dataFolder: string): Promise<InstanceLock> {
  mkdirSync(dataFolder, { recursive: true });
  const path = socketPath(dataFolder);
  for (;;) {
    const server = await listen(path);
    if (server) return hold(server);
    const answer = await call(path);
    if (answer instanceof AlreadyRunning) throw answer;
    if (answer === 'nobody' && process.platform !== 'win32') await removeStale(path);
  }
}

/** Two starts may find the same stale socket: the rename lets only one of them take it away. */
async function removeStale(path: string): Promise<void> {
  const taken = `${path}.${process.pid}`;
  try {
    renameSync(path, taken);
    // The other start was quicker and this is its fresh socket: put it back.
    if ((await call(taken)) !== 'nobody') linkSync(taken, path);
  } catch {
    // Somebody else has taken it away, or listens already.
  }
  rmSync(taken, { force: true });
}

function hold(server: Server): InstanceLock {
  let comeForward = async () => true;
  const callers = new Set<Socket>();
  server.on('connection', (socket) => {
    callers.add(socket);
    socket.on('error', () => {});
    socket.on('close', () => callers.delete(socket));
    // Without an answer the caller waits for the release.
    comeForward().then(
      (isSeen) => socket.end(isSeen ? 'forward' : `unseen ${process.pid}`),
      () => {},
    );
  });
  server.unref();
  return {
    onSecondStart: (f) => void (comeForward = f),
    release() {
      server.close();
      for (const socket of callers) socket.end();
    },
  };
}
