// Picks the key colour of a green screen on the picture, which shows at once what each colour would do.
import { redraw } from '../../base/redraw';
import { debounce } from '../../base/debounce';
import { U } from '../../base/u';
import { colorHex } from '../../base/values/colours';
import { I18N } from '../../i18n/i18n';
import { Chroma } from '../../image/keying/chroma';
import { isActive } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, ClipChroma } from '../../model/types';
import { Playback } from '../../playback/playback';
import { shownTime } from '../../playback/shown-time';
import { Preview } from '../../preview/preview';
import type { Point, Press } from '../types';
import { _mousePos } from '../view';
import { clipToEdit, exitModes, goInto, startMode } from './mode';

/** Free time between two samples: each draws the frame twice. */
const SAMPLE_MS = 70;

/** The clip, and the colour that its picture is shown with; the project doesn't hold it. */
let picking: { id: string; colour: string | null } | null = null;

const pickedClip = (): Clip | undefined => (picking ? clipToEdit(picking.id) : undefined);

/** Draws the frame as if the clip had these settings. A file saved meanwhile must not hold what nobody chose. */
function drawWith(clip: Clip, changes: Partial<ClipChroma>): void {
  const own = clip.chroma;
  clip.chroma = { ...own, ...changes };
  try {
    Playback.renderNow();
  } finally {
    clip.chroma = own;
  }
}

/** One pixel of the preview: whose surface is read often loses the help of the graphics card. */
let probe: OffscreenCanvasRenderingContext2D | undefined;

/** The colour of the picture before any is taken out of it. */
function colourAt(clip: Clip, point: Point): string {
  drawWith(clip, { enabled: false });
  const { x, y } = Preview._toCanvasPx(point);
  probe ??= new OffscreenCanvas(1, 1).getContext('2d', { willReadFrequently: true })!;
  probe.drawImage(Preview.canvas, -x, -y);
  const [r, g, b] = probe.getImageData(0, 0, 1, 1).data;
  return colorHex(r, g, b);
}

let sampledAt = 0;

function _livePick(point: Point): void {
  const clip = pickedClip();
  if (!clip || !picking || Playback.playing || !isActive(clip, shownTime())) return;
  const colour = (picking.colour = colourAt(clip, point));
  drawWith(clip, { enabled: true, color: colour });
  sampledAt = performance.now();
}

/** The place where the mouse comes to rest counts, too. */
const pickLater = debounce(_livePick, SAMPLE_MS);

function _doPick(press: Press): void {
  const clip = pickedClip();
  if (!clip) return;
  const color = colourAt(clip, _mousePos(press));
  exitModes();
  const tuned = Chroma.autoTune({ chroma: { ...clip.chroma, color } }, false, Playback.ownPicture(clip));
  const found = tuned?.ok ? { similarity: tuned.similarity, smoothness: tuned.smoothness } : null;
  S.edit(() => Object.assign(clip.chroma, { enabled: true, color, ...found }));
  redraw('panel', 'timeline', 'frame');
  const tolerance = found && Math.round(found.similarity * 100);
  U.toast(
    tolerance === null
      ? I18N.t('preview.keyColour', { color })
      : I18N.t('preview.keyColourTuned', { color, tolerance }),
  );
}

export function startColorPick({ id }: Clip): void {
  const clip = clipToEdit(id);
  if (!clip) return;
  startMode(
    {
      isTool: true,
      isOver: () => !pickedClip(),
      hover(event) {
        const point = _mousePos(event);
        if (performance.now() - sampledAt >= SAMPLE_MS) _livePick(point);
        pickLater(point);
        return 'crosshair';
      },
      press: _doPick,
      end: () => (picking = null),
    },
    'preview.colorPickHint',
    'preview.colorPickToast',
  );
  picking = { id, colour: null };
  goInto(clip);
}

/** Ends the pick for this clip, whose settings are changed by hand, and answers the colour that it is shown with. */
export function _cancelPick({ id }: Clip): string | null {
  if (picking?.id !== id) return null;
  const { colour } = picking;
  exitModes();
  return colour;
}
