// Tells lists of other files from films, whatever they are called: their pictures and sounds would be those of the others.

const FORMATS = /^(hls|dash|concat|imf|webm_dash_manifest)\b/;

/** By ffprobe's name of the format. */
export const isPlaylist = (formatName = ''): boolean => FORMATS.test(formatName);
