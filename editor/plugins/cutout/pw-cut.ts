// Pictures of widgets that lose their background on the way in, like faces that become the heads of characters.
import { przyciski, przyciskZestawu } from './buttons';
import { state } from './jobs';

export const PWCut = Object.assign(state, { przyciskZestawu, przyciski });
