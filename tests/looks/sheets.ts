// Contact sheets: every look that a clip or a transition can have, at several moments, drawn by the compositor itself.
import { Bg } from '../../editor/image/backgrounds/bg';
import { ColorGrade } from '../../editor/image/grading/color-grade';
import { Chroma } from '../../editor/image/keying/chroma';
import { loadBundledFonts } from '../../editor/text/fonts/bundled';
import { Shapes } from '../../editor/text/shapes/shapes';
import { TextClips } from '../../editor/text/text-clips';
import { PWidget } from '../../editor/plugins/pwidget';
import { Widgets } from '../../editor/widgets/widgets';
import { CHART_SHEETS } from './sheets/charts';
import { CLIPS } from './sheets/clips';
import { COUNT_SHEETS } from './sheets/counts';
import { EDITING } from './sheets/editing';
import { H, W, type Sheet } from './sheets/film';
import { IMAGE } from './sheets/image';
import { fillLibrary } from './sheets/library';
import { OBJECTS } from './sheets/objects';
import { PLUGINS } from './sheets/plugins';
import { PROGRESS } from './sheets/progress';
import { SHOW_SHEETS } from './sheets/shows';
import { SPEEDOMETER } from './sheets/speedometer';
import { TEXTS } from './sheets/texts';
import { THUMBNAILS } from './sheets/thumbnails';
import { TOUR_SHEETS } from './sheets/tour';
import { WIDGET_KINDS } from './sheets/widget-kinds';

/**
 * The keys are both what `kind` asks for in `run` and the names of the PNG files. They have to
 * differ between the spread records, since a later one replaces an earlier one of the same name.
 */
const SHEETS: Record<string, Sheet> = {
  ...CHART_SHEETS,
  ...CLIPS,
  ...COUNT_SHEETS,
  ...EDITING,
  ...IMAGE,
  ...OBJECTS,
  ...PLUGINS,
  ...PROGRESS,
  ...SHOW_SHEETS,
  ...SPEEDOMETER,
  ...TEXTS,
  ...THUMBNAILS,
  ...TOUR_SHEETS,
  ...WIDGET_KINDS,
};

const GAP = 6;
const LABEL = 22;
/** Looks with few moments stand side by side up to here. */
const SHEET_WIDTH = 1600;
/** Each picture is drawn with more pixels than it has on the sheet, as screens show it. */
const SHARPNESS = 2;

/**
 * Lays out one group of pictures per look, a picture for each moment. With a width of 240 and one
 * moment a group takes 246 pixels, so six looks stand side by side; with four moments it takes
 * 984, and each look gets a row of its own.
 */
function drawSheet({ looks, moments, frame = [W, H], draw, size = 1 }: Sheet, usualWidth: number): string {
  const width = usualWidth * size;
  const height = Math.round((width * frame[1]) / frame[0]);
  const pixels = { width: width * SHARPNESS, height: height * SHARPNESS };
  // One canvas serves for all the pictures of the sheet: each is copied to the sheet before the
  // next one is drawn.
  const cell = Object.assign(document.createElement('canvas'), pixels).getContext('2d')!;
  const sheet = document.createElement('canvas');
  const group = moments.length * (width + GAP);
  // At least one group stands in a row, even if it is wider than SHEET_WIDTH by itself.
  const across = Math.max(1, Math.min(looks.length, Math.floor(SHEET_WIDTH / group)));
  sheet.width = GAP + across * group;
  sheet.height = Math.ceil(looks.length / across) * (height + LABEL + GAP);
  const g = sheet.getContext('2d')!;
  g.fillStyle = '#1c1c22';
  g.fillRect(0, 0, sheet.width, sheet.height);
  g.imageSmoothingQuality = 'high';
  g.font = '14px sans-serif';
  g.fillStyle = '#fff';
  looks.forEach((look, n) => {
    moments.forEach((moment, column) => {
      const x = GAP + (n % across) * group + column * (width + GAP);
      // `y` is the top of the picture, below its label. With six looks across and pictures 135
      // high, look 7 comes second in the second row, at y = 163 + 22 = 185.
      const y = Math.floor(n / across) * (height + LABEL + GAP) + LABEL;
      g.fillText(column === 0 ? `${look}  ${moment}` : String(moment), x, y - 6);
      // Drops the scaling and other state that the last `draw` left behind, which would otherwise
      // add up from picture to picture. It also makes the fill black again for the ground painted
      // next.
      cell.reset();
      cell.fillRect(0, 0, pixels.width, pixels.height);
      draw(cell, look, moment);
      g.drawImage(cell.canvas, x, y, width, height);
    });
  });
  return sheet.toDataURL();
}

/** The pictures' data addresses by their file names, a picture for each kind of look; only the looks in `wishes`, if any are given. */
export async function run(
  kind: string | undefined,
  wishes: string[],
  width: number,
): Promise<Record<string, string>> {
  // Each `init` is taken off its object and so runs without `this`.
  for (const { init } of [Bg, Chroma, ColorGrade, Shapes, TextClips, Widgets, PWidget]) init();
  // Without a kind all the sheets are drawn.
  const kinds = Object.entries(SHEETS).filter(([name]) => !kind || name === kind);
  if (kinds.length === 0) throw new Error(`There are ${Object.keys(SHEETS).join(', ')}.`);
  await loadBundledFonts();
  // Fonts and library pictures have to be there before the first sheet, because the drawing below
  // is synchronous and can't wait for them.
  await fillLibrary();
  return Object.fromEntries(
    kinds.map(([name, sheet]) => {
      // The wishes are applied to each sheet by itself, so a sheet that has none of them is still
      // returned, with no pictures on it.
      const looks = wishes.length > 0 ? sheet.looks.filter((look) => wishes.includes(look)) : sheet.looks;
      return [`${name}.png`, drawSheet({ ...sheet, looks }, width)];
    }),
  );
}
