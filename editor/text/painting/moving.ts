// Draws letters that move each for itself.
import type { TextData } from '../../model/types';
import type { Ctx } from '../../preview/types';
import { drawAlone, type Rest } from './kept';
import type { Piece } from './layout';
import { type GlyphMotion, motionsOf, type RevealState } from './reveal';

/** A piece, and how it moves at the moment if it does. */
export type Moved = Piece & { motion?: GlyphMotion };

/** Those that can be seen. */
export function moved(lines: Piece[][], reveal: RevealState, size: number): Moved[][] {
  const motions = motionsOf(reveal, lines.flat(), size);
  return lines.map((line) =>
    line.flatMap((letter) => {
      const motion = motions[letter.i];
      return motion ? { ...letter, motion } : [];
    }),
  );
}

/** Draws with the piece's left edge and middle height as the origin. */
export function atPiece(g: Ctx, { x, y, width, motion }: Moved, draw: () => void): void {
  g.save();
  if (motion) {
    g.globalAlpha *= Math.min(1, motion.alpha);
    g.translate(x + width / 2 + motion.dx, y + motion.dy);
    g.rotate(motion.rot);
    g.scale(motion.scale, motion.scale);
    g.translate(-width / 2, 0);
  } else g.translate(x, y);
  draw();
  g.restore();
}

/** Faded letters are drawn as a whole, or their lower layers would shine through their faces. */
export function drawMoving(g: Ctx, t: TextData, lines: Moved[][], rest: Rest): void {
  const isFaded = ({ motion }: Moved) => (motion?.alpha ?? 1) < 1;
  for (const line of lines) {
    const solid = line.filter((letter) => !isFaded(letter));
    for (const [part, letters] of [
      ['body', solid],
      ['face', solid],
      ['all', line.filter(isFaded)],
    ] as const) {
      for (const letter of letters)
        atPiece(g, letter, () => drawAlone(g, t, [{ ...letter, x: 0, y: 0 }], rest, part));
    }
  }
}
