// The chroma key: makes the pixels of one colour, a green or blue screen, transparent.
import type { ClipChroma } from '../../model/types';
import { stages } from '../../preview/kinds';
import type { Drawable } from '../../preview/types';
import { pixelStage } from '../pixel-stage';
import { autoTune } from './auto-tune';
import { _uv, CB, CR, DEFAULT_KEY, hexToRgb } from './colour-distance';
import { DIRECTIONS, keyPixels, SPILL } from './key-pixels';

const keyed = pixelStage(
  `
uniform float cb, cr, similarity, smoothness;

float keptOf(vec3 color) {
  vec2 chroma = vec2(
    0.5 + dot(color, vec3(${CB})),
    0.5 + dot(color, vec3(${CR})));
  return smoothstep(similarity, similarity + smoothness, distance(chroma, vec2(cb, cr)));
}

void main() {
  vec4 pixel = pixelHere();
  float kept = keptOf(pixel.rgb);
  float green = min(pixel.g, (pixel.r + pixel.b) / 2.0);
  // Half transparent edges have caught the screen's light, and what lies beside the screen.
  float unlit = kept;
  vec2 size = vec2(textureSize(source, 0));
  vec2 reach = ${SPILL} * vec2(size.y / size.x, 1.0);
  int directions = green < pixel.g && kept > 0.0 ? ${DIRECTIONS} : 0;
  for (int i = 0; i < directions; i++) {
    float angle = float(i) * radians(360.0) / ${DIRECTIONS}.0;
    unlit = min(unlit, keptOf(pixelAt(place + reach * vec2(cos(angle), sin(angle))).rgb));
  }
  result = vec4(pixel.r, mix(green, pixel.g, unlit), pixel.b, pixel.a * kept);
}`,
  keyPixels,
);

/** The picture without what is as similar to the key colour as the settings say. It holds until the next stage runs. */
export function apply(source: Drawable, w: number, h: number, settings: Partial<ClipChroma>): Drawable {
  const { color, similarity = 0.35, smoothness = 0.1 } = settings;
  const [cb, cr] = _uv(...hexToRgb(color || DEFAULT_KEY));
  return keyed(source, w, h, { cb, cr, similarity, smoothness: Math.max(smoothness, 0.001) });
}

function init(): void {
  stages.keying = {
    actsOn: ({ chroma }) => Boolean(chroma?.enabled),
    change: (source, { clip, sw, sh, enough }) => apply(source, sw * enough, sh * enough, clip.chroma),
  };
}

export const Chroma = { init, autoTune };
