// Sheets of the camera's flight over the bars.
import { chartSheet, DATA } from './charts';
import type { Sheet } from './film';

const FRUITS = 'Apples: 37\nPears: 27\nCherries: 15\nStrawberries: 25\nPlums: 18';
/**
 * The keys must match the labels before the colons in FRUITS, letter for letter.
 */
const PICTURES = {
  Apples: 'heart',
  Pears: 'mountains',
  Cherries: 'person',
  Strawberries: 'city',
  Plums: 'hex',
};
/**
 * The common part of several looks. They spread it first, so that what they add after it wins.
 */
const FULL = { data: FRUITS, images: PICTURES, imgMode: 'fill' };

/**
 * The looks of DATA come first, and one of the same name here would replace its entry but keep its
 * place. 'plain', 'lying' and 'turned' name no data of their own.
 */
const LOOKS: Record<string, object> = {
  ...DATA,
  icons: { data: FRUITS, images: PICTURES, refl: 0.4, tourEnd: 'overview' },
  filled: { ...FULL, shadow: true },
  cylinders: { ...FULL, tourForm: 'cyl', refl: 0.5, glow: true },
  plain: { tourForm: 'cyl', grad: true, shadow: true, onlyCurrent: true },
  flat: { ...FULL, tourForm: 'flat', tourStart: 'first' },
  lying: { tourDir: 'h', title: 'Lying bars' },
  'lying-cylinders': { ...FULL, tourDir: 'h', tourForm: 'cyl' },
  turned: { vertText: true, vertAlong: true, grad: true, edgeDark: 0.6 },
  upwards: { ...FULL, vertText: true, vertValues: 'vertical' },
};

/** Seconds: all bars, flights and stops, and the end. */
const MOMENTS = [0.4, 2.4, 4.7, 9, 11.8];

/**
 * Both sheets share looks and moments and differ only in the flag, so a new look appears in both.
 */
export const TOUR_SHEETS: Record<string, Sheet> = {
  chartTour: chartSheet('chartTour', false, LOOKS, MOMENTS),
  'upright-chartTour': chartSheet('chartTour', true, LOOKS, MOMENTS),
};
