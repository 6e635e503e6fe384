// Corrects the colours of a clip's picture: curves, temperature and tint, then a look from a table.
import { clamp } from '../../base/values/numbers';
import type { Clip, ClipGrade } from '../../model/types';
import type { Drawable } from '../../preview/types';
import { pixelStage } from '../pixel-stage';
import { identityCurves, isNeutral, LEVELS, tableOf } from './curves';
import { gradePixels, SHIFT } from './grade-pixels';
import { lutById, lutPixels } from './lut-pool';

/** Less of a look can't be seen. */
const LEAST_MIX = 0.001;

const graded = pixelStage(
  `
uniform sampler2D curves, cube;
uniform float bends, temperature, tint, size, strength;

float curved(float level, int channel) {
  return texture(curves, vec2((level * ${LEVELS - 1}.0 + 0.5) / ${LEVELS}.0, 0.5))[channel];
}

// The cube lies there as squares side by side, one for each blue. Half a point at their edges stays out of reach.
vec3 look(vec3 color) {
  float last = size - 1.0;
  float blue = color.b * last;
  vec2 at = (color.rg * last + 0.5) / vec2(size * size, size);
  vec2 below = at + vec2(floor(blue) / size, 0);
  vec2 above = at + vec2(min(floor(blue) + 1.0, last) / size, 0);
  return mix(texture(cube, below).rgb, texture(cube, above).rgb, fract(blue));
}

void main() {
  vec4 pixel = pixelHere();
  vec3 color = pixel.rgb;
  if (bends > 0.0) color = vec3(curved(color.r, 0), curved(color.g, 1), curved(color.b, 2));
  color = clamp(color + ${SHIFT} * vec3(temperature, tint, -temperature), 0.0, 1.0);
  if (strength > 0.0) color = mix(color, look(color), strength);
  result = vec4(color, pixel.a);
}`,
  gradePixels,
);

const mixOf = ({ lutMix = 1 }: ClipGrade): number => clamp(lutMix, 0, 1);

/** A look acts by itself, the rest only while grading is switched on. */
export function isActive(grade: ClipGrade | undefined): boolean {
  if (!grade) return false;
  return grade.enabled || (mixOf(grade) > LEAST_MIX && lutById(grade.lutId) !== null);
}

/** The picture in its new colours. It holds until the next stage runs. */
export function apply(source: Drawable, w: number, h: number, { grade }: Pick<Clip, 'grade'>): Drawable {
  const { enabled, temp, tint, curves } = grade;
  const lut = mixOf(grade) > LEAST_MIX ? lutById(grade.lutId) : null;
  const pixels = lutPixels(lut);
  const size = lut?.size ?? 0;
  const table = tableOf((enabled && curves) || identityCurves());
  return graded(
    source,
    w,
    h,
    {
      bends: Number(!isNeutral(table)),
      temperature: enabled ? temp || 0 : 0,
      tint: enabled ? tint || 0 : 0,
      size,
      strength: pixels ? mixOf(grade) : 0,
    },
    {
      curves: { width: LEVELS, height: 1, pixels: table },
      // Without a look the last one stays on the card, for the next clip that has it.
      ...(pixels && { cube: { width: size ** 2, height: size, pixels } }),
    },
  );
}
