// Keeps a picture that has lost its ground, beside the project and in its library.
import { zx } from '../../base/bridge';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { MediaItem } from '../../model/types';
import { czystaNazwa } from './names';

/** Its colours are read back. */
export const surfaceOf = (W: number, H: number): CanvasRenderingContext2D =>
  Object.assign(document.createElement('canvas'), { width: W, height: H }).getContext('2d', {
    willReadFrequently: true,
  })!;

/** `name` is that of the original; null when another project is open by then. */
export async function saveClear(
  canvas: HTMLCanvasElement,
  name: string,
  unnamed: string,
): Promise<MediaItem | null> {
  const { project, projectPath } = S;
  const picture = await new Promise<Blob | null>((resolve) => void canvas.toBlob(resolve, 'image/png'));
  if (!picture) return null;
  const data = new Uint8Array(await picture.arrayBuffer());
  const base = `${czystaNazwa(name) || unnamed}-bez-tla`;
  const path = await zx.saveRecording({ data, ext: '.png', base, projectPath });
  return S.project === project ? Media.importPath(path) : null;
}
