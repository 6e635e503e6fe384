// Records the screen into a clip.
import { bitrate, prefs, screenSize } from './options';

// not built yet: the recording itself
export const ScreenRec = { prefs, screenSize, bitrate };
