// The page's side of the worker that looks for the object.
import type { Found, Frame, Marked } from './types';
import type { Answer, Order } from './tracking-worker';
// oxlint-disable-next-line import/default -- made by the builder
import TrackingWorker from './tracking-worker?worker&inline';

/** Closed or laid to rest by whoever makes it; one question at a time. */
export class FarTracker {
  readonly _worker = new TrackingWorker();
  _answer: (answer: Answer) => void = () => {};
  _fail: (error: Error) => void = () => {};

  constructor() {
    this._worker.addEventListener('message', ({ data }: MessageEvent<Answer>) => this._answer(data));
    this._worker.addEventListener('error', ({ message }) => this._fail(new Error(message)));
  }

  /** The picture is the worker's from then on. */
  read(picture: VideoFrame | ImageBitmap, width: number, height: number): Promise<Frame> {
    return this._ask({ do: 'read', picture, width, height }, [picture]) as Promise<Frame>;
  }

  async learn(frame: Frame, marked: Marked): Promise<void> {
    await this._ask({ do: 'learn', frame, marked });
  }

  find(frame: Frame, isNew?: boolean): Promise<Found> {
    return this._ask({ do: 'find', frame, isNew }, [frame.data.buffer]) as Promise<Found>;
  }

  _ask(order: Order, owned: Transferable[] = []): Promise<Answer> {
    return new Promise((answer, fail) => {
      this._answer = answer;
      this._fail = fail;
      this._worker.postMessage(order, owned);
    });
  }

  close(): void {
    this._worker.terminate();
  }

  /** Keeps the worker for the next time, when all questions are answered. */
  rest(): void {
    resting.push(this);
  }
}

/** New ones are slow for their first second, until the browser has compiled what they run. */
const resting: FarTracker[] = [];

export const wakeTracker = (): FarTracker => resting.pop() ?? new FarTracker();
