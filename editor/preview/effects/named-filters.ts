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

/** Gives pixel × `own` − average × `around` + `plus`, in the stored sRGB values. */
const filter = (id: string, own: number, around: number, plus: number): string =>
  `<filter id="${id}" x="0" y="0" width="1" height="1" color-interpolation-filters="sRGB">
     ${neighbour('dx="1"', 'left')}${neighbour('dx="-1"', 'right')}
     ${neighbour('dy="1"', 'above')}${neighbour('dy="-1"', 'below')}
     ${mix('left', 'right', 0.5, 0.5, 'beside')}${mix('above', 'below', 0.5, 0.5, 'upright')}
     ${mix('beside', 'upright', 0.5, 0.5, 'average')}
     ${mix('SourceGraphic', 'average', own, -around, 'sharp', plus)}
     <feComposite in="sharp" in2="SourceGraphic" operator="atop"/>
   </filter>`;

/** Enhancing also adds contrast, 6 % around the middle grey. */
const CONTRAST = 1.06;

export function addNamedFilters(): void {
  const svg = document.createElementNS('http://www.w3.org/2000/svg', 'svg');
  svg.setAttribute('width', '0');
  svg.setAttribute('height', '0');
  svg.style.position = 'absolute';
  svg.innerHTML =
    filter('f-sharpen', 2.4, 1.4, 0) + filter('f-enhance', 2 * CONTRAST, CONTRAST, (1 - CONTRAST) / 2);
  document.body.append(svg);
}
