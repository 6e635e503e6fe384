// Writes the signs that some overlays consist of.
import type { Ctx } from '../types';

export const EMOJI_FONTS = '"Segoe UI Emoji", "Apple Color Emoji", "Noto Color Emoji", Arial, sans-serif';

export const monospace = (size: number): string => `bold ${size}px Consolas, monospace`;

/** An emoji `size` pixels high around a point. */
export function glyph(g: Ctx, emoji: string, x: number, y: number, size: number): void {
  g.font = `${size}px ${EMOJI_FONTS}`;
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.fillText(emoji, x, y);
}
