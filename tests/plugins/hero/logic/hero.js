// Shows the frames of one state after another, with the feet on the ground.
const WALK = [1, 2, 3, 4, 5, 6].map((n) => ({ picture: `assets/hero/walk${n}.png` }));
const STAND = [{ picture: 'assets/hero/stand.png' }];

export default {
  draw(g, f) {
    const { state, frames, height, crisp, own, speeds } = f.params;
    const mine = frames.filter((frame) => frame.state === state);
    const all = mine.length > 0 ? mine : state === 'walk' ? WALK : STAND;
    const tempo = own.find((one) => one.name === state) ?? speeds.find((one) => one.state === state);
    const beats = all.flatMap((frame) => Array(Math.max(1, frame.count || 1)).fill(frame));
    const {
      picture,
      dx = 0,
      dy = 0,
      rot = 0,
      scale = 1,
      flip,
    } = beats[Math.floor(f.time * (tempo?.fps || 10)) % beats.length];
    if (!picture) return;

    const [x, y, w, h] = picture.crop ?? [0, 0, ...sizeOf(picture, f)];
    const k = (height / (picture.ref || h)) * (scale || 1);
    g.translate(400 + dx, 760 - dy);
    g.rotate(rot);
    g.scale(flip ? -1 : 1, 1);
    const style = { smooth: !crisp, ...(picture.crop && { src: [x, y, w, h] }) };
    const reference = picture.mediaId ? `media:${picture.mediaId}` : picture;
    g.image(reference, -(picture.ax ?? 0.5) * w * k, -h * k, w * k, h * k, style);
  },
};

function sizeOf({ mediaId }, f) {
  const { w, h } = mediaId ? f.media[mediaId] : { w: 48, h: 72 };
  return [w, h];
}
