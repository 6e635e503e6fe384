// Gives clips the colours of another one, as a look-up table that the user can weaken or take off again.
import { reason } from '../../base/failure';
import { redraw } from '../../base/redraw';
import { U } from '../../base/u';
import { fmtTime } from '../../base/values/time-texts';
import { longJob } from '../../base/window/long-job';
import { I18N } from '../../i18n/i18n';
import { ColorGrade } from '../../image/grading/color-grade';
import { bake } from '../../image/grading/cube-file';
import { Media } from '../../media/media';
import { S } from '../../model/s';
import type { Clip, ClipEntry, Lut } from '../../model/types';
import { watchCuts } from '../../timeline/placing/pieces';
import { probki } from './samples';
import { type Look, stats, transfer, type Stats } from './transfer';

/** Of the tables that are made. */
const N = 33;
const LABEL_LENGTH = 28;
const NAME_LENGTH = 24;

const buildLut = (look: Look, n = N): Omit<Lut, 'id'> => bake((colour) => look(...colour), n);

const hasPicture = ({ mediaId, audioOnly, grade }: Clip): boolean => {
  const type = S.mediaById(mediaId)?.type;
  return (type === 'video' || type === 'image') && !audioOnly && Boolean(grade);
};

const nameOf = (clip: Clip): string => clip.name || S.mediaById(clip.mediaId)?.name || '';

/** The clips whose colours this one could take, by id and label. */
const candidates = (clip: Clip): [id: string, label: string][] =>
  S.project.tracks
    .filter(({ type }) => type !== 'audio')
    .flatMap(({ clips }) => clips)
    .filter((other) => other.id !== clip.id && !S.isCompound(other) && hasPicture(other))
    .filter(({ mediaId }) => !S.mediaById(mediaId)!.missing)
    .map((other) => [other.id, `${nameOf(other).slice(0, LABEL_LENGTH)} · ${fmtTime(other.start)}`]);

/** The selected clips, else the one in whose panel the user is. */
function targetsFor(clip: Clip, refId: string): ClipEntry[] {
  const selected = S.selectedClips().filter((entry) => entry.clip.id !== refId && hasPicture(entry.clip));
  const own = S.findClip(clip.id);
  return selected.length > 0 || !own ? selected : [own];
}

/** Null for a clip of which nothing can be seen. */
const measure = async (clip: Clip): Promise<Stats | null> => stats(await probki(clip));

/** The look that is to come takes the place of the present one. */
const withoutLut = (clip: Clip): Clip => ({ ...clip, grade: { ...clip.grade, lutId: '' } });

/** By the ids of the clips that are to take them. */
type Looks = Map<string, Omit<Lut, 'id'>>;

const match = (clips: Clip[], reference: Clip): Promise<Looks> =>
  longJob({ title: I18N.t('progress.colormatch'), noCancel: true }, async ({ set }) => {
    const wanted = await measure(reference);
    if (!wanted) throw new Error(I18N.t('colormatch.noMedia'));
    const name = I18N.t('colormatch.lutName', { name: nameOf(reference).slice(0, NAME_LENGTH) });
    const looks: Looks = new Map();
    for (const [i, clip] of clips.entries()) {
      set(((i + 0.5) / clips.length) * 100);
      const present = await measure(withoutLut(clip));
      if (present) looks.set(clip.id, { ...buildLut(transfer(present, wanted)), name });
    }
    return looks;
  });

/** Answers how many clips have got their new colours. */
function write(looks: Looks, pieces: Map<Clip, string>): number {
  const seen = [...pieces].filter(([clip, id]) => looks.has(id) && hasPicture(clip));
  const found = seen.filter(([{ id }]) => !S.findClip(id)?.track.locked);
  if (found.length === 0) throw new Error(I18N.t(seen.length > 0 ? 'tl.trackLocked' : 'colormatch.noMedia'));
  S.edit(() => {
    for (const [{ grade }, id] of found)
      Object.assign(grade, { lutId: ColorGrade.addLut(looks.get(id)!), lutMix: 1 });
  });
  ColorGrade.pruneLuts();
  return new Set(found.map(([, id]) => id)).size;
}

/** `clip` is the one in whose panel the user is. */
async function apply(clip: Clip, refId: string): Promise<void> {
  if (ColorMatch._busy) return;
  const reference = S.findClip(refId)?.clip;
  if (!reference) return U.toast(I18N.t('colormatch.pickRef'), true);
  const targets = targetsFor(clip, refId);
  const open = targets.filter(({ track }) => !track.locked);
  if (open.length === 0) return U.toast(I18N.t('tl.trackLocked'), true);

  ColorMatch._busy = true;
  try {
    const clips = open.map((target) => target.clip);
    const pieces = watchCuts(clips);
    // Those that are cut meanwhile are measured whole, and look the same on both sides of the cut.
    const whole = clips.map((target) => ({ ...target }));
    const looks = await Media.beforeEdit(match(whole, reference));
    if (!looks || pieces().size === 0) return;
    const n = write(looks, pieces());
    U.toast(n > 1 ? I18N.t('colormatch.doneN', { n }) : I18N.t('colormatch.done'));
  } catch (error) {
    console.warn('colour match:', error);
    U.toast(I18N.t('colormatch.failed', { msg: reason(error) }), true);
  } finally {
    ColorMatch._busy = false;
    redraw('panel', 'frame');
  }
}

export const ColorMatch = {
  /** A match is running; a second one is not begun. */
  _busy: false,
  candidates,
  apply,
};
