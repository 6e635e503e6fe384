// Loads pictures, and drawings so that they look the same wherever they are drawn.

export function loadPicture(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const picture = new Image();
    picture.addEventListener('load', () => resolve(picture));
    picture.addEventListener('error', () => reject(new Error(`no picture: ${url}`)));
    picture.src = url;
  });
}

/** Pixels of the longer side of a drawing without a size, as when the host tries it. */
const SIDE = 1024;
/** Pixels that the longer side has at least: effects change no more than these, and would make a small drawing coarse. */
const SHARP = 2048;

const hasSize = (drawing: HTMLImageElement): Promise<boolean> =>
  createImageBitmap(drawing, 0, 0, 1, 1).then(
    () => true,
    () => false,
  );

async function dataAddress(url: string): Promise<string> {
  const file = await fetch(url);
  if (!file.ok) throw new Error(`no picture: ${url}`);
  const reader = new FileReader();
  const read = new Promise((resolve, reject) => {
    reader.addEventListener('load', resolve);
    reader.addEventListener('error', reject);
  });
  reader.readAsDataURL(await file.blob());
  await read;
  return reader.result as string;
}

/** A drawing without a size of its own gets one: it would take that of each canvas, and look different in the film. */
export async function loadDrawing(url: string): Promise<HTMLImageElement> {
  const drawing = await loadPicture(url);
  const sides = [drawing.naturalWidth, drawing.naturalHeight];
  const longest = Math.max(...sides);
  const isSized = await hasSize(drawing);
  if (isSized && longest >= SHARP) return drawing;
  const [width, height] = sides.map((side) => Math.ceil((side * SHARP) / longest));
  const [w, h] = isSized ? sides : sides.map((side) => (side * SIDE) / longest);
  const whole = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${w} ${h}"><image href="${await dataAddress(url)}" width="${w}" height="${h}"/></svg>`;
  return loadPicture(`data:image/svg+xml,${encodeURIComponent(whole)}`);
}
