// The tiles of the sound panel.
import { onClick } from '../../base/window/pointer';
import { zx } from '../../base/bridge';
import { el, nameAfter, textEl } from '../../base/window/elements';
import { I18N } from '../../i18n/i18n';
import type { SfxDef, Spot } from '../../sound/sfx/sfx';
import { dragOntoTrack } from '../../timeline/gestures/drop';
import { showPlaying } from '../media/audition';
import type { MySfxEntry } from './my-sfx';
import { addMyToTimeline, addToTimeline } from './sfx-insert';
import { myMark, playingMark, preview, previewMy } from './sfx-preview';
import { tileButton } from '../media/tiles';

interface Sound {
  ico: string;
  name: string;
  length: string;
  about: string;
  /** See `_markPlaying`. */
  mark: string;
  listen: () => void;
  /** Without a spot at the playhead. */
  insert: (spot?: Spot) => Promise<void>;
}

const lengthText = (seconds: number): string => `${I18N.figures(seconds.toFixed(1))} s`;

function soundTile({ ico, name, length, about, mark, listen, insert }: Sound): HTMLElement {
  const tile = el('div', 'tile sound-tile');
  tile.title = `${about} — ${I18N.t('sfx.tileHint')}`;
  const play = tileButton('play', 'play', I18N.t('sfx.previewTitle'), listen);
  play.dataset.sound = mark;
  showPlaying(play, mark === playingMark());
  // Reaches over the whole tile, so that the keyboard can do what a click does.
  const main = el('button', 'tile-use');
  main.append(textEl('span', 'tile-name', name), textEl('span', 'dim num', length));
  nameAfter(name, [play]);
  tile.append(play, main, textEl('span', 'tile-ico', ico));
  onClick(tile, () => void insert());
  dragOntoTrack(tile, (spot) => void insert(spot));
  return tile;
}

export const effectTile = ({ id, ico, nameKey, descKey, dur, loop }: SfxDef): HTMLElement =>
  soundTile({
    ico,
    name: I18N.t(nameKey),
    length: `${loop ? '🔁 ' : ''}${lengthText(dur)}`,
    about: I18N.t(descKey),
    mark: id,
    listen: () => void preview(id),
    insert: (spot) => addToTimeline(id, spot),
  });

async function checkFile(tile: HTMLElement, path: string): Promise<void> {
  if (await zx.fileExists(path)) return;
  tile.classList.add('missing');
  tile.title = `${I18N.t('sfx.myMissing')} ${path}`;
  tile.querySelector('.tile-ico')!.textContent = '⚠';
}

/** The tile of a file that the user keeps in the panel. */
export function myTile({ path, name, dur }: MySfxEntry, remove: () => void): HTMLElement {
  const tile = soundTile({
    ico: '🎵',
    name,
    length: dur > 0 ? lengthText(dur) : '—',
    about: path,
    mark: myMark(path),
    listen: () => previewMy(path),
    async insert(spot) {
      await addMyToTimeline(path, spot);
      await checkFile(tile, path);
    },
  });
  tile.append(tileButton('remove', 'x', I18N.t('sfx.myRemoveTitle'), remove));
  void checkFile(tile, path);
  return tile;
}
