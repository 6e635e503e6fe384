// Titles that catch the eye by their colours.
import type { Looks } from './looks';

/**
 * What a look omits is filled in by makeTextData, so a default that doesn't suit must be
 * overridden here. `block` has to say `shadow: false`, because a missing `shadow` means true.
 * `shadowY: 0` must be written out too, or the shadow would sit 0.06 lower: in `neon` it stays
 * centred behind letters of its own colour and acts as a glow. `retro3d` does the opposite, with
 * hardly any blur (0.02) and a large offset (0.16), which gives a hard second layer below the
 * letters.
 */
export const spectacular: Looks = {
  neon: [
    { font: 'Arial Black', size: 100, bold: true, uppercase: true, color: '#00f6ff' },
    { shadowColor: '#00f6ff', shadowBlur: 0.5, shadowY: 0 },
  ],
  gold: [
    { font: 'Georgia', size: 100, bold: true, uppercase: true, color: '#fff3b0', gradient: '#c88a00' },
    { stroke: '#3a2600', strokeW: 6, shadowColor: '#000000', shadowBlur: 0.14, shadowY: 0.05 },
  ],
  cyberpunk: [
    { font: 'Impact', size: 108, bold: true, uppercase: true, letterSpacing: 3 },
    { color: '#ff2bd6', gradient: '#00f6ff', stroke: '#0a0018', strokeW: 6 },
    { shadowColor: '#ff2bd6', shadowBlur: 0.35, shadowY: 0 },
  ],
  fire: [
    { font: 'Arial Black', size: 108, bold: true, uppercase: true, color: '#ffe23a', gradient: '#ff2e00' },
    { stroke: '#3a0a00', strokeW: 8, shadowColor: '#ff5a00', shadowBlur: 0.25, shadowY: 0.02 },
  ],
  retro3d: [
    { font: 'Impact', size: 108, bold: true, uppercase: true, color: '#ffd400' },
    { stroke: '#c0006a', strokeW: 3, shadowColor: '#c0006a', shadowBlur: 0.02, shadowY: 0.16 },
  ],
  icy: [
    { font: 'Arial Black', size: 100, bold: true, uppercase: true, color: '#eafcff', gradient: '#4aa3ff' },
    { stroke: '#0a2a4a', strokeW: 5, shadowColor: '#7cc8ff', shadowBlur: 0.3, shadowY: 0 },
  ],
  elegant: [
    { font: 'Georgia', size: 78, italic: true, letterSpacing: 2, color: '#ffffff' },
    { shadowColor: '#000000', shadowBlur: 0.16, shadowY: 0.04 },
  ],
  minimal: [
    { font: 'Bahnschrift', size: 60, uppercase: true, letterSpacing: 8, color: '#ffffff' },
    { shadowColor: '#000000', shadowBlur: 0.1, shadowY: 0.03 },
  ],
  block: [
    { font: 'Arial Black', size: 76, bold: true, uppercase: true, color: '#04211c', bg: '#00d5b0' },
    { shadow: false },
  ],
};
