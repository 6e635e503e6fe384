// Shows the frames of one state after another, with the feet on the ground.
const WALK = [1, 2, 3, 4, 5, 6].map((n) => ({ picture: `assets/hero/walk${n}.png` }));
const OWN_SIZE = [144, 216];
const STAND = [{ picture: 'assets/hero/stand.png' }];

const sizeOf = ({ w, h }) => [w, h];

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

    const { mediaId, crop, ref, ax = 0.5 } = picture;
    const [x, y, w, h] = crop ?? [0, 0, ...(mediaId ? sizeOf(f.media[mediaId]) : OWN_SIZE)];
    // Pictures of others get the height of his own.
    const k = (mediaId ? height / (ref ?? h) : 1) * scale;
    g.translate(240 + dx, 440 - dy);
    g.rotate(rot);
    g.scale(flip ? -1 : 1, 1);
    const style = { smooth: !crisp, ...(crop && { src: [x, y, w, h] }) };
    g.image(mediaId ? `media:${mediaId}` : picture, -ax * w * k, -h * k, w * k, h * k, style);
  },
};
