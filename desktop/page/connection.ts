// The page's end of the socket to the host.
import { pack, slicesOf, unpack, type ToHost, type ToPage } from '../server/wire';

export interface Connection {
  /** Rejects with the host's own message. */
  request<T = unknown>(name: string, ...args: unknown[]): Promise<T>;
  /**
   * Carries no id, so no reply can be matched to it and the caller learns of no failure.
   */
  notice(name: string, ...args: unknown[]): void;
  on<T = unknown>(event: string, f: (payload: T) => void): void;
}

const REOPEN_MS = 300;

function open(): Connection {
  // Events go to the window only.
  const address = `ws://${location.host}/ws${typeof document === 'undefined' ? '?worker' : ''}`;
  // Requests that wait for a reply, by id. Like the listeners and lastId, the map outlives a
  // single socket, so ids do not repeat after a reconnect.
  const pending = new Map<number, { resolve: (result: any) => void; reject: (error: Error) => void }>();
  const listeners = new Map<string, ((payload: any) => void)[]>();
  let lastId = 0;
  let queue: Uint8Array<ArrayBuffer>[] = [];
  let socket: WebSocket;

  const sendSlices = (packed: Uint8Array<ArrayBuffer>): void =>
    slicesOf(packed).forEach((slice) => socket.send(slice));

  // Runs again after every close and replaces the shared socket; listeners need not register anew.
  function start(): void {
    socket = new WebSocket(address);
    socket.binaryType = 'arraybuffer';
    socket.addEventListener('open', () => {
      queue.forEach(sendSlices);
      queue = [];
    });
    socket.addEventListener('message', (event) => receive(unpack(event.data) as ToPage));
    // Also follows a failed attempt to connect, so attempts go on until one succeeds. The queue is
    // emptied along with the pending requests: a request already rejected must not reach the host
    // later. Queued notices are dropped too.
    socket.addEventListener('close', () => {
      for (const { reject } of pending.values()) reject(new Error('The connection to the host was lost'));
      pending.clear();
      queue = [];
      setTimeout(start, REOPEN_MS);
    });
  }

  function receive(message: ToPage): void {
    if ('event' in message) {
      for (const f of listeners.get(message.event) ?? []) f(message.payload);
      return;
    }
    // A reply whose id is no longer pending is ignored.
    const request = pending.get(message.id);
    pending.delete(message.id);
    if ('error' in message) request?.reject(new Error(message.error));
    else request?.resolve(message.result);
  }

  function send(message: ToHost): void {
    const packed = pack(message);
    if (socket.readyState === WebSocket.OPEN) sendSlices(packed);
    else queue.push(packed);
  }

  start();
  return {
    request: (name, ...args) =>
      new Promise((resolve, reject) => {
        // Sending before registering is fine, since a reply can only arrive in a later event. If
        // packing throws, the promise rejects and no entry stays behind.
        const id = ++lastId;
        send({ id, name, args });
        pending.set(id, { resolve, reject });
      }),
    notice: (name, ...args) => send({ name, args }),
    // Builds a new array, so a listener added while an event is being delivered does not get that
    // event.
    on: (event, f) => void listeners.set(event, [...(listeners.get(event) ?? []), f]),
  };
}

let connection: Connection | undefined;

/** The one connection of this page or worker; usable at once, messages wait until it is open. */
export const connect = (): Connection => (connection ??= open());
