// Gives drawings without a size of their own one: they would take that of each canvas, and look different in the film.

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

/** The drawing's own address, or that of one around it. */
export async function sizedAddress(drawing: HTMLImageElement): Promise<string> {
  const { src, naturalWidth, naturalHeight } = drawing;
  if (await hasSize(drawing)) return src;
  const [width, height] = [naturalWidth, naturalHeight].map(
    (side) => (side * SIDE) / Math.max(naturalWidth, naturalHeight),
  );
  const whole = `<svg xmlns="http://www.w3.org/2000/svg" width="${naturalWidth}" height="${naturalHeight}" viewBox="0 0 ${width} ${height}"><image href="${await dataAddress(src)}" width="${width}" height="${height}"/></svg>`;
  return `data:image/svg+xml,${encodeURIComponent(whole)}`;
}
