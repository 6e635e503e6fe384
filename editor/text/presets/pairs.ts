// Titles with a subtitle in a look that goes with them.
import type { LookLines } from './looks';

/**
 * The halves are keyed `title` and `subtitle` here, but their ids end in `.title` and `.sub`. No
 * half sets `y`, because `_pairLayout` works out both places from `size`, `bg`, `extrude`,
 * `strokeW` and `stroke2W`; changing one of these in either half can move both. For `pairNews`,
 * the title is 76 × 1.24 = 94.24 px high, the gap 76 × 0.16 = 12.16 and the subtitle 46 × 1.24 =
 * 57.04. The presets test holds exact places for `pairReview`, `pairNews` and `pairComic`, so its
 * numbers must follow such a change.
 */
export const pairs: Record<string, Record<'title' | 'subtitle', LookLines>> = {
  pairReview: {
    title: [
      { font: 'Impact', size: 124, uppercase: true, letterSpacing: 1, skew: 8 },
      { color: '#ffffff', gradMid: '#ffffff', gradient: '#dcdfe4' },
      { stroke: '#000000', strokeW: 9, stroke2: '#e50914', stroke2W: 6 },
      { shadowColor: '#000000', shadowBlur: 0.18, shadowY: 0.08, extrude: 0.07, extrudeColor: '#5a0006' },
    ],
    subtitle: [
      { font: 'Arial Black', size: 66, bold: true, uppercase: true, skew: 6, color: '#111111' },
      { bg: '#ffd400', bgShape: 'brush', bgPad: 0.35 },
      { shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.05 },
    ],
  },
  pairCinema: {
    title: [
      { font: 'Georgia', size: 104, uppercase: true, letterSpacing: 10, color: '#ffffff' },
      { shadowColor: '#000000', shadowBlur: 0.25, shadowY: 0.05 },
    ],
    subtitle: [
      { font: 'Bahnschrift', size: 38, uppercase: true, letterSpacing: 16, color: '#d6b56b' },
      { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.04 },
    ],
  },
  pairNews: {
    title: [
      { font: 'Arial Black', size: 76, bold: true, uppercase: true, letterSpacing: 1, color: '#ffffff' },
      { bg: '#e50914', bgPad: 0.3, shadow: false },
    ],
    subtitle: [
      { font: 'Segoe UI', size: 46, bold: true, color: '#ffffff', bg: '#0a0c10db', bgPad: 0.5 },
      { shadow: false },
    ],
  },
  pairGaming: {
    title: [
      { font: 'Impact', size: 124, uppercase: true, letterSpacing: 3, skew: 6 },
      { color: '#d6ff5c', gradient: '#21c400', stroke: '#06210a', strokeW: 7 },
      { shadowColor: '#6dff2a', shadowBlur: 0.35, shadowY: 0, extrude: 0.07, extrudeColor: '#0b3d00' },
    ],
    subtitle: [
      { font: 'Consolas', size: 46, bold: true, uppercase: true, letterSpacing: 6, color: '#ffd6f6' },
      { stroke: '#ff2bd6', strokeW: 2, shadowColor: '#ff2bd6', shadowBlur: 0.5, shadowY: 0 },
    ],
  },
  pairGold: {
    title: [
      { font: 'Georgia', size: 112, bold: true, uppercase: true, letterSpacing: 2 },
      { color: '#fff8c9', gradMid: '#f2c13a', gradient: '#a2690a', stroke: '#3a2400', strokeW: 5 },
      { shadowColor: '#000000', shadowBlur: 0.22, shadowY: 0.07, extrude: 0.08, extrudeColor: '#5c3b00' },
    ],
    subtitle: [
      { font: 'Georgia', size: 52, italic: true, letterSpacing: 2, color: '#fff6e0' },
      { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.05 },
    ],
  },
  pairSport: {
    title: [
      { font: 'Arial Black', size: 128, bold: true, italic: true, uppercase: true, skew: 8 },
      { color: '#eaf6ff', gradient: '#0a6cff', stroke: '#02132e', strokeW: 7 },
      { shadowColor: '#000000', shadowBlur: 0.14, shadowY: 0.06, extrude: 0.07, extrudeColor: '#021a40' },
    ],
    subtitle: [
      { font: 'Arial Black', size: 52, bold: true, uppercase: true, letterSpacing: 1, skew: 8 },
      { color: '#ffffff', bg: '#0a6cff', bgShape: 'slant', bgPad: 0.4 },
      { shadowColor: '#000000', shadowBlur: 0.14, shadowY: 0.05 },
    ],
  },
  pairTravel: {
    title: [
      { font: 'Segoe Script', size: 124, bold: true, color: '#ffffff' },
      { shadowColor: '#000000', shadowBlur: 0.25, shadowY: 0.06 },
    ],
    subtitle: [
      { font: 'Bahnschrift', size: 42, uppercase: true, letterSpacing: 16, color: '#ffffff' },
      { shadowColor: '#000000', shadowBlur: 0.25, shadowY: 0.05 },
    ],
  },
  pairRetro: {
    title: [
      { font: 'Arial Black', size: 116, bold: true, italic: true, uppercase: true },
      { color: '#ffe86b', gradMid: '#ff5aa5', gradient: '#7b2ff7', stroke: '#1a0033', strokeW: 6 },
      { shadowColor: '#ff2bd6', shadowBlur: 0.3, shadowY: 0.04 },
      { extrude: 0.09, extrudeColor: '#2d004d', extrudeAngle: 60 },
    ],
    subtitle: [
      { font: 'Arial Black', size: 46, bold: true, italic: true, uppercase: true, letterSpacing: 8 },
      { color: '#e6feff', stroke: '#00a8b8', strokeW: 2 },
      { shadowColor: '#00f6ff', shadowBlur: 0.5, shadowY: 0 },
    ],
  },
  pairMinimal: {
    title: [
      { font: 'Bahnschrift', size: 108, letterSpacing: 4, color: '#ffffff' },
      { shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.03 },
    ],
    subtitle: [
      { font: 'Segoe UI', size: 36, uppercase: true, letterSpacing: 10, color: '#c3cad6' },
      { shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.03 },
    ],
  },
  pairComic: {
    title: [
      { font: 'Impact', size: 140, uppercase: true, letterSpacing: 2, skew: 8 },
      { color: '#fff200', gradient: '#ff8a00' },
      { stroke: '#000000', strokeW: 10, stroke2: '#ffffff', stroke2W: 6 },
      { shadowColor: '#000000', shadowBlur: 0.1, shadowY: 0.08, extrude: 0.1, extrudeColor: '#c40000' },
    ],
    subtitle: [
      { font: 'Arial Black', size: 50, bold: true, uppercase: true, skew: 4, color: '#ffffff' },
      { bg: '#111111', bgShape: 'tag', bgPad: 0.4, shadowColor: '#000000', shadowBlur: 0.16, shadowY: 0.06 },
    ],
  },
  pairTech: {
    title: [
      { font: 'Arial Black', size: 116, bold: true, uppercase: true },
      { color: '#ffffff', gradMid: '#7d8796', gradient: '#f2f5fa' },
      { stroke: '#1a1f28', strokeW: 6, stroke2: '#c9d1dc', stroke2W: 3 },
      { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.06, extrude: 0.06, extrudeColor: '#2a3140' },
    ],
    subtitle: [
      { font: 'Arial Black', size: 48, bold: true, uppercase: true, letterSpacing: 4, skew: 10 },
      { color: '#e6fbff', stroke: '#00334d', strokeW: 3 },
      { shadowColor: '#00b8ff', shadowBlur: 0.5, shadowY: 0 },
    ],
  },
  pairVlog: {
    title: [
      { font: 'Arial Black', size: 112, bold: true, color: '#ffffff', gradient: '#ffb3e6' },
      { stroke: '#ff3fa4', strokeW: 7, stroke2: '#ffffff', stroke2W: 6 },
      { shadowColor: '#3a0026', shadowBlur: 0.2, shadowY: 0.06, extrude: 0.08, extrudeColor: '#8a0c5c' },
    ],
    subtitle: [
      { font: 'Arial Black', size: 44, bold: true, uppercase: true, letterSpacing: 2, color: '#ffffff' },
      { bg: '#ff3fa4', bgShape: 'pill', bgPad: 0.6, shadowColor: '#000000', shadowBlur: 0.14, shadowY: 0.05 },
    ],
  },
  pairDoc: {
    title: [
      { font: 'Georgia', size: 92, letterSpacing: 1, color: '#ffffff' },
      { shadowColor: '#000000', shadowBlur: 0.22, shadowY: 0.05 },
    ],
    subtitle: [
      { font: 'Bahnschrift', size: 40, uppercase: true, letterSpacing: 12, color: '#00d5b0' },
      { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.04 },
    ],
  },
  pairHorror: {
    title: [
      { font: 'Times New Roman', size: 120, bold: true, uppercase: true, letterSpacing: 6 },
      { color: '#ff3a3a', gradient: '#4a0000', stroke: '#000000', strokeW: 6 },
      { shadowColor: '#8b0000', shadowBlur: 0.4, shadowY: 0.02 },
    ],
    subtitle: [
      { font: 'Georgia', size: 46, italic: true, letterSpacing: 3, color: '#cfcfcf' },
      { shadowColor: '#000000', shadowBlur: 0.3, shadowY: 0.04 },
    ],
  },
  pairTutorial: {
    title: [
      { font: 'Arial Black', size: 96, bold: true, uppercase: true, letterSpacing: 1, skew: 6 },
      { color: '#111111', bg: '#ffd400', bgShape: 'slant', bgPad: 0.4 },
      { shadowColor: '#000000', shadowBlur: 0.14, shadowY: 0.06 },
    ],
    subtitle: [
      { font: 'Segoe UI', size: 54, bold: true, color: '#ffffff', stroke: '#000000', strokeW: 4 },
      { shadowColor: '#000000', shadowBlur: 0.16, shadowY: 0.05 },
    ],
  },
};
