// Follows an invented ride: its speed, and a dial that shows it.
export default {
  outputs: { speed: 'number', mood: 'text' },

  prepare(f) {
    const random = f.rand(f.params.title);
    // The title seeds the waves, so one title gives the same ride in every frame.
    const waves = Array.from({ length: 5 }, () => [1 + 4 * random(), 6.28 * random()]);
    // Five sines add up to between -5 and 5; a tenth of that plus a half lies between 0 and 1.
    return (t) => waves.reduce((sum, [rate, phase]) => sum + Math.sin(rate * t + phase), 0) / 10 + 0.5;
  },

  frame(f) {
    const speed = f.params.top * f.ease(f.time, 'ease-out') * f.cache(f.time);
    return { speed, mood: speed > f.params.top / 2 ? 'fast' : 'slow' };
  },

  draw(g, f) {
    const share = f.ease(f.time, 'ease-out') * f.cache(f.time);
    g.translate(1560, 780);
    g.circle(0, 0, 190, { fill: '#101820cc', stroke: '#ffffff', width: 6 });
    for (let i = 0; i <= 20; i++) {
      // The scale runs from 135 to 405 degrees. Mark 10 lands on 270, which is straight up because
      // y grows downwards.
      const angle = ((i / 20) * 270 + 135) * (Math.PI / 180);
      const [x, y] = [Math.cos(angle), Math.sin(angle)];
      const colour = i / 20 <= share ? f.mix('#2dd4bf', '#f43f5e', i / 20) : '#64748b';
      g.line(x * 140, y * 140, x * 172, y * 172, { stroke: colour, width: 9, cap: 'round' });
    }
    // The same mapping as the marks, but in degrees, so the needle points at the last coloured
    // one.
    g.rotate(share * 270 + 135);
    g.poly([0, -9, 130, 0, 0, 9], { fill: '#f43f5e' });
    g.circle(0, 0, 16, { fill: '#ffffff' });
  },
};
