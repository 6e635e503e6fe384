// Titles for videos on social media.
import type { Looks } from './looks';

/**
 * Each key is the preset's id and also picks its name and sample words from the texts, so renaming
 * one here means renaming both text keys. Fields left out get the defaults of makeTextData: only
 * `subscribe` (0.3) and `hashtag` (0.42) give a `y`, the others stay at 0. The `shadowY: 0` of
 * `viral` is kept as a real zero.
 */
export const social: Looks = {
  youtube: [
    { font: 'Arial Black', size: 104, bold: true, uppercase: true, color: '#ffffff', gradient: '#ff2b2b' },
    { stroke: '#180005', strokeW: 9, shadowColor: '#000000', shadowBlur: 0.18, shadowY: 0.05 },
  ],
  tiktok: [
    { font: 'Arial Black', size: 96, bold: true, uppercase: true, letterSpacing: 1, color: '#ffffff' },
    { stroke: '#00f2ea', strokeW: 5, shadowColor: '#ff0050', shadowBlur: 0.08, shadowY: 0.05 },
  ],
  subscribe: [
    { font: 'Arial', size: 70, bold: true, uppercase: true, letterSpacing: 1, y: 0.3, color: '#ffffff' },
    { bg: '#e02020', shadowColor: '#000000', shadowBlur: 0.12, shadowY: 0.05 },
  ],
  viral: [
    { font: 'Impact', size: 110, bold: true, uppercase: true, letterSpacing: 2 },
    { color: '#ff9ae8', gradient: '#7b2ff7', stroke: '#12002a', strokeW: 6 },
    { shadowColor: '#ff2bd6', shadowBlur: 0.3, shadowY: 0 },
  ],
  hashtag: [
    { font: 'Segoe UI', size: 54, bold: true, letterSpacing: 1, y: 0.42, color: '#00d5b0' },
    { stroke: '#04211c', strokeW: 3, shadowColor: '#000000', shadowBlur: 0.1, shadowY: 0.04 },
  ],
};
