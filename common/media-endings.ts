// Which files are films, sounds and pictures: their endings, without the dot and in lower case.

export const VIDEO_EXT = ['mp4', 'mov', 'mkv', 'avi', 'webm', 'm4v'];
/** Films of discs and their recorders, which no player of the page opens. */
export const DVD_EXT = ['vob', 'vro', 'mpg', 'mpeg'];
export const AUDIO_EXT = ['mp3', 'wav', 'aac', 'ogg', 'flac', 'm4a'];
export const IMAGE_EXT = ['jpg', 'jpeg', 'png', 'webp', 'gif', 'bmp', 'svg'];
