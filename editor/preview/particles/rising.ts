// Overlays whose particles rise: bubbles, hearts, sparks, fire and smoke.
import { rnd } from '../effects/random';
import { glyph } from './glyphs';
import { circle, disc, each, glow, rgba, shade, trait, type Overlay } from './scene';

const { floor, min, sin, PI } = Math;

export const sparks: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalCompositeOperation = 'screen';
  each(20, 60, amount, (i) => {
    const rise = 70 + 130 * trait(i, 2);
    const y = dh / 2 - ((trait(i, 3) * dh + rise * t) % (dh + 20));
    const x = ((trait(i, 1) * dw + 26 * sin(t * (1 + trait(i, 4)) + i)) % dw) - dw / 2;
    // Flickers twelve times a second.
    g.globalAlpha = 0.3 + 0.7 * rnd(floor(12 * t) + i, 6);
    g.fillStyle = trait(i, 7) > 0.5 ? '#ffb347' : '#ff6b35';
    disc(g, x, y, 1.2 + 2.6 * trait(i, 5));
  });
};

export const bubbles: Overlay = ({ g, t, amount, dw, dh }) => {
  g.strokeStyle = 'rgb(220 240 255 / 0.55)';
  g.lineWidth = 1.5;
  each(14, 35, amount, (i) => {
    const rise = 45 + 90 * trait(i, 2);
    const y = dh / 2 - ((trait(i, 3) * dh + rise * t) % (dh + 40));
    const x = ((trait(i, 1) * dw + 24 * sin(t * (0.6 + trait(i, 4)) + 3 * i)) % dw) - dw / 2;
    const r = 3 + 12 * trait(i, 5);
    g.globalAlpha = 0.3 + 0.4 * trait(i, 6);
    circle(g, x, y, r);
    g.stroke();
    circle(g, x - r / 3, y - r / 3, r / 4);
    g.stroke();
  });
};

export const hearts: Overlay = ({ g, t, amount, dw, dh }) => {
  each(8, 22, amount, (i) => {
    const rise = 50 + 90 * trait(i, 2);
    const span = dh + 60;
    const way = ((trait(i, 3) * dh + rise * t) % span) / span;
    const x = ((trait(i, 1) * dw + 34 * sin(t * (0.7 + trait(i, 4)) + 2 * i)) % dw) - dw / 2;
    g.globalAlpha = min(1, 4 * way) * min(1, 3 * (1 - way)) * 0.9;
    glyph(g, '💗', x, dh / 2 + 30 - way * span, 16 + 26 * trait(i, 5));
  });
};

export const fire: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalCompositeOperation = 'screen';
  each(24, 50, amount, (i) => {
    const life = 0.5 + 0.8 * trait(i, 2);
    const age = (t / life + trait(i, 3)) % 1;
    const x = ((trait(i, 1) * dw + 20 * sin(2 * t + i)) % dw) - dw / 2;
    const y = dh / 2 - age * dh * (0.25 + 0.3 * amount) - 6;
    const alpha = (1 - age) * (0.35 + 0.3 * rnd(floor(14 * t) + i, 6));
    glow(g, x, y, (10 + 30 * trait(i, 4)) * (1 - 0.7 * age), [
      [0, rgba('255 230 120', alpha)],
      [0.4, rgba('255 120 20', 0.8 * alpha)],
      [1, 'rgb(200 30 0 / 0)'],
    ]);
  });
  const top = dh / 2 - 0.18 * dh;
  g.fillStyle = shade(g.createLinearGradient(0, top, 0, dh / 2), [
    [0, 'rgb(255 80 0 / 0)'],
    [1, rgba('255 90 10', 0.25 + 0.25 * amount)],
  ]);
  g.fillRect(-dw / 2, top, dw, 0.18 * dh);
};

export const smoke: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalCompositeOperation = 'screen';
  each(9, 16, amount, (i) => {
    const rise = 28 + 52 * trait(i, 2);
    const span = dh + 140;
    const way = ((trait(i, 3) * span + rise * t) % span) / span;
    const x = ((trait(i, 1) * dw + 50 * sin(t * (0.4 + trait(i, 4)) + 2 * i)) % dw) - dw / 2;
    glow(g, x, dh / 2 + 70 - way * span, (18 + 48 * trait(i, 5)) * (0.4 + 1.3 * way), [
      [0, rgba('185 185 192', sin(PI * way) * (0.1 + 0.14 * amount))],
      [1, 'rgb(185 185 192 / 0)'],
    ]);
  });
};
