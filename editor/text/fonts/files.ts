// The font files that come with the program; the build takes them from the packages of their families.

interface Face {
  family: string;
  /** The package, and the weight and style of its files. */
  files: [name: string, style: string];
  /** The weights that are drawn with it: letters are never thickened. */
  weights?: string;
}

/** Offered in every list of fonts. */
const OWN: Face[] = [
  { family: 'Anton', files: ['anton', '400-normal'] },
  { family: 'Bebas Neue', files: ['bebas-neue', '400-normal'] },
  { family: 'Russo One', files: ['russo-one', '400-normal'] },
  { family: 'Black Ops One', files: ['black-ops-one', '400-normal'] },
  { family: 'Racing Sans One', files: ['racing-sans-one', '400-normal'] },
  { family: 'Audiowide', files: ['audiowide', '400-normal'] },
  { family: 'Teko', files: ['teko', '700-normal'] },
  { family: 'Playfair Display', files: ['playfair-display', '900-normal'] },
  { family: 'Playfair Display', files: ['playfair-display', '700-italic'] },
  { family: 'Montserrat', files: ['montserrat', '700-normal'] },
  { family: 'Pacifico', files: ['pacifico', '400-normal'] },
  { family: 'Bangers', files: ['bangers', '400-normal'] },
  { family: 'Caveat', files: ['caveat', '700-normal'] },
  { family: 'Unbounded', files: ['unbounded', '800-normal'] },
  { family: 'Syne', files: ['syne', '800-normal'] },
];

/** Drawn where a computer lacks fonts of Windows. */
export const HEAVY = 'Heavy stand-in';
export const SERIF = 'Serif stand-in';
export const MONO = 'Monospaced stand-in';
const STAND_INS: Face[] = [
  { family: HEAVY, files: ['montserrat', '800-normal'] },
  { family: SERIF, files: ['playfair-display', '500-normal'], weights: '100 500' },
  { family: SERIF, files: ['playfair-display', '900-normal'], weights: '600 900' },
  { family: SERIF, files: ['playfair-display', '500-italic'], weights: '100 500' },
  { family: SERIF, files: ['playfair-display', '700-italic'], weights: '600 900' },
  { family: MONO, files: ['ibm-plex-mono', '700-normal'] },
];

/** Each face has a file for the common letters and one for those of Central Europe. */
const ALPHABETS = {
  latin:
    'U+0000-00FF, U+0131, U+0152-0153, U+02BB-02BC, U+02C6, U+02DA, U+02DC, U+0304, U+0308, U+0329, ' +
    'U+2000-206F, U+20AC, U+2122, U+2191, U+2193, U+2212, U+2215, U+FEFF, U+FFFD',
  'latin-ext':
    'U+0100-02BA, U+02BD-02C5, U+02C7-02CC, U+02CE-02D7, U+02DD-02FF, U+0304, U+0308, U+0329, U+1D00-1DBF, ' +
    'U+1E00-1E9F, U+1EF2-1EFF, U+2020, U+20A0-20AB, U+20AD-20C0, U+2113, U+2C60-2C7F, U+A720-A7FF',
};

export const BUNDLED_FONTS = [...new Set(OWN.map(({ family }) => family))];

export const FONT_FILES = [...OWN, ...STAND_INS].flatMap(({ family, files: [name, style], weights }) =>
  Object.entries(ALPHABETS).map(([alphabet, unicodeRange]) => ({
    family,
    name,
    file: `${name}-${alphabet}-${style}.woff2`,
    descriptors: { unicodeRange, weight: weights ?? '100 900', style: style.split('-')[1] },
  })),
);
