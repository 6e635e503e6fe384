// Draws words: plain ones, those in the look of the film's titles, and emoji.
import { drawnFamily, EMOJI_FONT } from '../../text/fonts/drawn-family';
import { TextClips } from '../../text/text-clips';
import type { ThumbElement } from '../document/types';
import { castShadow, black, noShadow } from './shadow';
import type { Painters } from './types';

/**
 * Of the font size: lines of 100 px letters stand 112 px apart.
 */
export const LINE_HEIGHT = 1.12;

export const FONT = 'Arial Black';

/** Always bold, whatever the look says. */
export const boldFont = (family: string | undefined, size: number): string =>
  `bold ${size}px ${drawnFamily(family || FONT)}`;

/**
 * Upper case comes first, then the cut at line breaks. An empty text still gives one empty line,
 * so the count is at least 1.
 */
export const shownLines = (text: string, isUpper = false): string[] =>
  (isUpper ? text.toUpperCase() : text).split('\n');

function drawText(g: CanvasRenderingContext2D, element: ThumbElement<'text'>): void {
  const { size, color, gradient, stroke, strokeW = 0, glow, glowSize = 0.5 } = element;
  g.font = boldFont(element.font, size);
  g.letterSpacing = `${element.letterSpacing ?? 0}px`;
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.lineJoin = 'round';
  // Glow and shadow share the canvas's one shadow setting, so a glow takes the shadow's place.
  if (glow) castShadow(g, glow, size * glowSize);
  else if (element.shadow) castShadow(g, black(0.8), size / 6, size / 14);

  const lines = shownLines(element.content, element.uppercase);
  const pitch = LINE_HEIGHT * size;
  const half = (lines.length * pitch) / 2;
  g.fillStyle = color;
  if (gradient) {
    // Runs over the whole block, so with several lines each shows its own part of the blend.
    const face = g.createLinearGradient(0, -half, 0, half);
    face.addColorStop(0, color);
    face.addColorStop(1, gradient);
    g.fillStyle = face;
  }
  for (const [i, line] of lines.entries()) {
    // Two lines at size 100 have a pitch of 112 and a half of 112, so their middles lie at −56 and
    // 56.
    const y = i * pitch - half + pitch / 2;
    // The outline goes first: an opaque fill then covers its inner half, and strokeW / 2 stays
    // visible around the letters.
    if (stroke && strokeW > 0) {
      g.strokeStyle = stroke;
      g.lineWidth = strokeW;
      g.strokeText(line, 0, y);
    }
    g.fillText(line, 0, y);
    // Once more, for a deeper glow.
    if (glow) g.fillText(line, 0, y);
  }
}

/**
 * The shadow is taken off again at the end, since it would otherwise stay on the context for
 * whatever is drawn next.
 */
function drawEmoji(g: CanvasRenderingContext2D, { char, size }: ThumbElement<'emoji'>): void {
  g.font = `${size}px ${drawnFamily(EMOJI_FONT)}`;
  g.textAlign = 'center';
  g.textBaseline = 'middle';
  g.fillStyle = 'white';
  castShadow(g, black(0.6), 14);
  g.fillText(char, 0, 0);
  noShadow(g);
}

export const texts: Painters<'text' | 'styled' | 'emoji'> = {
  text: drawText,
  styled: (g, { t }) => TextClips.paint(g, t),
  emoji: drawEmoji,
};
