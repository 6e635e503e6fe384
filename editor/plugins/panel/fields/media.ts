// Editors of what a widget shows from elsewhere: pictures, films, and other widgets.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { clamp } from '../../../base/values/numbers';
import { fmtTime } from '../../../base/values/time-texts';
import { textEl } from '../../../base/window/elements';
import { I18N } from '../../../i18n/i18n';
import { endOf } from '../../../model/clips/clip-span';
import { S } from '../../../model/s';
import type { Clip } from '../../../model/types';
import { inEach } from '../../../panels/kit/run-set';
import { _select, type Option } from '../../../panels/kit/simple';
import { _slider } from '../../../panels/kit/slider';
import { Preview } from '../../../preview/preview';
import { _kandydaciLinku } from '../../clip/links';
import { name } from '../../clip/resolve';
import { PWCut } from '../../cutout/pw-cut';
import type { Film } from '../../engine/layer-copy';
import { params } from '../../engine/values';
import { _opcjeObrazow, NONE, pictureKey, pictureOf } from '../options';
import { access, type Editor, write } from '../subject';
import { emptyLine } from './moments';

/**
 * Fills a section with pickers for a picture, a film or another widget. Each picker has an empty
 * first option for none, and the chosen key is translated into what the parameter stores. The
 * picture and film editors redraw the panel after a choice, since what stands around the list was
 * built for the previous value. The link editor instead goes through the clips given by inEach,
 * and may place each beside its leader as well as storing the link.
 */
export const image: Editor<'image'> = (section, subject, p, label) => {
  const [get, set] = access<unknown>(subject, p);
  const options = _opcjeObrazow(subject);
  if (p.cutout) PWCut.przyciskZestawu(section, subject, p);
  if (options.length > 0)
    _select(
      section,
      label,
      [NONE, ...options],
      () => pictureKey(get()),
      (key) => {
        set(pictureOf(key));
        redraw('panel');
      },
    );
  else section.append(textEl('p', 'hint', `${label}: ${I18N.t('pwidget.noImages')}`));
  if (p.cutout) PWCut.przyciski(section, subject, p);
};

/**
 * The empty value is falsy, which is how the setters of media and link recognise it and store
 * null.
 */
const none = (text: string): Option => ['', `— ${text} —`];

/** Seconds of a film that must be left to be shown. */
const LEAST = 0.1;

export const media: Editor<'media'> = (section, subject, p, label) => {
  const { t } = I18N;
  const [get, set] = access<Film | null>(subject, p);
  const fits = p.accept === 'any' ? ['video', 'image'] : [p.accept];
  // Files that are missing are not offered, nor are those of a kind that the parameter doesn't
  // accept.
  const offered = S.media.filter(({ type, missing }) => !missing && fits.includes(type));
  _select(
    section,
    label,
    [none(t('pwidget.mediaNone')), ...offered.map(({ id, name: title }): Option => [id, title])],
    () => get()?.mediaId,
    (id) => {
      // Another film keeps the start that was set, or begins at 0. Choosing none stores null, and
      // the start goes with it.
      set(id ? { mediaId: id, in: get()?.in ?? 0 } : null);
      redraw('panel');
    },
  );
  const film = S.mediaById(get()?.mediaId ?? null);
  // Only a film has a start to choose. One of 10 seconds can begin at 9.9 at the latest; for one
  // of 0.15 the upper end is held at LEAST, so the slider keeps some range.
  if (film?.type === 'video' && film.duration > LEAST)
    _slider(
      section,
      t('pwidget.mediaIn'),
      0,
      Math.max(LEAST, film.duration - LEAST),
      0.05,
      () => get()?.in ?? 0,
      (start) => set({ ...get()!, in: start }),
      fmtTime,
    );
  if (offered.length === 0) section.append(emptyLine('pwidget.mediaEmptyHint'));
};

/** Puts the clip where the other one is when it begins, and lets it follow that from then on. */
function standBeside(clip: Clip, leader: Clip): void {
  // The leader has a place only during its own span, so a clip that starts outside it takes the
  // nearest end: with a leader from 5 to 10, a clip starting at 12 gets the position at 10.
  const { x, y } = Preview.transformAt(leader, clamp(clip.start, leader.start, endOf(leader)));
  const { scale } = leader.transform;
  // A scale of 0 or none becomes 1, so the clip isn't shrunk to nothing.
  Object.assign(clip.transform, { x: Math.round(x), y: Math.round(y), scale: scale || 1 });
  clip.follow = leader.id;
}

export const link: Editor<'link'> = (section, subject, p, label) => {
  const { t } = I18N;
  const { clip } = subject;
  const [get] = access<string | null>(subject, p);
  const candidates = _kandydaciLinku(clip, subject, p);
  const options = candidates.map(({ clip: other, track, resolved }): Option => {
    const { model = '' } = params(resolved.def, other.pw);
    // Empty parts are dropped before joining, so a widget without a model leaves no double
    // separator.
    return [other.id, [name(other), model, track.name, fmtTime(other.start)].filter(Boolean).join(' · ')];
  });
  _select(section, label, [none(t('pwidget.linkNone')), ...options], get, (id) => {
    // Read before the loop, since the writes in it replace the old link that each.follow is
    // compared with.
    const before = get();
    const leader = id ? S.findClip(id)?.clip : undefined;
    inEach((each) => {
      // Among several clips, the chosen one may be there itself, and it must not link to itself.
      if (each.id === id) return;
      write(each, p.key, id || null);
      if (leader) standBeside(each, leader);
      else if (!id && each.follow === before) each.follow = null;
    });
    if (leader) U.toast(t('pwidget.linkSet'));
  });
  if (candidates.length === 0) section.append(emptyLine('pwidget.linkEmpty'));
};
