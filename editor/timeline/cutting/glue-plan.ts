// Finds out which selected clips are pieces of one recording, and how they differ.
import { DEFAULT_FPS } from '../../base/values/numbers';
import type { TextKey } from '../../i18n/i18n';
import { endOf, inAfter, reversedFile, stabilisedFile } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import type { Clip, ClipAnimation, TimelineTrack } from '../../model/types';
import { begunAt } from '../placing/following';
import { unlockedSelection } from '../edits/groups';

/** Largest gap or overlap between two pieces, in seconds. */
const MAX_GAP = 0.02;
const SAME_SPEED = 1e-6;
/** Seconds of source that may be missing or come twice at a cut, besides half a frame. */
const MAX_JUMP = 0.01;

type Difference = Extract<TextKey, `glue.diff${string}`>;

interface GluePlan {
  /** The pieces that become one clip, in their order. */
  lancuchy: { track: TimelineTrack; czesci: Clip[] }[];
  /** What the user should know before, each once. */
  roznice: Difference[];
  /** How many cuts will go. */
  ciec: number;
}

/** Fields in which the pieces of one clip differ by nature. */
const OWN_FIELDS =
  'id start duration in transition kf animIn animOut name groupId reverse stab audio videoFade'.split(' ');
const OWN_AUDIO_FIELDS = ['fadeIn', 'fadeOut', 'denoisePath', 'denoiseOff', 'denoiseLen'];

const isOwn = (field: string): boolean => OWN_FIELDS.includes(field) || field.startsWith('_');

const without = (record: object, leftOut: (field: string) => boolean): object =>
  Object.fromEntries(Object.entries(record).filter(([field]) => !leftOut(field)));

function inOrder(_field: string, value: unknown): unknown {
  if (typeof value === 'number') return Math.round(value * 1e6) / 1e6;
  if (typeof value !== 'object' || value === null || Array.isArray(value)) return value;
  return Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)));
}

/** All settings of a clip as text; fields that nobody here knows count too. */
function _glueSig(clip: Clip): string {
  const audio = without(clip.audio, (field) => OWN_AUDIO_FIELDS.includes(field));
  const videoFade = without(clip.videoFade, (field) => field === 'in' || field === 'out');
  return JSON.stringify({ ...without(clip, isOwn), audio, videoFade }, inOrder);
}

const runs = ({ type }: ClipAnimation): boolean => type !== 'none';

const keyedProperties = ({ kf }: Clip): string =>
  Object.keys(kf)
    .filter((property) => kf[property].length > 0)
    .sort()
    .join();

const DIFFERENCES: [Difference, (a: Clip, b: Clip) => boolean][] = [
  ['glue.diffTransition', (a) => a.transition.type !== 'none'],
  [
    'glue.diffEdges',
    (a, b) =>
      runs(a.animOut) ||
      runs(b.animIn) ||
      Math.max(a.audio.fadeOut, a.videoFade.out, b.audio.fadeIn, b.videoFade.in) > 0,
  ],
  ['glue.diffSettings', (a, b) => _glueSig(a) !== _glueSig(begunAt(b, a.start))],
  ['glue.diffKeyframes', (a, b) => keyedProperties(a) !== keyedProperties(b)],
];

/** Whether the source runs on from one clip to the next; pictures stand still anyway. */
function sourceRunsOn(a: Clip, b: Clip): boolean {
  const media = S.mediaById(a.mediaId);
  if ((media?.type ?? a.type) === 'image') return true;
  const jump = Math.abs(b.in - inAfter(a, a.duration));
  return jump <= 0.5 / (media?.fps || DEFAULT_FPS) + MAX_JUMP;
}

/** How the two differ when `b` is the continuation of `a`, else null. */
function _gluePair(a: Clip | undefined, b: Clip | undefined): Difference[] | null {
  const continues =
    a &&
    b &&
    a !== b &&
    a.mediaId &&
    a.mediaId === b.mediaId &&
    a.type === b.type &&
    ![a, b].some((clip) => clip.freeze || S.isCompound(clip)) &&
    Math.abs(b.start - endOf(a)) <= MAX_GAP &&
    Math.abs(a.speed - b.speed) <= SAME_SPEED &&
    a.audioOnly === b.audioOnly &&
    reversedFile(a)?.path === reversedFile(b)?.path &&
    stabilisedFile(a)?.path === stabilisedFile(b)?.path &&
    sourceRunsOn(a, b);
  return continues ? DIFFERENCES.filter(([, differ]) => differ(a, b)).map(([key]) => key) : null;
}

/** A clip selected alone is glued to the pieces beside it. */
function piecesOn(track: TimelineTrack, selected: Clip[]): Clip[] {
  const { clips } = track;
  if (selected.length > 1) return clips.filter((clip) => selected.includes(clip));
  const i = clips.indexOf(selected[0]);
  const before = _gluePair(clips[i - 1], clips[i]) ? i - 1 : i;
  const after = _gluePair(clips[i], clips[i + 1]) ? i + 1 : i;
  return clips.slice(before, after + 1);
}

export function _gluePlan(): GluePlan {
  const selected = unlockedSelection();
  const chains: GluePlan['lancuchy'] = [];
  const differences = new Set<Difference>();
  for (const track of new Set(selected.map((entry) => entry.track))) {
    const chosen = selected.filter((entry) => entry.track === track).map(({ clip }) => clip);
    let chain: Clip[] = [];
    for (const clip of piecesOn(track, chosen)) {
      const found = _gluePair(chain.at(-1), clip);
      if (found) chain.push(clip);
      else chains.push({ track, czesci: (chain = [clip]) });
      found?.forEach((difference) => differences.add(difference));
    }
  }
  const lancuchy = chains.filter(({ czesci }) => czesci.length > 1);
  const ciec = lancuchy.reduce((sum, { czesci }) => sum + czesci.length - 1, 0);
  return { lancuchy, roznice: [...differences], ciec };
}

export const canGlue = (): boolean => _gluePlan().ciec > 0;
