// What a project consists of: the records that are edited, undone and saved.
//
// The records marked "open" belong to other areas. Their owner adds the fields beside its own code, and
// everybody sees them: `declare module './types' { interface TextData { content: string } }`.
// The same way an owner adds further fields to `Clip`, `ClipAudio`, `ClipMask` and the others; those are
// optional, because `makeClip` doesn't give them and older projects lack them.

export type TrackType = 'text' | 'video' | 'audio';
type TrackRole = 'bg' | 'logo' | 'overlay';
export type MediaType = 'video' | 'audio' | 'image';
/** "logic" stands for what a widget's script draws, while the widget is being made. */
export type ClipType = MediaType | 'text' | 'shape' | 'censor' | 'bg' | 'pwidget' | 'compound' | 'logic';

export interface Project {
  name: string;
  /** One of `RATIOS`; whatever else a file holds is shown as "16:9". */
  ratio: string;
  fps: number;
  /** Lines of the exported film; read it through `projectRes`, older files lack it. */
  res?: number;
  /** Clips refer to these by `grade.lutId`, which keeps the undo history small. */
  luts?: Lut[];
  /** Top row of the timeline first: the first track covers the others. */
  tracks: TimelineTrack[];
}

/** A colour look-up table. */
export interface Lut {
  id: string;
  /** Lattice points along each edge of the cube. */
  size: number;
  /** Base64 of size³ × 3 bytes. */
  data: string;
  name: string;
}

export interface TimelineTrack {
  id: string;
  /** "text" tracks hold all that the program draws itself, "video" tracks pictures, "audio" tracks sound. */
  type: TrackType;
  name: string;
  muted: boolean;
  hidden: boolean;
  locked: boolean;
  /** Sorted by `start`, never overlapping once an edit is committed. */
  clips: Clip[];
  role?: TrackRole;
}

/** One record for every kind of clip; `makeClip` gives all fields that aren't optional. */
export interface Clip {
  id: string;
  type: ClipType;
  mediaId: string | null;
  /** Seconds on the timeline. */
  start: number;
  /** Seconds on the timeline. */
  duration: number;
  /** Source second at the clip's start; at timeline time t it plays `in` + (t − `start`) × `speed`. */
  in: number;
  speed: number;
  /** The user's level, 0 = silent; what is heard is `volume` × `audio.gain`. */
  volume: number;
  audio: ClipAudio;
  /** Seconds over which the picture appears and vanishes. */
  videoFade: { in: number; out: number };
  /** The sound was moved to a clip of its own; this one is silent. */
  detached: boolean;
  /** Plays only the sound of a video file. */
  audioOnly: boolean;
  transform: ClipTransform;
  effects: ClipEffects;
  grade: ClipGrade;
  blend: string;
  /** Animated motion effect. */
  fx: { type: string; intensity: number };
  /** Particles over the picture. */
  overlayFx: { type: string; intensity: number };
  shadow: ClipShadow;
  vignette: { type: string; strength: number };
  /** Id of the clip whose movement this one follows. */
  follow: string | null;
  chroma: ClipChroma;
  mask: ClipMask;
  /** People are cut out of their background. */
  bgRemove: boolean;
  bgAI: { edge: number; soft: number; smooth: boolean; clean: boolean };
  /** Plays the working file in `stab`; `in` then counts from that file's start. */
  stabilized: boolean;
  stab: StabilisedFile | null;
  /** Removal of a flat picture background; an empty `color` means the colour of the corners. */
  imgBg: { enabled: boolean; tolerance: number; color: string };
  /** Shows the frame at `in` throughout, without sound. */
  freeze: boolean;
  /** Keys of each animated property, by its name; use `KF`. */
  kf: Record<string, Keyframe[]>;
  animIn: ClipAnimation;
  animOut: ClipAnimation;
  transition: ClipTransition;
  text: TextData | null;
  /** The clips inside a compound clip, the lowest first; their times count in the compound's own time. */
  children: Clip[] | null;

  /** The user's own label, at most `CLIP_NAME_LENGTH` characters. */
  name?: string;
  groupId?: string;
  /** Plays the working file in `reverse`; `in` then counts from that file's start. */
  reversed?: boolean;
  reverse?: WorkFileRef | null;
  shape?: ShapeData;
  censor?: CensorSpec;
  bg?: BgSpec;
  pw?: PluginWidgetData;
  _logo?: boolean;
  /** What censors hide in its picture, whatever has become of them since; see `preview/censored/notes.ts`. */
  _hides?: HiddenPlace[];
  /** Where a child of a compound clip, or a copied clip, came from: row, type and id of its track. */
  _layer?: number;
  _trackType?: TrackType;
  _trackId?: string;
  /** Its own volume, where it's silent in a compound clip, since it came from a muted track. */
  _volume?: number;
}

export interface ClipAudio {
  denoise: boolean;
  /** Correction by normalising, as a factor. */
  gain: number;
  /** Seconds. */
  fadeIn: number;
  /** Seconds. */
  fadeOut: number;
  filters: AudioFilters;
}

/** Frequencies in Hz; 0 switches the filter off. */
export interface AudioFilters {
  hum: number;
  /** How many harmonics of the hum are taken out. */
  humHarm: number;
  hp: number;
  lp: number;
  notch: number;
  notchQ: number;
}

export interface ClipTransform {
  /** Project pixels from the middle of the frame; y grows downwards. */
  x: number;
  y: number;
  scale: number;
  scaleX: number;
  scaleY: number;
  /** Degrees, clockwise. */
  rotation: number;
  /** 0..1 */
  opacity: number;
  flipH: boolean;
  flipV: boolean;
}

/** Factors are 1 when unchanged. */
export interface ClipEffects {
  brightness: number;
  contrast: number;
  saturate: number;
  /** Degrees. */
  hue: number;
  /** Project pixels. */
  blur: number;
  sharpen: boolean;
  enhance: boolean;
  /** Id of a filter preset; empty for none. */
  preset: string;
}

export interface ClipGrade {
  enabled: boolean;
  temp: number;
  tint: number;
  curves: GradeCurves | null;
  /** Id of a `Lut` of the project; empty for none. */
  lutId: string;
  /** 0..1 */
  lutMix: number;
}

export interface ClipShadow {
  enabled: boolean;
  /** Project pixels, like `x` and `y`. */
  blur: number;
  x: number;
  y: number;
  color: string;
}

export interface ClipChroma {
  enabled: boolean;
  color: string;
  similarity: number;
  smoothness: number;
}

/** Centre and size are fractions of the source picture's width and height. */
export interface ClipMask {
  type: string;
  invert: boolean;
  cx: number;
  cy: number;
  w: number;
  h: number;
  feather: number;
  radius: number;
}

export interface ClipAnimation {
  type: string;
  /** Seconds. */
  duration: number;
  /** "auto": the animation chooses its own curve. */
  ease: string;
  amount: number;
}

/** Leads from this clip into the one that follows. */
export interface ClipTransition {
  type: string;
  /** Seconds. */
  duration: number;
  colors?: string[];
}

/** A file made by the host from a stretch of the source, which the clip plays in the source's place. */
export interface WorkFileRef {
  path: string;
  /** Source second at which the stretch begins. */
  srcIn: number;
  /** Seconds of source in the stretch. */
  srcDur: number;
}

export interface StabilisedFile extends WorkFileRef {
  /** Absent in old projects, where it means "std"; empty when the file only has smooth slow motion. */
  strength?: '' | 'light' | 'std' | 'strong';
  /** Frames per second of smooth slow motion, 0 when off. */
  smooth?: number;
}

/**
 * A second of the file, then the matrix from the censor's field to the film's picture. Both reach from -0.5 to 0.5 in
 * each direction.
 */
export type HiddenAt = [second: number, a: number, b: number, c: number, d: number, e: number, f: number];

export interface HiddenPlace {
  /** Id of the censor. */
  by: string;
  /** The pictures of the film that it was laid over: see `preview/censored/other-picture.ts`. */
  of: string[];
  isRound: boolean;
  /** By their seconds; what lies between two of them is interpolated. */
  at: HiddenAt[];
}

export type Ease = 'linear' | 'in' | 'out' | 'hold';

export interface Keyframe {
  /** Seconds from the clip's start. */
  t: number;
  v: number;
  /** Movement from this key to the next; absent means smooth. */
  e?: Ease;
}

/** An entry of the media library; only the fields up to `dvd` are saved. */
export interface MediaItem {
  id: string;
  path: string;
  name: string;
  type: MediaType;
  /** Seconds; 4 for pictures and until the file is probed. */
  duration: number;
  /** Pixels, like `height`. */
  width: number;
  height: number;
  fps: number;
  hasAudio: boolean;
  /** The film at `path` shows what lies below it. */
  isTransparent?: boolean;
  /** See `MediaInfo`. */
  audioLayout?: string;
  /** The built-in sound effect it was made from. */
  sfxId?: string;
  dvd?: { files: string[]; title: string | null };

  /** The address that players and pictures open. */
  url: string;
  /** The player's time at which that file begins, in seconds; absent means 0. */
  start?: number;
  /** The file that is played when it isn't `path`. */
  playPath?: string;
  thumb: string | null;
  /** Peaks in 0..1. */
  waveform: Float32Array | null;
  /** Peaks per second, 100 when absent. */
  waveformRate?: number;
  /** The file was not there when it was looked for, or can't be read. */
  missing?: boolean;
  /** Of the file as it was last read, or couldn't be: see `fileKeys`. */
  _key?: string;
}

/** A clip with the track that it lies on. */
export interface ClipEntry {
  clip: Clip;
  track: TimelineTrack;
}

/** Open: the words of a text clip and their look, and the settings of widgets. */
export interface TextData {}
/** Open: a vector shape, frame or marker. */
export interface ShapeData {}
/** Open: what a censor clip hides, and how. */
export interface CensorSpec {}
/** Open: the look of a background clip. */
export interface BgSpec {}
/** Open: a plugin widget's parameters. */
export interface PluginWidgetData {}
/** Open: the curves of a colour grade. */
export interface GradeCurves {}
