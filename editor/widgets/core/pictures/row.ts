// A row of the panel in which a picture of the library is chosen.
import { redraw } from '../../../base/redraw';
import { U } from '../../../base/u';
import { nameAfter } from '../../../base/window/elements';
import { I18N, type TextKey } from '../../../i18n/i18n';
import { S } from '../../../model/s';
import type { Clip, MediaItem } from '../../../model/types';
import { step } from '../../../panels/kit/gesture';
import { onRefresh } from '../../../panels/kit/refresh';
import { _runSet } from '../../../panels/kit/run-set';
import { _select, type Option, signButton } from '../../../panels/kit/simple';
import { isShownClipThere, shownClip } from '../../../panels/kit/subject';
import { placeChosen } from '../../../timeline/placing/chosen-file';
import { sharedFields } from '../panel/shared-fields';

/** `get` and `set` know it by its id; it may also be brought in from the disk. */
export function pictureRow(
  parent: HTMLElement,
  label: string,
  get: () => string | null,
  set: (id: string | null) => void,
): HTMLSelectElement {
  const { t } = I18N;
  const choose = (id: string | null): void => step(() => _runSet(set, id));

  function fromDisk(): void {
    const clip = shownClip();
    const take = ({ id, type }: MediaItem): void => {
      if (type !== 'image') return U.toast(t('w3d.mustBeImage'), true);
      // Importing may take a while. The picture is in the library in any case.
      if (shownClip() === clip && isShownClipThere()) choose(id);
      redraw('panel');
    };
    void placeChosen(take);
  }

  const chosen = get();
  const pictures = S.media.filter(({ id, type, missing }) => type === 'image' && (!missing || id === chosen));
  const options = pictures.map(({ id, name, missing }): Option => [
    id,
    missing ? t('w3d.imageGone', { name }) : name,
  ]);
  const list = _select(parent, label, [['', `— ${t('w3d.noImage')} —`], ...options], get, (id) =>
    set(id || null),
  );
  const clear = signButton('✕', t('w3d.clearImage'), () => choose(null));
  const show = (): void => void (clear.hidden = !get());
  show();
  onRefresh(clear, show);
  list.after(signButton('📂', t('w3d.fromDisk'), fromDisk), clear);
  nameAfter(label, list.parentElement!.querySelectorAll('button'));
  return list;
}

const fields = sharedFields<Record<string, string | null>>();

/** For the settings of a widget that hold ids; `labels` by their names. */
export function pictureRows(section: HTMLElement, clip: Clip, labels: Record<string, TextKey>): void {
  for (const [field, label] of Object.entries(labels))
    pictureRow(section, I18N.t(label), () => fields.valueOf(clip, field), fields.write(clip, field));
}
