// Loads the program's own fonts: a drawing surface takes another face for one that isn't loaded yet.
import { state } from '../state';
import { FONT_FILES } from './files';
import { COLOURED, INTERFACE_FONT } from './drawn-family';

/** Signs that are emoji by themselves, as Unicode lists them, and what joins several into one. */
const EMOJI =
  'U+231A-231B, U+23E9-23EC, U+23F0, U+23F3, U+25FD-25FE, U+2614-2615, U+2648-2653, U+267F, U+2693, U+26A1, ' +
  'U+26AA-26AB, U+26BD-26BE, U+26C4-26C5, U+26CE, U+26D4, U+26EA, U+26F2-26F3, U+26F5, U+26FA, U+26FD, U+2705, ' +
  'U+270A-270B, U+2728, U+274C, U+274E, U+2753-2755, U+2757, U+2795-2797, U+27B0, U+27BF, U+2B1B-2B1C, U+2B50, ' +
  'U+2B55, U+1F000-1FAFF, U+200D, U+FE0F, U+E0020-E007F';

const EMOJI_FILES = 'local("Segoe UI Emoji"), local("Apple Color Emoji"), local("Noto Color Emoji")';

let loading: Promise<void> | undefined;

/** Resolves when every file has been read or has failed. Who draws a film or keeps a drawn text waits for it. */
export const loadBundledFonts = (): Promise<void> => (loading ??= load());

async function load(): Promise<void> {
  const own = FONT_FILES.map(
    ({ family, file, descriptors }) =>
      new FontFace(family, `url(assets/fonts/${file})`, { ...descriptors, display: 'block' }),
  );
  own.push(new FontFace(COLOURED, EMOJI_FILES, { unicodeRange: EMOJI }));
  for (const face of own) document.fonts.add(face);
  const interfaceFaces = [...document.fonts].filter(({ family }) => family.includes(INTERFACE_FONT));
  await Promise.allSettled([...own, ...interfaceFaces].map((face) => face.load()));
  state.fontsReady = true;
}
