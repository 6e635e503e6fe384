// The camera's flight over the bars, as others use it.
import { FORMS } from './body';
import { kolory } from './colours';
import { mix, overview, shot, state } from './flight';
import { plan, poz } from './plan';

export const TOUR = { FORMS, plan, shot, overview, mix, state, poz, kolory };
