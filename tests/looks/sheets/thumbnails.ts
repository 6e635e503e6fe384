// Sheets of the thumbnail creator's templates, with short titles and long ones.
import { _recropBg } from '../../../editor/thumbnail/document/crop';
import { FORMATS } from '../../../editor/thumbnail/document/format';
import { draw } from '../../../editor/thumbnail/drawing/draw';
import { state } from '../../../editor/thumbnail/state';
import { TEMPLATES } from '../../../editor/thumbnail/templates/list';
import { PICTURES } from '../pictures';
import { ids, type Sheet } from './film';

const TITLES: [title: string, ground: string][] = [
  ['TEST', 'day'],
  ['Najdłuższa podróż mojego życia | po 9000 km | za mało snu', 'night'],
  ['One|two words', 'screen'],
  ['Przez cały świat na starym motocyklu bez mapy, bez pieniędzy i bez żadnego planu na jutro', 'day'],
];

/**
 * The moments are indexes into TITLES, so the third argument of `draw` picks a title with its
 * ground: 1 gives the long one over the night.
 */
const sheet = (isUpright: boolean): Sheet => {
  const { w, h } = FORMATS[isUpright ? 'short' : 'yt'];
  return {
    looks: ids(TEMPLATES),
    moments: TITLES.map((_, i) => i),
    frame: [w, h],
    size: isUpright ? 1 : 1.6,
    draw(g, look, i) {
      const canvas = Object.assign(document.createElement('canvas'), { width: w, height: h });
      const { build, buildV, colors, filter, vignette } = TEMPLATES.find(({ id }) => id === look)!;
      const [title, ground] = TITLES[i];
      const bgSource = PICTURES.get(ground) as HTMLCanvasElement;
      // The creator's functions below take no arguments and work on this shared state, so it is
      // filled anew for each picture. Canvas, sizes and background must stand before the crop, and
      // the elements before `draw`; otherwise something of the previous picture could remain.
      Object.assign(state, { canvas, ctx: canvas.getContext('2d'), W: w, H: h, bgSource, filter, vignette });
      _recropBg();
      state.elements = (isUpright ? buildV : build)(title, colors);
      draw();
      // The template is drawn at its format's full size and only then scaled to the sheet's
      // canvas, whatever size that has.
      g.drawImage(canvas, 0, 0, g.canvas.width, g.canvas.height);
    },
  };
};

export const THUMBNAILS: Record<string, Sheet> = {
  thumbnails: sheet(false),
  thumbnailsUpright: sheet(true),
};
