// A video decoder that works beside the page. The browser's own stands still while the page is busy drawing.
import type { ForDecoder, News, Order } from './decoder-worker';
// oxlint-disable-next-line import/default -- made by the builder
import DecoderWorker from './decoder-worker?worker&inline';

/** One serves all decoders: it only hands on what they need. */
let worker: Worker | undefined;
let lastId = 0;
const decoders = new Map<number, FarDecoder>();

function startWorker(): Worker {
  const started = new DecoderWorker();
  started.addEventListener('message', ({ data }: MessageEvent<ForDecoder<News>>) => {
    const decoder = decoders.get(data.id);
    if (decoder) decoder._hear(data);
    else if (data.is === 'frame') data.frame.close();
  });
  started.addEventListener('error', ({ message }) => {
    for (const decoder of decoders.values()) decoder._hear({ is: 'error', error: new Error(message) });
  });
  return started;
}

/** Used like a `VideoDecoder`, but it can halve its pictures, and every failure comes as the decoder's own. */
export class FarDecoder extends EventTarget {
  readonly _id = ++lastId;
  /** Chunks, and those of them that have left the queue. */
  _given = 0;
  _taken = 0;
  _flushed: (() => void) | null = null;

  constructor(readonly _init: { output(frame: VideoFrame): void; error(error: Error): void }) {
    super();
    decoders.set(this._id, this);
  }

  get decodeQueueSize(): number {
    return this._given - this._taken;
  }

  /** Each picture comes halved so many times, if its sides allow it. */
  configure(config: VideoDecoderConfig, halvings: number): void {
    this._tell({ do: 'configure', config, halvings });
  }

  decode(chunk: EncodedVideoChunk): void {
    this._given++;
    this._tell({ do: 'decode', chunk });
  }

  flush(): Promise<void> {
    this._tell({ do: 'flush' });
    return new Promise((done) => {
      this._flushed = done;
    });
  }

  close(): void {
    decoders.delete(this._id);
    this._tell({ do: 'close' });
  }

  _tell(order: Order): void {
    worker ??= startWorker();
    worker.postMessage({ ...order, id: this._id } satisfies ForDecoder<Order>);
  }

  _hear(news: News): void {
    if (news.is === 'frame') this._init.output(news.frame);
    else if (news.is === 'error') this._init.error(news.error);
    else if (news.is === 'flushed') this._flushed?.();
    else {
      this._taken = news.count;
      this.dispatchEvent(new Event('dequeue'));
    }
  }
}
