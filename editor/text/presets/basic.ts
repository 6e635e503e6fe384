// Plain titles, captions and warnings.
import type { Looks } from './looks';

/**
 * `y` is measured from the middle in half frame heights: in a frame of 1080, -0.25 puts `header`
 * 135 px above it and 0.38 puts `caption` about 205 px below. Fields left out, as most are in
 * `plain`, are not decided here.
 */
export const basic: Looks = {
  header: [
    { font: 'Arial', size: 90, bold: true, y: -0.25, color: '#ffffff', stroke: '#000000', strokeW: 6 },
  ],
  caption: [
    { font: 'Arial', size: 52, bold: true, y: 0.38, color: '#ffffff', stroke: '#000000', strokeW: 4 },
  ],
  appTitle: [{ font: 'Impact', size: 120, bold: true, color: '#00d5b0', stroke: '#062a25', strokeW: 8 }],
  warning: [
    { font: 'Arial Black', size: 80, bold: true, y: -0.3, color: '#ffd400', stroke: '#5c1a00', strokeW: 6 },
  ],
  plain: [{ font: 'Segoe UI', size: 60, color: '#ffffff' }],
};
