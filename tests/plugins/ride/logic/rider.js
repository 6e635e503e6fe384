// Leans into the wind of the quad that he rides, and opens his mouth while he talks.
export default {
  outputs: { lean: 'number' },

  frame(f) {
    const { quad } = f.links;
    // A quarter of the speed in degrees: 80 gives 20, and from 140 on it stays at 35. Without a
    // linked quad he sits upright.
    return { lean: quad ? f.clamp(quad.params.speed / 4, 0, 35) : 0 };
  },

  draw(g, f) {
    const { face, mouth, mouthX, mouthW, talks } = f.params;
    const size = face.mediaId ? f.media[face.mediaId] : { w: 1, h: 1 };
    // The height is fixed and the width keeps the picture's proportions: 400 by 200 becomes 520 by
    // 260.
    const [w, h] = [(260 * size.w) / size.h, 260];
    g.translate(560, 390);
    g.rotate(this.frame(f).lean);
    g.path('M-70 0C-90-150 90-150 70 0Z', { fill: '#0ea5e9' });
    g.line(0, -90, 130, -60, { stroke: '#0ea5e9', width: 34, cap: 'round' });
    g.translate(-w / 2, -h - 100);
    if (face) g.image(face.mediaId ? `media:${face.mediaId}` : face, 0, 0, w, h);
    else g.ellipse(w / 2, h / 2, w / 2, h / 2, { fill: '#fcd34d' });
    const isTalking = talks !== null && f.time >= talks;
    // The sine's absolute value swings the half-height between 0 and 14.
    const open = isTalking ? 14 * Math.abs(Math.sin(f.time * 12)) : 3;
    g.ellipse(mouthX * w, mouth * h, (mouthW * w) / 2, open, { fill: '#7f1d1d' });
  },
};
