// Names, subtitles and credits of films and documentaries.
import type { Looks } from './looks';

/**
 * `lineHeight` multiplies `size`, so each further line of `credits` adds 44 × 1.6 = 70.4 px.
 * Positive `y` lies below the middle, in half frame heights: 0.44 puts `subtitle` about 238 px
 * down in a frame of 1080. The `b8` that ends the ground of `lowerThird` is its opacity, 184 / 255
 * or about 72 %.
 */
export const film: Looks = {
  lowerThird: [
    { font: 'Segoe UI', size: 54, bold: true, letterSpacing: 0.5, lineHeight: 1.35, align: 'left', y: 0.34 },
    { color: '#ffffff', bg: '#0a0c10b8', shadow: false },
  ],
  subtitle: [
    { font: 'Arial', size: 48, lineHeight: 1.25, y: 0.44, color: '#ffffff', stroke: '#000000', strokeW: 5 },
    { shadowColor: '#000000', shadowBlur: 0.1, shadowY: 0.04 },
  ],
  credits: [
    { font: 'Georgia', size: 44, uppercase: true, letterSpacing: 6, lineHeight: 1.6, color: '#cfd6e4' },
    { shadow: false },
  ],
  documentary: [
    { font: 'Georgia', size: 64, letterSpacing: 1, y: -0.3, color: '#ffffff' },
    { shadowColor: '#000000', shadowBlur: 0.22, shadowY: 0.05 },
  ],
  quote: [
    { font: 'Georgia', size: 72, italic: true, lineHeight: 1.35, color: '#f4f7ff' },
    { shadowColor: '#000000', shadowBlur: 0.18, shadowY: 0.05 },
  ],
};
