// The filters that surfaces call by name, url(#f-…): each pixel against the average of its four neighbours.

/**
 * A convolution in the page's own primitive takes twice as long without a graphics card, and draws bright lines
 * along the borders of pictures that are smaller than the frame. Here a neighbour that lies beyond the border is the
 * pixel itself, and the picture stays as transparent as it was.
 */
const neighbour = (shift: string, result: string): string =>
  `<feOffset in="SourceGraphic" ${shift} result="shifted"/>
   <feComposite in="shifted" in2="SourceGraphic" operator="over" result="${result}"/>`;

const mix = (a: string, b: string, shareA: number, shareB: number, result: string, plus = 0): string =>
  `<feComposite in="${a}" in2="${b}" operator="arithmetic" k2="${shareA}" k3="${shareB}" k4="${plus}" result="${result}"/>`;

interface Sharpening {
  /** How many times the difference from its neighbours is added to each pixel. */
  amount: number;
  /** Then around the middle grey. */
  contrast: number;
}

export const NAMED_FILTERS = new Map<string, Sharpening>([
  ['f-sharpen', { amount: 1.4, contrast: 1 }],
  ['f-enhance', { amount: 1, contrast: 1.06 }],
]);

/** Works on the stored sRGB values. */
const filter = (id: string, { amount, contrast }: Sharpening): string =>
  `<filter id="${id}" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">
     ${neighbour('dx="1"', 'left')}${neighbour('dx="-1"', 'right')}
     ${neighbour('dy="1"', 'above')}${neighbour('dy="-1"', 'below')}
     ${mix('left', 'right', 0.5, 0.5, 'beside')}${mix('above', 'below', 0.5, 0.5, 'upright')}
     ${mix('beside', 'upright', 0.5, 0.5, 'average')}
     ${mix('SourceGraphic', 'average', (1 + amount) * contrast, -amount * contrast, 'sharp', (1 - contrast) / 2)}
     <feComposite in="sharp" in2="SourceGraphic" operator="atop"/>
   </filter>`;

export function addNamedFilters(): void {
  const svg = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
  svg.setAttribute('width', '0');
  svg.setAttribute('height', '0');
  svg.style.position = 'absolute';
  svg.innerHTML = [...NAMED_FILTERS].map((named) => filter(...named)).join('');
  document.body.append(svg);
}
