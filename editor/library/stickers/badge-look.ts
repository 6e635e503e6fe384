// Gives the tile of a ready-made badge the look that the badge has in the film.
import { drawnFamily } from '../../text/fonts/drawn-family';
import type { Badge } from '../../text/presets/badges';

/** Outlines of the ground, by the text's `bgShape`. */
const GROUNDS = new Map(
  Object.entries({
    pill: { borderRadius: '99px' },
    round: { borderRadius: '12px' },
    slant: { borderRadius: '0', clipPath: 'polygon(6% 0, 100% 0, 94% 100%, 0 100%)' },
    tag: { borderRadius: '0', clipPath: 'polygon(0 0, 90% 0, 100% 50%, 90% 100%, 0 100%)' },
    brush: { borderRadius: '45% 55% 50% 50% / 60% 45% 55% 40%' },
  }),
);

export function dressBadge(ground: HTMLElement, words: HTMLElement, badge: Badge): void {
  const { font, color, bg, style = {} } = badge;
  Object.assign(ground.style, { background: bg, color, fontFamily: drawnFamily(font) });
  Object.assign(ground.style, GROUNDS.get(style.bgShape ?? ''));
  ground.classList.toggle('bare', !bg);
  if (style.skew) ground.style.transform = `skewX(${-style.skew}deg)`;
  if (style.uppercase) words.style.textTransform = 'uppercase';
  if (style.italic) words.style.fontStyle = 'italic';
  if (!bg && style.stroke) words.style.webkitTextStroke = `1.5px ${style.stroke}`;
  if (style.gradient) {
    const colours = [color, style.gradMid ?? color, style.gradient];
    Object.assign(words.style, {
      background: `linear-gradient(${colours.join()})`,
      backgroundClip: 'text',
      color: 'transparent',
    });
  }
}
