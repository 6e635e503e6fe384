// Titles for weddings, birthdays, holidays and sales.
import type { Looks } from './looks';

/**
 * `color` and `gradient` belong together: a look that changes one usually needs the other to
 * match. `newYear` has a light shadow without vertical offset, so it surrounds the letters as a
 * glow, while the black shadows of the others fall below them. Only `sale` has a ground, and it
 * names no shape for it.
 */
export const occasion: Looks = {
  wedding: [
    { font: 'Gabriola', size: 100, italic: true, letterSpacing: 2, color: '#fff6e8', gradient: '#e0bd7f' },
    { shadowColor: '#3a2a12', shadowBlur: 0.18, shadowY: 0.04 },
  ],
  birthday: [
    { font: 'Comic Sans MS', size: 104, bold: true, color: '#fff1a8', gradient: '#ff6ac1' },
    { stroke: '#3a0b2a', strokeW: 6, shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.05 },
  ],
  sale: [
    { font: 'Arial Black', size: 108, bold: true, uppercase: true, letterSpacing: 2, color: '#fffbe6' },
    { bg: '#e01b1b', shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.06 },
  ],
  newYear: [
    { font: 'Georgia', size: 104, bold: true, uppercase: true, letterSpacing: 3 },
    { color: '#ffe9a8', gradient: '#b8860b', stroke: '#0b1030', strokeW: 7 },
    { shadowColor: '#ffd86b', shadowBlur: 0.28, shadowY: 0 },
  ],
  christmas: [
    { font: 'Georgia', size: 100, bold: true, uppercase: true, color: '#ffffff', gradient: '#c62828' },
    { stroke: '#0e3b21', strokeW: 7, shadowColor: '#000000', shadowBlur: 0.14, shadowY: 0.05 },
  ],
};
