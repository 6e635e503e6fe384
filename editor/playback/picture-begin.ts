// Which picture of its film a player shows.

/** Seconds of the file at which the shown picture begins; null while there is none. */
export function pictureBegin(video: HTMLVideoElement): number | null {
  try {
    const picture = new VideoFrame(video);
    picture.close();
    return picture.timestamp / 1e6;
  } catch {
    return null;
  }
}
