// The loopback server: the editor's files, the media on disk, and the socket between page and host.
import { randomBytes, timingSafeEqual } from 'node:crypto';
import { once } from 'node:events';
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { isAbsolute, resolve, sep } from 'node:path';
import { WebSocketServer, type WebSocket } from 'ws';
import { contentType, mediaType, sendFile } from './serve-file';
import type { LocalServer, RequestHandler } from '../types';
import { MAX_MESSAGE, pack, SLICE, unpack, type ToHost, type ToPage } from './wire';

const ADDRESS = '127.0.0.1';

export interface ServerOptions {
  /** The built editor; served under /app/. */
  appFolder: string;
  /** What the page finds as `zxBoot` before its first script runs. */
  boot: () => object;
  /** Whether the page can show this drawing, a stranger's SVG, without standing still. Null for what is no file. */
  isHarmless: (path: string) => Promise<boolean | null>;
  /** Colour of the window before the editor's page is there. */
  background: () => string;
}

const newSecret = () => randomBytes(32).toString('hex');

function isSecret(given: string | undefined, secret: string): boolean {
  const [a, b] = [Buffer.from(given ?? ''), Buffer.from(secret)];
  return a.length === b.length && timingSafeEqual(a, b);
}

function cookieOf(request: IncomingMessage, name: string): string | undefined {
  const cookies = (request.headers.cookie ?? '').split('; ');
  return cookies.find((cookie) => cookie.startsWith(`${name}=`))?.slice(name.length + 1);
}

/** Headers of every response: the page reaches its own origin only, and nothing is kept in the browser's cache. */
function pageRules(port: number): Record<string, string> {
  const contentPolicy = [
    "default-src 'self'",
    "script-src 'self' 'wasm-unsafe-eval'",
    "style-src 'self' 'unsafe-inline'",
    "img-src 'self' blob: data:",
    "media-src 'self' blob: data:",
    "font-src 'self' blob: data:",
    `connect-src 'self' ws://${ADDRESS}:${port} blob: data:`,
    "worker-src 'self' blob:",
    "object-src 'none'",
    "frame-src 'none'",
    "frame-ancestors 'none'",
    "base-uri 'none'",
    "form-action 'none'",
  ];
  return {
    'Content-Security-Policy': contentPolicy.join('; '),
    'Cross-Origin-Opener-Policy': 'same-origin',
    'Cross-Origin-Embedder-Policy': 'require-corp',
    'Cross-Origin-Resource-Policy': 'same-origin',
    'X-Content-Type-Options': 'nosniff',
    'Cache-Control': 'no-store',
  };
}

export async function startServer(options: ServerOptions): Promise<LocalServer> {
  const appFolder = resolve(options.appFolder);
  const secret = newSecret();
  const keySecret = newSecret();
  const handlers = new Map<string, RequestHandler>();
  let keyPressed: ((kind: string) => void) | undefined;

  const server = createServer((request, response) => {
    answer(request, response).catch((error: unknown) => {
      console.error(`${request.url}:`, error);
      response.destroy();
    });
  });
  server.listen(0, ADDRESS);
  await once(server, 'listening');
  const { port } = server.address() as AddressInfo;
  const host = `${ADDRESS}:${port}`;
  const origin = `http://${host}`;
  const rules = pageRules(port);
  const knowsSecret = (request: IncomingMessage) => isSecret(cookieOf(request, `s${port}`), secret);

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const refuse = (status: number) => void response.writeHead(status).end();
    const text = (type: string, body: string) => {
      response.writeHead(200, { 'Content-Type': `${type}; charset=utf-8` });
      response.end(body);
    };
    for (const [name, value] of Object.entries(rules)) response.setHeader(name, value);

    if (request.headers.host !== host) return refuse(421);
    if (!URL.canParse(request.url ?? '', origin)) return refuse(400);
    const url = new URL(request.url ?? '', origin);
    if (url.pathname === '/key') {
      if (request.method !== 'POST') return refuse(405);
      if (!isSecret(request.headers.authorization, `Bearer ${keySecret}`)) return refuse(403);
      refuse(204);
      return keyPressed?.(url.search.slice(1));
    }
    if (request.method !== 'GET' && request.method !== 'HEAD') return refuse(405);
    // The window opens here before the host can give it the cookie.
    if (url.pathname === '/boot') return text('text/html', bootPage(options.background()));
    if (!knowsSecret(request)) return refuse(403);
    if (url.pathname === '/boot.js') return text('text/javascript', bootScript(options.boot()));
    if (url.pathname === '/media') {
      const path = url.searchParams.get('p') ?? '';
      if (!isAbsolute(path)) return refuse(404);
      const type = mediaType(path);
      if (type.includes('svg') && !(await options.isHarmless(path))) return refuse(404);
      return sendFile(path, type, request, response);
    }
    if (url.pathname.startsWith('/app/')) {
      const path = appFile(appFolder, url.pathname.slice('/app/'.length));
      return path ? sendFile(path, contentType(path), request, response) : refuse(404);
    }
    return refuse(404);
  }

  const sockets = new WebSocketServer({ noServer: true, perMessageDeflate: false, maxPayload: MAX_MESSAGE });
  const editors = new Set<WebSocket>();
  server.on('upgrade', (request, socket, head) => {
    socket.on('error', () => socket.destroy());
    const path = request.url ?? '';
    const allowed =
      request.headers.host === host && request.headers.origin === origin && knowsSecret(request);
    if (!allowed || !/^\/ws(\?worker)?$/.test(path)) {
      socket.end('HTTP/1.1 403 Forbidden\r\nConnection: close\r\n\r\n');
      return;
    }
    sockets.handleUpgrade(request, socket, head, (page) => {
      serve(page);
      // Workers only ask; events are for the window.
      if (path === '/ws') editors.add(page);
    });
  });

  function serve(page: WebSocket): void {
    page.on('error', (error) => console.error('The connection to the window failed:', error));
    page.on('close', () => editors.delete(page));
    let slices: Buffer[] = [];
    page.on('message', (data: Buffer) => {
      slices.push(data);
      if (data.length === SLICE) return;
      const packed = slices.length > 1 ? Buffer.concat(slices) : data;
      slices = [];
      let message;
      try {
        message = unpack(packed) as ToHost | null;
      } catch (error) {
        console.error('Unreadable message from the window:', error);
      }
      if (Array.isArray(message?.args)) void run(page, message);
      else page.close(1007);
    });
  }

  async function run(page: WebSocket, { id, name, args }: ToHost): Promise<void> {
    const reply = (message: ToPage) => page.send(pack(message), () => {});
    try {
      const handler = handlers.get(name);
      if (!handler) throw new Error(`The host knows no request "${name}"`);
      const result = await handler(args);
      if (id !== undefined) reply({ id, result });
    } catch (error) {
      const message = error instanceof Error ? error.message : String(error);
      if (id !== undefined) reply({ id, error: message });
      else console.error(`${name}:`, error);
    }
  }

  return {
    origin,
    port,
    secret,
    keySecret,
    handle: (name, f) => void handlers.set(name, f),
    push(event, payload) {
      if (editors.size === 0) return;
      const message = pack({ event, payload });
      for (const page of editors) page.send(message, () => {});
    },
    onKey: (f) => void (keyPressed = f),
    async close() {
      for (const page of sockets.clients) page.terminate();
      const closed = once(server, 'close');
      server.close();
      server.closeAllConnections();
      await closed;
    },
  };
}

const bootPage = (background: string) =>
  `<!doctype html><html translate="no"><meta charset="utf-8"><title>Tavelo</title>` +
  `<link rel="icon" href="data:,"><style>html{background:${background}}</style>`;

// Parsed from a text: as an object literal a key "__proto__" would set the prototype.
const bootScript = (boot: object) => `globalThis.zxBoot=JSON.parse(${JSON.stringify(JSON.stringify(boot))})`;

/** The file in the app folder, or undefined when the address leads out of it. */
function appFile(appFolder: string, address: string): string | undefined {
  let name;
  try {
    name = decodeURIComponent(address);
  } catch {
    return undefined;
  }
  const path = resolve(appFolder, name);
  return path.startsWith(appFolder + sep) && !name.includes('\0') ? path : undefined;
}
