// A press on empty timeline: a click moves the playhead, a drag selects clips with a band.
import { U } from '../../base/u';
import { el } from '../../base/window/elements';
import { clamp } from '../../base/values/numbers';
import { I18N } from '../../i18n/i18n';
import { endOf } from '../../model/clips/clip-span';
import { S } from '../../model/s';
import { _edgeScrollStep, _startEdgeScroll, rowScrollStep } from './edge-scroll';
import { followPointer, hasLeft, holdKeys } from '../../base/window/pointer';
import { markSelected } from '../view/rows';
import { xToTimeRaw } from '../view/scale';
import { seekToMouse } from './scrub';
import { state } from '../state';

interface Band {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

/** Where the mouse is in the content, and never outside: the band would make the timeline larger. */
function placeInContent({ clientX, clientY }: MouseEvent): [x: number, y: number] {
  const { left, top, width, height } = state.els.content.getBoundingClientRect();
  return [clamp(clientX - left, 0, width), clamp(clientY - top, 0, height)];
}

function bandBetween([x1, y1]: [number, number], [x2, y2]: [number, number]): Band {
  const [left, top] = [Math.min(x1, x2), Math.min(y1, y2)];
  return { left, top, right: Math.max(x1, x2, left + 1), bottom: Math.max(y1, y2, top + 1) };
}

/** Ids of the clips that the band meets; locked tracks give none. */
function clipsIn({ left, right, top, bottom }: Band): string[] {
  const [from, to] = [xToTimeRaw(left), xToTimeRaw(right)];
  return S.project.tracks.flatMap((track, i) => {
    const { offsetTop, offsetHeight } = state.els.tracks.children[i] as HTMLElement;
    if (track.locked || offsetTop > bottom || offsetTop + offsetHeight < top) return [];
    return track.clips.filter((clip) => clip.start < to && endOf(clip) > from).map((clip) => clip.id);
  });
}

function onPress(press: PointerEvent): void {
  const { content, ruler, scroll } = state.els;
  const pressed = press.target as Element;
  // Redrawn by what was typed until this press, the ruler no longer has the label that was pressed.
  if (press.composedPath().includes(ruler) || pressed.closest('.clip')) return;

  const base = press.ctrlKey || press.shiftKey ? [...S.selection] : [];
  const corner = placeInContent(press);
  let latest = press;
  let box: HTMLElement | undefined;
  let selected: string[] = [];
  let stopScrolling = (): void => {};
  let freeKeys = (): void => {};

  const clear = (): void => {
    stopScrolling();
    freeKeys();
    scroll.removeEventListener('scroll', draw);
    box?.remove();
  };

  const draw = (): void => {
    if (!box) {
      if (!hasLeft(press, latest)) return;
      box = el('div', 'tl-band');
      content.append(box);
      stopScrolling = _startEdgeScroll(() => latest, draw, press, [_edgeScrollStep, rowScrollStep]);
      // What comes into view is marked as the model says, which doesn't know of the band yet.
      scroll.addEventListener('scroll', draw);
      freeKeys = holdKeys(() => {
        letGo();
        clear();
        markSelected(S.selection);
      });
    }
    const band = bandBetween(corner, placeInContent(latest));
    box.style.inset = `${band.top}px auto auto ${band.left}px`;
    box.style.width = `${band.right - band.left}px`;
    box.style.height = `${band.bottom - band.top}px`;
    selected = [...new Set([...base, ...clipsIn(band)])];
    markSelected(selected);
  };

  const letGo = followPointer(
    (event) => {
      latest = event;
      draw();
    },
    (release) => {
      if (!box) {
        S.select([]);
        seekToMouse(release);
        return;
      }
      clear();
      S.select(selected);
      const n = selected.length;
      if (n > 0) U.toast(`${I18N.t('tl.selectedCount', { n })} ${I18N.t(`tl.clipWord${I18N.countForm(n)}`)}`);
    },
  );
}

export const wireBand = (): void => state.els.content.addEventListener('pointerdown', onPress);
