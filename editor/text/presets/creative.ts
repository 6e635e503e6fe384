// Titles in the manner of comics, games, sports and handwriting.
import type { Looks } from './looks';

/**
 * No look here sets `y` or an animation, so place and movement are left to whatever fills in
 * missing fields. The shadows do different jobs: `comic` has the least blur and the largest
 * offset, in the colour of its outline, which gives a hard, dropped edge, while `gaming` has no
 * vertical offset and a bright green, which gives a halo around the letters.
 */
export const creative: Looks = {
  comic: [
    { font: 'Comic Sans MS', size: 100, bold: true, uppercase: true, color: '#ffe23a' },
    { stroke: '#101010', strokeW: 10, shadowColor: '#101010', shadowBlur: 0.02, shadowY: 0.1 },
  ],
  horror: [
    { font: 'Times New Roman', size: 108, bold: true, uppercase: true, letterSpacing: 4 },
    { color: '#ff2a2a', gradient: '#4a0000', stroke: '#000000', strokeW: 6 },
    { shadowColor: '#8b0000', shadowBlur: 0.35, shadowY: 0.02 },
  ],
  chalk: [
    { font: 'Segoe Script', size: 84, letterSpacing: 1, color: '#f2f4f0' },
    { shadowColor: '#000000', shadowBlur: 0.32, shadowY: 0.02 },
  ],
  sport: [
    { font: 'Arial Black', size: 112, bold: true, italic: true, uppercase: true, letterSpacing: 1 },
    { color: '#eaf6ff', gradient: '#0a6cff', stroke: '#02132e', strokeW: 7 },
    { shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.05 },
  ],
  gaming: [
    { font: 'Consolas', size: 92, bold: true, uppercase: true, letterSpacing: 3, color: '#9dff5c' },
    { stroke: '#06210a', strokeW: 4, shadowColor: '#6dff2a', shadowBlur: 0.3, shadowY: 0 },
  ],
  handwriting: [
    { font: 'Lucida Handwriting', size: 88, color: '#ffffff' },
    { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.05 },
  ],
};
