// Decodes films beside the page, so that frames go on coming while the page draws.

/** Each decoder has an id of the page's choice. */
export type ForDecoder<Message> = Message & { id: number };

export type Order =
  | { do: 'configure'; config: VideoDecoderConfig }
  | { do: 'decode'; chunk: EncodedVideoChunk }
  | { do: 'flush' }
  | { do: 'close' };

export type News =
  | { is: 'frame'; frame: VideoFrame }
  /** So many of the chunks that were given have left the queue. */
  | { is: 'dequeue'; count: number }
  | { is: 'flushed' }
  | { is: 'error'; error: Error };

interface Place {
  decoder: VideoDecoder;
  /** Chunks. */
  given: number;
}

const places = new Map<number, Place>();

const tell = (news: ForDecoder<News>, owned: Transferable[] = []): void =>
  postMessage(news, { transfer: owned });

function open(id: number): Place {
  const decoder = new VideoDecoder({
    output: (frame) => tell({ id, is: 'frame', frame }, [frame]),
    error: (error) => tell({ id, is: 'error', error }),
  });
  const place = { decoder, given: 0 };
  decoder.addEventListener('dequeue', () =>
    tell({ id, is: 'dequeue', count: place.given - decoder.decodeQueueSize }),
  );
  places.set(id, place);
  return place;
}

async function follow(order: ForDecoder<Order>): Promise<void> {
  const { id } = order;
  const place = places.get(id) ?? open(id);
  const { decoder } = place;
  if (order.do === 'configure') decoder.configure(order.config);
  else if (order.do === 'decode') {
    place.given++;
    decoder.decode(order.chunk);
  } else if (order.do === 'flush') {
    await decoder.flush();
    tell({ id, is: 'flushed' });
  } else {
    places.delete(id);
    if (decoder.state !== 'closed') decoder.close();
  }
}

addEventListener('message', ({ data }: MessageEvent<ForDecoder<Order>>) => {
  follow(data).catch((error: Error) => tell({ id: data.id, is: 'error', error }));
});
