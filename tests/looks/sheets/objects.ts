// Sheets of objects made from pictures of the library: morphs, medals and boxes.
import { overFilms, type Sheet } from './film';
import { widget } from './widget-kinds';

/**
 * The outer keys are kinds of widgets and also name the sheets; the inner ones are the looks, with
 * the settings that differ from the defaults. Pictures are named by the ids that `fillLibrary`
 * gives them, so one renamed there has to be renamed here.
 */
const LOOKS: Record<string, Record<string, object>> = {
  morph: {
    sample: {},
    signs: { imgA: 'heart', imgB: 'hex', glow: true },
    photos: { imgA: 'mountains', imgB: 'city', size: 900 },
    'sign-photo': { imgA: 'hex', imgB: 'person', size: 700 },
    dissolve: { imgA: 'heart', imgB: 'city', mode: 'dissolve' },
    soft: { imgA: 'heart', soft: 12, quality: 256 },
  },
  medal: {
    sample: {},
    photo: { imgFront: 'mountains', imgBack: 'city', metal: 'silver' },
    whole: { imgFront: 'person', fit: 'contain', metal: 'bronze', glow: true },
    sign: { imgFront: 'heart', fit: 'contain', metal: 'black', thick: 0.3, tilt: -15 },
    flip: { rot: 'flip', metal: 'copper' },
    large: { radius: 420, bevel: 0.2, swingAmp: 60, rot: 'swing', imgFront: 'person' },
  },
  box3d: {
    sample: {},
    photos: {
      imgFront: 'mountains',
      imgBack: 'city',
      imgRight: 'person',
      imgLeft: 'person',
      imgTop: 'heart',
    },
    whole: { imgFront: 'person', imgTop: 'hex', fit: 'contain', c1: '#f4f1ea', c2: '#c9bfae', persp: 1.3 },
    low: { tiltX: -25, glow: true, imgFront: 'city', imgBottom: 'heart' },
    deep: { bw: 700, bh: 160, bd: 500, imgTop: 'mountains', tiltX: 35 },
    card: { bw: 640, bh: 360, bd: 4, imgFront: 'mountains', imgBack: 'city', grad: false, c1: '#ffffff' },
  },
};

/** Seconds over the bright film, and then over the dark one. */
const MOMENTS = [0, 0.8, 1.6, 2.4, 5.4, 7.9];

/**
 * Each widget appears twice, from second 0 and from second 4, so the moments 5.4 and 7.9 are 1.4
 * and 3.9 seconds into the second copy.
 */
const sheet = (kind: string): Sheet => ({
  ...overFilms(Object.keys(LOOKS[kind]), MOMENTS, (look) => widget(kind, LOOKS[kind][look])),
  size: 1.6,
});

/**
 * A kind added to LOOKS gets its sheet without further changes.
 */
export const OBJECTS: Record<string, Sheet> = Object.fromEntries(
  Object.keys(LOOKS).map((kind) => [kind, sheet(kind)]),
);
