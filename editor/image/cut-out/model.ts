// The model that finds people in a picture: wraps the package that brings it. All its files lie beside the page.
import type * as Package from '@mediapipe/selfie_segmentation';
import graph from '@mediapipe/selfie_segmentation/selfie_segmentation.binarypb?url';
import script from '@mediapipe/selfie_segmentation/selfie_segmentation.js?url';
import network from '@mediapipe/selfie_segmentation/selfie_segmentation.tflite?url';
import runtime from '@mediapipe/selfie_segmentation/selfie_segmentation_solution_simd_wasm_bin.js?url';
import wasm from '@mediapipe/selfie_segmentation/selfie_segmentation_solution_simd_wasm_bin.wasm?url';
import type { Drawable } from '../../preview/types';

/** By the names under which the package asks for them. */
const FILES: Record<string, string> = {
  'selfie_segmentation.binarypb': graph,
  'selfie_segmentation.tflite': network,
  'selfie_segmentation_solution_simd_wasm_bin.js': runtime,
  'selfie_segmentation_solution_simd_wasm_bin.wasm': wasm,
};

/** The general network; number 1 is quicker and less exact. */
const MODEL = 0;

/** Of the picture that the network works on, in pixels. Given a larger one, its mask would have steps. */
export const SIDE = 256;

/**
 * Says how surely a person is at each pixel of an opaque picture of `SIDE` × `SIDE`: by the alpha of the answer, or by its red where alpha
 * is full everywhere. One picture at a time.
 */
export type FindPeople = (picture: ImageData) => Promise<Drawable>;

/** The package is a script that leaves its class in the window. */
async function loadPackage(): Promise<typeof Package> {
  await new Promise((onload, onerror) => {
    document.head.append(Object.assign(document.createElement('script'), { src: script, onload, onerror }));
  });
  return window as unknown as typeof Package;
}

/** Takes a few seconds. */
export async function openModel(): Promise<FindPeople> {
  const { SelfieSegmentation } = await loadPackage();
  const model = new SelfieSegmentation({ locateFile: (name) => FILES[name] ?? name });
  model.setOptions({ modelSelection: MODEL });
  let _resolve: ((results: Package.Results) => void) | null = null;
  model.onResults((results) => _resolve?.(results));

  const findPeople: FindPeople = async (picture) => {
    const { image, segmentationMask } = await new Promise<Package.Results>((resolve, reject) => {
      _resolve = resolve;
      // It takes whatever can be a texture. When it has ended, the results have come.
      const sent = model.send({ image: picture as unknown as HTMLCanvasElement });
      sent.then(() => reject(new Error('no results')), reject);
    });
    if (isBlank(image)) throw new Error('the graphics card has forgotten the model');
    return segmentationMask;
  };
  // The first picture takes as long as a hundred others.
  await findPeople(new ImageData(new Uint8ClampedArray(4 * SIDE * SIDE).fill(255), SIDE));
  return findPeople;
}

/** After a reset of the graphics card the package goes on with empty pictures, in which nobody would be found. */
function isBlank(image: Drawable): boolean {
  const g = Object.assign(document.createElement('canvas'), { width: 1, height: 1 }).getContext('2d')!;
  g.drawImage(image, 0, 0);
  return g.getImageData(0, 0, 1, 1).data[3] === 0;
}
