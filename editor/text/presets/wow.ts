// Titles with depth, double outlines and painted bands.
import type { Looks } from './looks';

/**
 * Looks with an `extrude` also name an `extrudeColor`, since it would otherwise be black; the
 * depth runs at the default 45 degrees except in `retroSunset`, which sets 60. The bands come from
 * `bg` with a `bgShape`, which would be a plain box if left out, and a `bgPad`, which would be
 * null. `gradMid` is given only together with `gradient`, as the colour between `color` and it.
 * The looks in Impact leave `bold` out, so it stays false. Values should keep within the LIMITS of
 * readText, which cuts `extrude` to 0..1 and `skew` to -45..45 when a record is read.
 */
export const wow: Looks = {
  ytPunch: [
    { font: 'Impact', size: 124, uppercase: true, letterSpacing: 1, skew: 8 },
    { color: '#ffffff', gradMid: '#ffffff', gradient: '#d9dde3' },
    { stroke: '#000000', strokeW: 9, stroke2: '#e50914', stroke2W: 7 },
    { shadowColor: '#000000', shadowBlur: 0.18, shadowY: 0.08, extrude: 0.07, extrudeColor: '#5a0006' },
  ],
  chrome: [
    { font: 'Arial Black', size: 118, bold: true, uppercase: true },
    { color: '#ffffff', gradMid: '#7d8796', gradient: '#f2f5fa' },
    { stroke: '#1a1f28', strokeW: 6, stroke2: '#c9d1dc', stroke2W: 3 },
    { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.06, extrude: 0.06, extrudeColor: '#2a3140' },
  ],
  brushBanner: [
    { font: 'Arial Black', size: 92, bold: true, uppercase: true, skew: 6, color: '#111111' },
    { bg: '#ffd400', bgShape: 'brush', bgPad: 0.35, shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.05 },
  ],
  redTape: [
    { font: 'Arial Black', size: 84, bold: true, uppercase: true, letterSpacing: 1, skew: 10 },
    { color: '#ffffff', bg: '#e50914', bgShape: 'slant', bgPad: 0.4 },
    { shadowColor: '#000000', shadowBlur: 0.16, shadowY: 0.06 },
  ],
  gold3d: [
    { font: 'Georgia', size: 116, bold: true, uppercase: true, letterSpacing: 2 },
    { color: '#fff8c9', gradMid: '#f2c13a', gradient: '#a2690a', stroke: '#3a2400', strokeW: 5 },
    { shadowColor: '#000000', shadowBlur: 0.22, shadowY: 0.07, extrude: 0.08, extrudeColor: '#5c3b00' },
  ],
  lava: [
    { font: 'Impact', size: 120, uppercase: true, skew: 6 },
    { color: '#fff36b', gradMid: '#ff7a00', gradient: '#c2000b' },
    { stroke: '#260000', strokeW: 7, stroke2: '#ffb000', stroke2W: 3 },
    { shadowColor: '#ff4d00', shadowBlur: 0.35, shadowY: 0, extrude: 0.07, extrudeColor: '#4a0000' },
  ],
  candy: [
    { font: 'Arial Black', size: 112, bold: true, color: '#ffffff', gradient: '#ffb3e6' },
    { stroke: '#ff3fa4', strokeW: 7, stroke2: '#ffffff', stroke2W: 6 },
    { shadowColor: '#3a0026', shadowBlur: 0.2, shadowY: 0.06, extrude: 0.08, extrudeColor: '#8a0c5c' },
  ],
  toxic: [
    { font: 'Impact', size: 118, uppercase: true, letterSpacing: 2, skew: 7 },
    { color: '#f4ff7a', gradient: '#3fdc00', stroke: '#082200', strokeW: 7 },
    { shadowColor: '#7dff2a', shadowBlur: 0.4, shadowY: 0, extrude: 0.06, extrudeColor: '#0f3d00' },
  ],
  ice3d: [
    { font: 'Arial Black', size: 114, bold: true, uppercase: true },
    { color: '#ffffff', gradMid: '#a6ecff', gradient: '#2a8cff', stroke: '#062a55', strokeW: 6 },
    { shadowColor: '#58c8ff', shadowBlur: 0.3, shadowY: 0.02, extrude: 0.07, extrudeColor: '#04254a' },
  ],
  retroSunset: [
    { font: 'Arial Black', size: 116, bold: true, italic: true, uppercase: true },
    { color: '#ffe86b', gradMid: '#ff5aa5', gradient: '#7b2ff7', stroke: '#1a0033', strokeW: 6 },
    { shadowColor: '#ff2bd6', shadowBlur: 0.3, shadowY: 0.04 },
    { extrude: 0.09, extrudeColor: '#2d004d', extrudeAngle: 60 },
  ],
  comicBoom: [
    { font: 'Impact', size: 128, uppercase: true, letterSpacing: 2, skew: 8 },
    { color: '#fff200', gradient: '#ff8a00' },
    { stroke: '#000000', strokeW: 10, stroke2: '#ffffff', stroke2W: 6 },
    { shadowColor: '#000000', shadowBlur: 0.1, shadowY: 0.08, extrude: 0.1, extrudeColor: '#c40000' },
  ],
  electric: [
    { font: 'Arial Black', size: 116, bold: true, uppercase: true, letterSpacing: 2, skew: 10 },
    { color: '#ffffff', gradient: '#00e5ff', stroke: '#00334d', strokeW: 5, stroke2: '#00e5ff', stroke2W: 2 },
    { shadowColor: '#00b8ff', shadowBlur: 0.5, shadowY: 0 },
  ],
  pillTag: [
    { font: 'Arial Black', size: 64, bold: true, uppercase: true, letterSpacing: 2, y: 0.3 },
    { color: '#ffffff', bg: '#7b2ff7', bgShape: 'pill', bgPad: 0.6 },
    { shadowColor: '#000000', shadowBlur: 0.16, shadowY: 0.06 },
  ],
  priceTag: [
    { font: 'Arial Black', size: 72, bold: true, uppercase: true, skew: 4, y: 0.25, color: '#111111' },
    { bg: '#ffffff', bgShape: 'tag', bgPad: 0.4, shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.07 },
  ],
};
