import { expect, test, vi } from 'vitest';
import { film, selectClips } from '../../../tests/films/film';
import { widgetClip } from '../../../tests/plugins/clip';
import { zx } from '../../base/bridge';
import { Keys } from '../../base/keys/keys';
import { U } from '../../base/u';
import { snapshot } from '../../model/history';
import { S } from '../../model/s';
import { PWidget } from '../../plugins/pwidget';
import { SECTIONS } from '../../timeline/menus/clip-menu';
import timeline from '../../timeline/timeline.html?raw';
import { Timeline } from '../../timeline/timeline';
import { initKeys } from './commands';

vi.spyOn(U, 'ask').mockResolvedValue(true);
vi.spyOn(U.progress, 'start').mockReturnValue();
vi.spyOn(zx, 'audioLevels').mockResolvedValue({ meanVolume: -30, maxVolume: -10 });
vi.spyOn(zx, 'audioPeaks').mockResolvedValue(null);
vi.spyOn(zx, 'fileExists').mockResolvedValue(true);
vi.spyOn(zx, 'scenes').mockResolvedValue([1]);

document.body.innerHTML = timeline;
Timeline.init();
PWidget.init();
initKeys();

const COMMANDS = Keys.GROUPS.filter(({ cap }) => cap === 'modalShortcuts.grpEdit')
  .flatMap(({ items }) => items.flatMap(({ id }) => Keys.commandById(id) ?? []))
  .map(({ id, run }) => [id, run] as const);

/** The rows that run no command, as if the first selected clip was clicked. */
const ROWS = SECTIONS.flatMap(({ rows }) => rows).flatMap(({ label, when, run }) => {
  const click = (): void => {
    const [entry] = S.selectedClips();
    if (!entry) return;
    const clicked = { ...entry, media: S.mediaById(entry.clip.mediaId), several: S.selection.length > 1 };
    if (when?.(clicked) ?? true) run?.(clicked);
  };
  return run ? [[label, click] as const] : [];
});

/** These change nothing, or only once a name is typed or the sounds are compared. */
const IDLE = ['copy', 'undo', 'redo', 'selectAll', 'syncAudio', 'ctx.rename'];

/** With one of these all others find something to change. */
const SELECTIONS = ['', 'A', 'B', 'C', 'E', 'F', 'G', 'ABCDE'];

function openFilm(selection: string): void {
  const clips = film('text', 'text 0-4', 'image 0-4', 'video 0-4 4-8', 'audio 1-9', 'video 0-4');
  const { C, D, F } = clips;
  clips.G = widgetClip({});
  F.children = [S.makeClip(S.mediaById('video')!, 0, 4)];
  // Two pieces of one film.
  D.in = 4;
  C.groupId = 'group';
  C.kf = { x: [{ t: 2, v: 1 }] };
  S.playhead = 2;
  selectClips(C);
  Timeline.copySelected();
  selectClips(...[...selection].map((letter) => clips[letter]));
}

const now = (): string => snapshot().join();

test.each([...COMMANDS, ...ROWS])('what "%s" changes is one undo step', async (name, run) => {
  let isIdle = true;
  for (const selection of SELECTIONS) {
    openFilm(selection);
    const before = now();
    run();
    // The host answers at once.
    await new Promise((done) => setTimeout(done));
    const isChanged = now() !== before;
    expect(S._undo).toHaveLength(isChanged ? 1 : 0);
    S.undo();
    expect(now()).toBe(before);
    isIdle &&= !isChanged;
  }
  expect(isIdle, 'It finds nothing to change').toBe(IDLE.includes(name));
});
