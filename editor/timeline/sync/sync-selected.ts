// The command that lines up recordings of several cameras by the sounds that all of them heard.
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip, ClipEntry } from '../../model/types';
import { Playback } from '../../playback/playback';
import { srcPathFor } from '../../sound/mix/segments';
import { watchCuts } from '../placing/pieces';
import { beside } from './beside';
import { _dzwiek, POWODY, type Reason, type SourceWindow, _zrodlo } from './clip-sound';
import type { ClipSound } from './match';
import { align } from './moving';
import { notice, tellMoved, tellNothingMoved } from './notices';
import { state, type Compared, type LeftOut } from './state';

/** Below this confidence there is no shared sound. */
const PEWNOSC_MIN = 1.12;
/** Values of the onset curve; a shorter sound tells nothing. */
const SHORTEST_CURVE = 50;
/** Seconds from the playhead to the shared event, so that the user can listen at once. */
const LISTEN_BEFORE = 0.6;

interface Reference {
  clip: Clip;
  source: SourceWindow;
  sound: ClipSound;
}

/** What came out for a clip. It counts in seconds of the files, since clips can be moved and trimmed meanwhile. */
type Finding = { id: string } & (
  | { powod: Reason }
  | {
      /** The file that the clip played. */
      played: string;
      /** By how much an event comes later in the reference's file. */
      later: number;
      /** The second of the reference's file at which both hear the same. */
      event: number | null;
      pewnosc: number;
      ncc: number;
    }
);

const isComparable = ({ clip, track }: ClipEntry): boolean =>
  clip.type !== 'text' && clip.mediaId !== null && !track.locked;

/** Null when there is nothing to be heard. */
async function hear(source: SourceWindow, i: number, n: number): Promise<ClipSound | null> {
  notice(I18N.t('sync.analyzing', { i, n }));
  const sound = await _dzwiek(source).catch(() => null);
  return sound && sound.kr.length >= SHORTEST_CURVE ? sound : null;
}

async function compare(reference: Reference, clip: Clip, i: number, n: number): Promise<Finding> {
  const { id } = clip;
  const source = _zrodlo(clip);
  if ('powod' in source) return { id, powod: source.powod };
  const isSameFile = source.media.id === reference.source.media.id;
  if (isSameFile && !clip.audioOnly && !reference.clip.audioOnly) return { id, powod: 'tenSam' };
  const sound = await hear(source, i, n);
  const found = sound && (await beside('match', reference.sound, sound).catch(() => null));
  if (!found) return { id, powod: 'brak' };
  const { lag, event, pewnosc, ncc } = found;
  const { w0 } = reference.source;
  return {
    id,
    played: srcPathFor(clip, source.media),
    later: w0 - source.w0 + lag,
    event: event === null ? null : w0 + event,
    pewnosc,
    ncc,
  };
}

/** Nothing when the reference can't be heard, which the user is told. */
async function compareAll(clip: Clip, source: SourceWindow, others: Clip[]): Promise<Finding[] | void> {
  const n = others.length + 1;
  const sound = await hear(source, 1, n);
  if (!sound) return U.toast(I18N.t('sync.readFailed'), true);
  const findings: Finding[] = [];
  for (const [i, other] of others.entries())
    findings.push(await compare({ clip, source, sound }, other, i + 2, n));
  return findings;
}

/** The clip as it is now; null when it is gone, can't be moved any more or plays something else. */
function findAgain(id: string, played: string): ClipEntry | null {
  const entry = S.findClip(id);
  const source = entry && _zrodlo(entry.clip);
  if (!source || 'powod' in source || entry.track.locked) return null;
  return srcPathFor(entry.clip, source.media) === played ? entry : null;
}

function resultOf(reference: Clip, finding: Finding): LeftOut | Compared | null {
  if ('powod' in finding) {
    const entry = S.findClip(finding.id);
    return entry && { entry, powod: finding.powod };
  }
  const { id, played, later, event, pewnosc, ncc } = finding;
  const entry = findAgain(id, played);
  const begin = reference.start - reference.in;
  return (
    entry && {
      entry,
      start: begin + entry.clip.in + later,
      czasZdarzenia: event === null ? null : begin + event,
      pewnosc,
      ncc,
    }
  );
}

/** A clip that was cut meanwhile comes in pieces. */
function finish(references: ClipEntry[], findings: Finding[]): void {
  const [reference] = references;
  const wyniki = reference ? findings.flatMap((finding) => resultOf(reference.clip, finding) ?? []) : [];
  state.ostatni = { wyniki };
  const leftOut = wyniki.filter((result) => 'powod' in result);
  const compared = wyniki.filter((result) => 'start' in result);
  const found = compared.filter(({ pewnosc }) => pewnosc >= PEWNOSC_MIN);
  const notFound = compared.length - found.length;
  if (!reference || found.length === 0) return tellNothingMoved(notFound, leftOut);

  const taken = new Set([...references, ...wyniki.map(({ entry }) => entry)].map(({ clip }) => clip));
  S.edit(() => align(references, taken, found));
  const event = found.map(({ czasZdarzenia }) => czasZdarzenia).find((time) => time !== null);
  if (event !== undefined) Playback.seek(Playback.toFrame(event - LISTEN_BEFORE));
  redraw('panel');
  tellMoved(found, notFound, leftOut);
}

/** The clip that was selected first stays in its place. One undo step. */
export async function syncSelected(): Promise<void> {
  const clips = S.selectedClips()
    .filter(isComparable)
    .map(({ clip }) => clip);
  const [clip, ...others] = clips;
  if (others.length === 0) return U.toast(I18N.t('sync.selectTwo'), true);
  if (Playback.playing) Playback.pause();
  const source = _zrodlo(clip);
  if ('powod' in source) return U.toast(I18N.t('sync.refBad', { why: I18N.t(POWODY[source.powod]) }), true);

  const played = srcPathFor(clip, source.media);
  const cuts = watchCuts(clips);
  // Those that are cut meanwhile are compared whole.
  const whole = others.map((other) => ({ ...other }));
  const findings = await Media.beforeEdit(compareAll(clip, source, whole));
  if (!findings) return;
  const pieces = [...cuts()];
  const references = pieces.flatMap(([{ id }, of]) => (of === clip.id && findAgain(id, played)) || []);
  finish(
    references,
    pieces.flatMap(([{ id }, of]) => findings.filter((one) => one.id === of).map((one) => ({ ...one, id }))),
  );
}
