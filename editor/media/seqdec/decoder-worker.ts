// Decodes films beside the page, so that frames go on coming while the page draws.
import { canHalve, Halver } from './halve';

/** Each decoder has an id of the page's choice. */
export type ForDecoder<Message> = Message & { id: number };

export type Order =
  /** Each picture is halved so many times, if its sides allow it. */
  | { do: 'configure'; config: VideoDecoderConfig; halvings: number }
  | { do: 'decode'; chunk: EncodedVideoChunk }
  | { do: 'flush' }
  | { do: 'close' };

export type News =
  | { is: 'frame'; frame: VideoFrame }
  /** So many of the chunks that were given have left the queue, and their pictures too. */
  | { is: 'dequeue'; count: number }
  | { is: 'flushed' }
  | { is: 'error'; error: Error };

interface Place {
  decoder: VideoDecoder;
  /** Chunks. */
  given: number;
  halvings: number;
  halver: Halver;
  /** Pictures that are still to be halved. */
  waiting: number;
  /** Ends with the last of them. */
  last: Promise<void>;
}

const places = new Map<number, Place>();

const tell = (news: ForDecoder<News>, owned: Transferable[] = []): void =>
  postMessage(news, { transfer: owned });

function open(id: number): Place {
  const fail = (error: Error) => tell({ id, is: 'error', error });
  const handOn = (frame: VideoFrame) => tell({ id, is: 'frame', frame }, [frame]);
  const tellQueue = () =>
    tell({ id, is: 'dequeue', count: place.given - decoder.decodeQueueSize - place.waiting });
  const decoder = new VideoDecoder({
    output(frame) {
      if (place.halvings === 0) return handOn(frame);
      place.waiting++;
      place.last = place.last
        .then(() => halved(frame, place))
        .then(handOn)
        .catch(fail)
        .then(() => {
          place.waiting--;
          tellQueue();
        });
    },
    error: fail,
  });
  decoder.addEventListener('dequeue', tellQueue);
  const place: Place = {
    decoder,
    given: 0,
    halvings: 0,
    halver: new Halver(),
    waiting: 0,
    last: Promise.resolve(),
  };
  places.set(id, place);
  return place;
}

async function halved(frame: VideoFrame, { decoder, halvings, halver }: Place): Promise<VideoFrame> {
  for (let i = 0; i < halvings && canHalve(frame) && decoder.state !== 'closed'; i++)
    frame = await halver.halve(frame);
  return frame;
}

async function follow(order: ForDecoder<Order>): Promise<void> {
  const { id } = order;
  const place = places.get(id) ?? open(id);
  const { decoder } = place;
  if (order.do === 'configure') {
    place.halvings = order.halvings;
    decoder.configure(order.config);
  } else if (order.do === 'decode') {
    place.given++;
    decoder.decode(order.chunk);
  } else if (order.do === 'flush') {
    await decoder.flush();
    await place.last;
    tell({ id, is: 'flushed' });
  } else {
    places.delete(id);
    if (decoder.state !== 'closed') decoder.close();
  }
}

addEventListener('message', ({ data }: MessageEvent<ForDecoder<Order>>) => {
  follow(data).catch((error: Error) => tell({ id: data.id, is: 'error', error }));
});
