// Overlays whose particles fall: snow, rain, confetti and petals.
import { disc, each, trait, type Overlay } from './scene';
import { glyph } from './glyphs';

const { round, sin } = Math;

export const snow: Overlay = ({ g, t, amount, dw, dh }) => {
  g.fillStyle = '#fff';
  each(30, 90, amount, (i) => {
    const speed = 40 + 80 * trait(i, 2);
    const y = ((trait(i, 3) * dh + speed * t) % (dh + 30)) - 15;
    const x = (trait(i, 1) * dw + 38 * sin(t * (0.4 + trait(i, 4)) + 2.1 * i)) % dw;
    g.globalAlpha = 0.35 + 0.55 * trait(i, 6);
    disc(g, x - dw / 2, y - dh / 2, 1.5 + 3.5 * trait(i, 5));
  });
};

export const rain: Overlay = ({ g, t, amount, dw, dh }) => {
  g.strokeStyle = 'rgb(190 215 255 / 0.5)';
  g.lineWidth = 1.6;
  each(40, 120, amount, (i) => {
    const speed = 900 + 700 * trait(i, 2);
    const x = ((trait(i, 1) * dw + 130 * t) % dw) - dw / 2;
    const y = ((trait(i, 3) * dh + speed * t) % dh) - dh / 2;
    g.globalAlpha = 0.25 + 0.4 * trait(i, 4);
    g.beginPath();
    g.moveTo(x, y);
    g.lineTo(x - 4, y + 18 + 12 * trait(i, 5));
    g.stroke();
  });
};

export const confetti: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalAlpha = 0.85;
  each(25, 75, amount, (i) => {
    const speed = 90 + 160 * trait(i, 2);
    const y = ((trait(i, 3) * dh + speed * t) % (dh + 24)) - 12 - dh / 2;
    const x = ((trait(i, 1) * dw + 46 * sin(t * (0.8 + trait(i, 4)) + i)) % dw) - dw / 2;
    const size = 5 + 8 * trait(i, 7);
    g.fillStyle = `hsl(${round(360 * trait(i, 6))} 90% 60%)`;
    g.save();
    g.translate(x, y);
    g.rotate(t * (2 + 4 * trait(i, 5)) + i);
    g.fillRect(-size / 2, -size / 4, size, size / 2);
    g.restore();
  });
};

export const petals: Overlay = ({ g, t, amount, dw, dh }) => {
  g.globalAlpha = 0.85;
  each(10, 26, amount, (i) => {
    const speed = 55 + 95 * trait(i, 2);
    const y = ((trait(i, 3) * dh + speed * t) % (dh + 50)) - 25 - dh / 2;
    const x = ((trait(i, 1) * dw + 60 * sin(t * (0.5 + trait(i, 4)) + 1.8 * i)) % dw) - dw / 2;
    g.save();
    g.translate(x, y);
    g.rotate(t * (1 + 2 * trait(i, 6)) + i);
    glyph(g, '🌸', 0, 0, 14 + 20 * trait(i, 5));
    g.restore();
  });
};
