// A quad that hops over stones; the faster, the higher.
const COLOURS = { sport: '#f43f5e', farm: '#22c55e' };

export default {
  draw(g, f) {
    const { model, speed, own } = f.params;
    // A model missing from the table must be one of the rider's `own` entries, found by its
    // trimmed name.
    const colour = COLOURS[model] || own.find(({ name }) => name.trim() === model).colour;
    // The seed changes three times a second and holds in between: 0.5 s and 0.6 s both give 1.
    const stone = f.rand(Math.floor(f.time * 3))();
    // With `stone` at 0.5 and a speed of 40 the quad rises 5 pixels; standing still, it stays
    // down.
    g.translate(600, 500 - (stone * speed) / 4);
    g.rect(-330, -130, 660, 150, {
      fill: {
        y1: -130,
        y2: 20,
        stops: [
          [0, f.mix(colour, '#ffffff', 0.4)],
          [1, colour],
        ],
      },
      radius: 60,
      shadow: { color: '#00000080', blur: 24, y: 14 },
    });
    g.line(190, -120, 130, -230, { stroke: '#1e293b', width: 22, cap: 'round' });
    for (const x of [-210, 210]) {
      g.save();
      g.translate(x, 50);
      g.rotate(f.time * speed * 20);
      g.circle(0, 0, 115, { fill: '#0f172a', stroke: '#475569', width: 14 });
      for (let i = 0; i < 5; i++) {
        // Five spokes of 72 degrees make the full turn.
        g.rotate(72);
        g.line(0, 0, 0, -70, { stroke: '#cbd5e1', width: 12 });
      }
      g.restore();
    }
  },
};
