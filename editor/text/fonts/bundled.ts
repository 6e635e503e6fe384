// Loads the program's own fonts: a drawing surface takes another face for one that isn't loaded yet.
import { state } from '../state';
import { FONT_FILES } from './files';
import { INTERFACE_FONT } from './drawn-family';

let loading: Promise<void> | undefined;

/** Resolves when every file has been read or has failed. Who draws a film or keeps a drawn text waits for it. */
export const loadBundledFonts = (): Promise<void> => (loading ??= load());

async function load(): Promise<void> {
  const own = FONT_FILES.map(
    ({ family, file, descriptors }) =>
      new FontFace(family, `url(assets/fonts/${file})`, { ...descriptors, display: 'block' }),
  );
  for (const face of own) document.fonts.add(face);
  const interfaceFaces = [...document.fonts].filter(({ family }) => family.includes(INTERFACE_FONT));
  await Promise.allSettled([...own, ...interfaceFaces].map((face) => face.load()));
  state.fontsReady = true;
}
