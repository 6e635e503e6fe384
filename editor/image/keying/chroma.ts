// The chroma key: makes the pixels of one colour, a green or blue screen, transparent.
import type { ClipChroma } from '../../model/types';
import { stages } from '../../preview/kinds';
import type { Drawable } from '../../preview/types';
import { gpuStage } from '../gpu-stage';
import { autoTune } from './auto-tune';
import { _uv, DEFAULT_KEY, hexToRgb } from './colour-distance';

const keyed = gpuStage(`
uniform float cb, cr, similarity, smoothness;
void main() {
  vec4 pixel = pixelHere();
  vec2 chroma = vec2(
    0.5 + dot(pixel.rgb, vec3(-0.168736, -0.331264, 0.5)),
    0.5 + dot(pixel.rgb, vec3(0.5, -0.418688, -0.081312)));
  float kept = smoothstep(similarity, similarity + smoothness, distance(chroma, vec2(cb, cr)));
  // Half transparent edges have caught the screen's light.
  float green = min(pixel.g, (pixel.r + pixel.b) / 2.0);
  result = vec4(pixel.r, mix(green, pixel.g, kept), pixel.b, pixel.a * kept);
}`);

/** The picture without what is as similar to the key colour as the settings say. It holds until the next stage runs. */
function apply(source: Drawable, w: number, h: number, settings: Partial<ClipChroma>): Drawable {
  const { color, similarity = 0.35, smoothness = 0.1 } = settings;
  const [cb, cr] = _uv(...hexToRgb(color || DEFAULT_KEY));
  return keyed(source, w, h, { cb, cr, similarity, smoothness: Math.max(smoothness, 0.001) });
}

function init(): void {
  stages.keying = (source, { clip, sw, sh, enough }) => apply(source, sw * enough, sh * enough, clip.chroma);
}

export const Chroma = { init, apply, autoTune, hexToRgb, _uv };
