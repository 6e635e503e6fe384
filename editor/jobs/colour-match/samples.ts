// Small pictures of a clip as it is shown, from which its colours are measured.
import { showAt } from '../../base/players/show-at';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { loadPicture } from '../../media/load-picture';
import { withPlayer } from '../../media/thumbnails';
import { playedFile, reversedFile, stabilisedFile } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, MediaItem } from '../../model/types';
import { cutsOutPeople } from '../../preview/clip/opaque';
import { seenOf } from '../../preview/clip/source-picture';
import { stages } from '../../preview/kinds';
import type { Drawable } from '../../preview/types';

/** One picture alone could mislead: somebody in a red jacket crosses it. */
const PROBKI = 5;
/** Width in pixels. */
const SZER = 160;
/** Seconds of a very short clip over which they are spread. */
const LEAST_SPAN = 0.05;

/** The picture in small. */
function _rysuj(source: Drawable, w: number, h: number): HTMLCanvasElement {
  const height = Math.max(1, Math.round((SZER * (h || 9)) / (w || 16)));
  const canvas = Object.assign(document.createElement('canvas'), { width: SZER, height });
  canvas.getContext('2d')!.drawImage(source, 0, 0, SZER, height);
  return canvas;
}

/** What can be seen of it: the colours of a green screen don't count. `second` is that of the source. */
async function shown(
  clip: Clip,
  media: MediaItem,
  picture: HTMLCanvasElement,
  time: number,
  second: number,
): Promise<Uint8ClampedArray> {
  const { width: sw, height: sh } = picture;
  if (cutsOutPeople(clip)) await stages.people.prepare?.(clip, picture, sw, sh, second);
  const seen = seenOf(picture, { clip, media, time, sw, sh, enough: 1 });
  const g = _rysuj(seen, sw, sh).getContext('2d')!;
  return g.getImageData(0, 0, sw, sh).data;
}

async function takeSamples(clip: Clip, media: MediaItem): Promise<Uint8ClampedArray[]> {
  if (media.type === 'image') {
    const picture = await loadPicture(media.url);
    return [
      await shown(clip, media, _rysuj(picture, picture.naturalWidth, picture.naturalHeight), clip.start, 0),
    ];
  }
  const isOwnFile = !stabilisedFile(clip) && !reversedFile(clip);
  const url = isOwnFile ? media.url : U.toFileURL(playedFile(clip, media));
  const span = Math.max(LEAST_SPAN, clip.duration * (clip.speed || 1));
  const parts = clip.freeze ? [0] : Array.from({ length: PROBKI }, (_, i) => 0.1 + (0.8 * i) / (PROBKI - 1));
  return withPlayer(url, async (player) => {
    const samples: Uint8ClampedArray[] = [];
    for (const part of parts) {
      const second = Math.max(0, clip.in + part * span);
      await showAt(player, second + ((isOwnFile && media.start) || 0), { fps: media.fps });
      const picture = _rysuj(player, player.videoWidth, player.videoHeight);
      samples.push(await shown(clip, media, picture, clip.start + part * clip.duration, second));
    }
    return samples;
  });
}

/** Pixels of the clip with its corrections. Rejects with a text for the user. */
export async function probki(clip: Clip): Promise<Uint8ClampedArray[]> {
  const media = S.mediaById(clip.mediaId);
  if (!media || media.missing) throw new Error(I18N.t('colormatch.noMedia'));
  try {
    // Its own pictures are kept by its id.
    return await takeSamples({ ...clip, id: `${clip.id}-sample` }, media);
  } catch (error) {
    console.warn('colour match:', error);
    throw new Error(I18N.t('colormatch.noMedia'), { cause: error });
  }
}
