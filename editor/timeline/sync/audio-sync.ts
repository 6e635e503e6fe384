// Lines up clips that several cameras recorded at the same event, by its sound.
import { state } from './state';
import { syncSelected } from './sync-selected';

export const AudioSync = Object.assign(state, { syncSelected });
