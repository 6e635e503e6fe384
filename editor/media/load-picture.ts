// Loads pictures, and drawings so that they look the same wherever they are drawn.

export function loadPicture(url: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const picture = new Image();
    picture.addEventListener('load', () => resolve(picture));
    picture.addEventListener('error', () => reject(new Error(`no picture: ${url}`)));
    picture.src = url;
  });
}

/** Pixels of the longer side, as when the host tries a drawing. */
const SIDE = 1024;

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

/** One without a size of its own gets one: it would take that of each canvas, and look different in the film. */
export async function loadDrawing(url: string): Promise<HTMLImageElement> {
  const drawing = await loadPicture(url);
  if (await hasSize(drawing)) return drawing;
  const { naturalWidth, naturalHeight } = drawing;
  const [width, height] = [naturalWidth, naturalHeight].map(
    (side) => (side * SIDE) / Math.max(naturalWidth, naturalHeight),
  );
  const whole = `<svg xmlns="http://www.w3.org/2000/svg" width="${naturalWidth}" height="${naturalHeight}" viewBox="0 0 ${width} ${height}"><image href="${await dataAddress(url)}" width="${width}" height="${height}"/></svg>`;
  return loadPicture(`data:image/svg+xml,${encodeURIComponent(whole)}`);
}
