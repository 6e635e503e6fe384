// Titles that write, drop, shake or shine.
import type { Looks } from './looks';

/**
 * The lines of a look are merged shallowly, as `joined` does: a field given twice takes its later
 * value, and an object such as `reveal` is replaced whole. Looks whose `reveal` has `out: true`
 * also leave by it, so they name no other exit or `none`; the rest set `animOut`. `strokeW` and
 * `stroke2W` are pixels, but `extrude` is a share of `size`: in `zoomPunch`, 0.08 × 132 = 10.56
 * px. `y` counts half frame heights down from the middle, so 0.3 in `wipeBanner` is 162 px in a
 * frame of 1080.
 */
export const animated: Looks = {
  typeOn: [
    { font: 'Consolas', size: 72, bold: true, letterSpacing: 2, color: '#e8fff4' },
    { stroke: '#00140c', strokeW: 4, shadowColor: '#00ff9c', shadowBlur: 0.3, shadowY: 0 },
    { reveal: { type: 'typewriter', duration: 1.4 }, animOut: { type: 'fade', duration: 0.4 } },
  ],
  popLetters: [
    { font: 'Impact', size: 120, uppercase: true, letterSpacing: 2, skew: 6 },
    { color: '#fff200', gradient: '#ffb000', stroke: '#000000', strokeW: 8 },
    { shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.06, extrude: 0.07, extrudeColor: '#b30000' },
    { reveal: { type: 'letters', duration: 0.9 }, animOut: { type: 'pop', duration: 0.35 } },
  ],
  dropBounce: [
    { font: 'Arial Black', size: 118, bold: true, uppercase: true, color: '#ffffff', gradient: '#ffd2f0' },
    { stroke: '#ff3fa4', strokeW: 7, stroke2: '#ffffff', stroke2W: 5 },
    { shadowColor: '#3a0026', shadowBlur: 0.2, shadowY: 0.06, extrude: 0.07, extrudeColor: '#8a0c5c' },
    { reveal: { type: 'drop', duration: 1.2 }, animOut: { type: 'fade', duration: 0.4 } },
  ],
  riseWords: [
    { font: 'Georgia', size: 84, italic: true, letterSpacing: 1, color: '#ffffff' },
    { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.05 },
    { reveal: { type: 'words', duration: 1.2, out: true }, animOut: { type: 'none', duration: 0.5 } },
  ],
  waveFun: [
    { font: 'Arial Black', size: 112, bold: true, uppercase: true },
    { color: '#ffffff', gradMid: '#7af6ff', gradient: '#0aa5ff', stroke: '#002b4d', strokeW: 6 },
    { shadowColor: '#000000', shadowBlur: 0.16, shadowY: 0.05, extrude: 0.06, extrudeColor: '#00203a' },
    { reveal: { type: 'wave', duration: 1 } },
    { animIn: { type: 'pop', duration: 0.45 }, animOut: { type: 'pop', duration: 0.35 } },
  ],
  glitchTitle: [
    { font: 'Impact', size: 116, uppercase: true, letterSpacing: 4, skew: 4, color: '#ffffff' },
    { stroke: '#0a0018', strokeW: 6, shadowColor: '#ff2bd6', shadowBlur: 0.3, shadowY: 0 },
    { reveal: { type: 'glitch', duration: 1 } },
    { animIn: { type: 'shake', duration: 0.5 }, animOut: { type: 'flash-white', duration: 0.3 } },
  ],
  spinLetters: [
    { font: 'Arial Black', size: 110, bold: true, uppercase: true },
    { color: '#ffe86b', gradMid: '#ff5aa5', gradient: '#7b2ff7', stroke: '#1a0033', strokeW: 6 },
    { shadowColor: '#000000', shadowBlur: 0.14, shadowY: 0.05, extrude: 0.07, extrudeColor: '#2d004d' },
    { reveal: { type: 'spin', duration: 1.1, out: true } },
  ],
  wipeBanner: [
    { font: 'Arial Black', size: 90, bold: true, uppercase: true, skew: 6, y: 0.3, color: '#111111' },
    { bg: '#ffd400', bgShape: 'brush', bgPad: 0.35, shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.05 },
    { reveal: { type: 'wipe', duration: 0.6, out: true } },
  ],
  neonFlicker: [
    { font: 'Arial Black', size: 104, bold: true, uppercase: true, letterSpacing: 6, color: '#ffe9fb' },
    { stroke: '#ff2bd6', strokeW: 3, shadowColor: '#ff2bd6', shadowBlur: 0.55, shadowY: 0 },
    { reveal: { type: 'flicker', duration: 1.3 }, animOut: { type: 'fade', duration: 0.5 } },
  ],
  zoomPunch: [
    { font: 'Impact', size: 132, uppercase: true, skew: 8, color: '#ffffff', gradient: '#ffd0d0' },
    { stroke: '#000000', strokeW: 9, stroke2: '#e50914', stroke2W: 7 },
    { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.08, extrude: 0.08, extrudeColor: '#4a0004' },
    { animIn: { type: 'zoom-out', duration: 0.35, ease: 'back' } },
    { animOut: { type: 'zoom-in', duration: 0.3 } },
  ],
  riseLetters: [
    { font: 'Bahnschrift', size: 96, bold: true, uppercase: true, letterSpacing: 10, color: '#ffffff' },
    { shadowColor: '#000000', shadowBlur: 0.18, shadowY: 0.05 },
    { reveal: { type: 'rise', duration: 1, out: true } },
  ],
  glowPulse: [
    { font: 'Arial Black', size: 108, bold: true, uppercase: true, letterSpacing: 3, color: '#ffffff' },
    { stroke: '#0a2a4a', strokeW: 3, shadow: false },
    { light: { type: 'glow', color: '#28c8ff' } },
    { animIn: { type: 'fade', duration: 0.5 }, animOut: { type: 'fade', duration: 0.5 } },
  ],
  goldShine: [
    { font: 'Georgia', size: 116, bold: true, uppercase: true, letterSpacing: 2 },
    { color: '#fff8c9', gradMid: '#f2c13a', gradient: '#a2690a', stroke: '#3a2400', strokeW: 5 },
    { shadowColor: '#000000', shadowBlur: 0.22, shadowY: 0.07, extrude: 0.08, extrudeColor: '#5c3b00' },
    { light: { type: 'shine' } },
    { animIn: { type: 'zoom-out', duration: 0.4, ease: 'back' }, animOut: { type: 'fade', duration: 0.4 } },
  ],
  chromeShine: [
    { font: 'Arial Black', size: 118, bold: true, uppercase: true, skew: 10 },
    { color: '#ffffff', gradMid: '#7d8796', gradient: '#f2f5fa' },
    { stroke: '#1a1f28', strokeW: 6, stroke2: '#c9d1dc', stroke2W: 3 },
    { shadowColor: '#000000', shadowBlur: 0.2, shadowY: 0.06, extrude: 0.06, extrudeColor: '#2a3140' },
    { light: { type: 'shine', period: 2 } },
    { animIn: { type: 'slide-right', duration: 0.45, ease: 'back' } },
    { animOut: { type: 'slide-left', duration: 0.35 } },
  ],
  neonGlowType: [
    { font: 'Arial Black', size: 96, bold: true, uppercase: true, letterSpacing: 6, color: '#fff0ff' },
    { stroke: '#c400a8', strokeW: 2, shadow: false },
    { reveal: { type: 'typewriter', duration: 1.2 }, light: { type: 'glow', color: '#ff2bd6', period: 1.6 } },
    { animOut: { type: 'fade', duration: 0.5 } },
  ],
  glowShine: [
    { font: 'Impact', size: 116, uppercase: true, letterSpacing: 2, skew: 6 },
    { color: '#fff36b', gradMid: '#ff9a00', gradient: '#ff3d00', stroke: '#2a0a00', strokeW: 7 },
    { shadow: false },
    { light: { type: 'both', color: '#ff7a00', period: 2.2 } },
    { animIn: { type: 'pop', duration: 0.45 }, animOut: { type: 'pop', duration: 0.35 } },
  ],
  slamTape: [
    { font: 'Arial Black', size: 84, bold: true, uppercase: true, letterSpacing: 1, skew: 10, y: 0.3 },
    { color: '#ffffff', bg: '#e50914', bgShape: 'slant', bgPad: 0.4 },
    { shadowColor: '#000000', shadowBlur: 0.16, shadowY: 0.06 },
    { animIn: { type: 'slide-right', duration: 0.4, ease: 'back' } },
    { animOut: { type: 'slide-left', duration: 0.35 } },
  ],
};
