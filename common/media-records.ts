// Records of the bridge for probing, converting and listening to media files.

/** What a media file holds. Every field is always there; texts are "" and numbers 0 when the file doesn't say. */
export interface MediaInfo {
  /** Seconds. */
  duration: number;
  /** Seconds that are really there, of a file that was only half downloaded. */
  end?: number;
  /** The container's time at which the film begins, in seconds. The program counts from here, players don't. */
  start: number;
  /** Seconds from there to the first frame. */
  pictureStart: number;
  width: number;
  height: number;
  /** Rounded to two decimals; 30 when the file names no rate. */
  fps: number;
  /** The exact rate as a fraction, like "30000/1001"; "" when `fps` is a guess. */
  fpsRat: string;
  nbFrames: number;
  /** Also true for the cover picture of an audio file. */
  hasVideo: boolean;
  /** That picture is only a cover: the file is a sound, whatever its name says. */
  isCover: boolean;
  hasAudio: boolean;
  /** Of the picture, else of the sound. */
  codec: string;
  audioCodec: string;
  /** Its own file switches the sound off: players that obey are silent. */
  soundOff: boolean;
  /** Which speakers the sound is for, as ffmpeg names it: "stereo", "5.1". */
  audioLayout: string;
  /** "yuva420p" for films with transparent parts. */
  pixFmt: string;
  fieldOrder: string;
  timeBase: string;
  /** Sample aspect ratio, like "16:15". */
  sar: string;
  /** Degrees clockwise that a decoded frame must be turned. */
  rotation: 0 | 90 | 180 | 270;
  colorTransfer: string;
  colorPrimaries: string;
  colorSpace: string;
  colorRange: string;
}

export interface ConvertOptions {
  /** 10 to 28, 18 when missing. */
  crf?: number;
  /** Forces a constant frame rate; only for recordings, whose frames come at uneven times. */
  fps?: number;
  /** Answers "" instead of making a copy that isn't there yet. */
  onlyMade?: boolean;
}

export interface DvdTitle {
  /** The title's files in play order. */
  files: string[];
  /** Like "VTS_01"; null when the file is a title of its own. */
  title: string | null;
  index: number;
  name: string;
  bytes: number;
}

export interface DvdConvertOptions {
  files: string[];
  name: string;
  projectPath: string | null;
}

/** A stretch of a source file, in its seconds. */
export interface SourceStretch {
  filePath: string;
  start: number;
  duration: number;
}

export interface ReverseOptions extends SourceStretch {
  video: boolean;
  hasAudio: boolean;
}

export type StabStrength = '' | 'light' | 'std' | 'strong';

export interface StabiliseOptions extends SourceStretch {
  /** "" leaves the shake in. */
  strength: StabStrength;
  hasAudio: boolean;
  /** Frame rate of smooth slow motion; 0 is off. */
  smooth: number;
}

export interface SceneOptions extends SourceStretch {
  /** How small a change counts as a cut. */
  czulosc: 'low' | 'std' | 'high';
  /** Shortest scene in seconds of the source. */
  minScena: number;
}

export interface RefreshParams {
  /** 0 (off) to 10. */
  denoise: number;
  denoiseMode: 'fast' | 'fine';
  /** 0 (off) to 1. */
  sharpen: number;
  /** Height of the picture; never smaller than the source's. */
  scale: 'keep' | '720' | '1080';
  deinterlace: 'auto' | 'on' | 'off';
}

export interface RefreshOptions {
  src: string;
  start?: number;
  /** Without it a sample has 5 seconds and a full run takes the whole film. */
  duration?: number;
  params: RefreshParams;
  projectPath?: string | null;
  name?: string;
  /** Renders a few seconds twice, before and after. */
  sample: boolean;
}

export interface RefreshResult {
  out: string;
  filter: string;
  width: number;
  height: number;
  /** Only of a sample: the same seconds without the filters. */
  orig?: string;
  /** Only of a full run: second of the source at which the new file begins. */
  start?: number;
}

export type DenoiseMode = 'std' | 'strong' | 'wind' | 'voice' | 'gate' | 'voiceonly';

export interface AudioPrepareOptions {
  filePath: string;
  /** True means "std". */
  denoise?: boolean | DenoiseMode;
}

export interface AudioSegmentOptions extends AudioPrepareOptions {
  /** Seconds of the source. */
  ss: number;
  t: number;
  /** Ends when the export is cancelled. */
  forExport?: boolean;
}

/** A WAV file (48 kHz, stereo) whose first sample is second `ss` of the source. */
export interface SoundSegment {
  path: string;
  ss: number;
  /** As asked for; the file is shorter when the source ends earlier. */
  t: number;
}

export interface PcmOptions {
  ss?: number;
  /** Seconds, 60 when missing, at most 900. */
  t?: number;
  /** Samples for each second, 8000 when missing. */
  rate?: number;
}

export interface SoundLevels {
  /** dB; null for digital silence. */
  maxVolume: number | null;
  meanVolume: number | null;
}
