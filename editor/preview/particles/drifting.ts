// Overlays that hang in the air: bokeh, sparkles, fireflies, fog and dust.
import { each, disc, glow, rgba, trait, type Overlay } from './scene';

const { cos, max, sin } = Math;

export const bokeh: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalCompositeOperation = 'screen';
  each(8, 20, amount, (i) => {
    const x = ((trait(i, 1) * dw + 60 * sin(0.22 * t + 1.7 * i)) % dw) - dw / 2;
    const y = ((trait(i, 2) * dh + 45 * cos(0.17 * t + 2.3 * i)) % dh) - dh / 2;
    const alpha = (0.06 + 0.12 * trait(i, 4)) * (0.7 + 0.3 * sin(0.8 * t + i));
    glow(g, x, y, 14 + 55 * trait(i, 3), [
      [0, rgba('255 240 210', alpha)],
      [1, 'rgb(255 240 210 / 0)'],
    ]);
  });
};

export const stars: Overlay = ({ g, t, amount, dw, dh }) => {
  g.fillStyle = '#fff8d0';
  each(12, 30, amount, (i) => {
    const x = trait(i, 1) * dw - dw / 2;
    const y = trait(i, 2) * dh - dh / 2;
    const twinkle = 0.5 + 0.5 * sin(t * (2 + 4 * trait(i, 3)) + 2.7 * i);
    const reach = 2 * (2 + 5 * trait(i, 4)) * (0.6 + 0.7 * twinkle);
    g.globalAlpha = 0.9 * twinkle;
    g.beginPath();
    g.moveTo(x, y - reach);
    g.quadraticCurveTo(x, y, x + reach, y);
    g.quadraticCurveTo(x, y, x, y + reach);
    g.quadraticCurveTo(x, y, x - reach, y);
    g.quadraticCurveTo(x, y, x, y - reach);
    g.fill();
  });
};

export const fireflies: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalCompositeOperation = 'screen';
  each(10, 25, amount, (i) => {
    const wander = 90 * sin(t * (0.3 + trait(i, 3)) + 3 * i) + 25 * sin(1.7 * t + i);
    const x = ((trait(i, 1) * dw + wander) % dw) - dw / 2;
    const y = ((trait(i, 2) * dh + 70 * cos(t * (0.25 + trait(i, 4)) + 2 * i)) % dh) - dh / 2;
    const blink = max(0, sin(t * (1.5 + 2 * trait(i, 5)) + 5 * i));
    if (!blink) return;
    glow(g, x, y, 5 * (2 + 3 * trait(i, 6)), [
      [0, rgba('220 255 130', 0.9 * blink)],
      [0.3, rgba('180 255 100', 0.35 * blink)],
      [1, 'rgb(180 255 100 / 0)'],
    ]);
  });
};

export const fog: Overlay = ({ g, t, amount, dw, dh }) => {
  const way = 1.6 * dw;
  for (let i = 0; i < 4; i++) {
    const drift = (12 + 6 * i) * (i % 2 ? -1 : 1);
    const x = ((((trait(i, 1) * dw + drift * t) % way) + way) % way) - way / 2;
    g.save();
    g.translate(x, (0.3 + 0.18 * i) * dh - dh / 2);
    g.scale(1, 0.35);
    glow(g, 0, 0, dw * (0.5 + 0.35 * trait(i, 2)), [
      [0, rgba('215 220 228', 0.1 + 0.1 * amount)],
      [1, 'rgb(215 220 228 / 0)'],
    ]);
    g.restore();
  }
};

export const dust: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalCompositeOperation = 'screen';
  g.fillStyle = '#fff6e0';
  each(30, 80, amount, (i) => {
    const drift = 8 + 22 * trait(i, 2);
    const sway = 42 * sin(t * (0.2 + trait(i, 4)) + i);
    const x = ((trait(i, 1) * dw + sway + drift * t) % dw) - dw / 2;
    const y = ((trait(i, 3) * dh + 32 * cos(t * (0.15 + trait(i, 5)) + 1.3 * i)) % dh) - dh / 2;
    const twinkle = 0.4 + 0.6 * sin(t * (0.8 + trait(i, 7)) + 3 * i);
    g.globalAlpha = (0.14 + 0.34 * trait(i, 8)) * max(0.15, twinkle);
    disc(g, x, y, 0.6 + 2.2 * trait(i, 6));
  });
};
