// Colours as hue, saturation and value or lightness, for the picker. Hues in degrees, channels in 0..255, the rest 0..1.

export type Channels = [r: number, g: number, b: number];

function hueOf([r, g, b]: Channels, max: number, range: number): number {
  if (range === 0) return 0;
  if (max === r) return (60 * ((g - b) / range) + 360) % 360;
  return max === g ? 60 * ((b - r) / range + 2) : 60 * ((r - g) / range + 4);
}

export function _rgb2hsv(...colour: Channels): [h: number, s: number, v: number] {
  const max = Math.max(...colour);
  const range = max - Math.min(...colour);
  return [hueOf(colour, max, range), max === 0 ? 0 : range / max, max / 255];
}

export function _hsv2rgb(h: number, s: number, v: number): Channels {
  const channel = (n: number): number => {
    const k = (n + h / 60) % 6;
    return 255 * (v - v * s * Math.max(0, Math.min(k, 4 - k, 1)));
  };
  return [channel(5), channel(3), channel(1)];
}

export function _rgb2hsl(...colour: Channels): [h: number, s: number, l: number] {
  const max = Math.max(...colour);
  const range = max - Math.min(...colour);
  const l = (2 * max - range) / 510;
  return [hueOf(colour, max, range), range === 0 ? 0 : range / 255 / (1 - Math.abs(2 * l - 1)), l];
}

export function _hsl2rgb(h: number, s: number, l: number): Channels {
  const reach = s * Math.min(l, 1 - l);
  const channel = (n: number): number => {
    const k = (n + h / 30) % 12;
    return 255 * (l - reach * Math.max(-1, Math.min(k - 3, 9 - k, 1)));
  };
  return [channel(0), channel(8), channel(4)];
}
