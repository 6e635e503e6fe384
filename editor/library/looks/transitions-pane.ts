// The panel of transitions; a click puts one after the selected clips.
import { Recent } from '../../base/settings/recent';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { noTransition } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { DescribedRow } from '../../preview/catalogue';
import { Transitions } from '../../preview/transitions/transitions';
import { dragOntoCut } from '../../timeline/gestures/drop';
import { changeClips, fillGrid, heading, lookTile, recentHeading } from './look-tiles';
import { MiniPreview } from './mini-preview';

/** Colours that the user chose for another transition don't stay. */
function apply(row: DescribedRow): void {
  const clips = S.selectedClips()
    .filter(({ track }) => track.type !== 'audio')
    .map(({ clip }) => clip);
  if (clips.length === 0) {
    U.toast(I18N.t('transitions.selectClipFirst'));
    return;
  }
  changeClips(
    clips,
    ({ transition }) => transition?.type === row.id && !transition.colors,
    (clip) => {
      const { duration } = clip.transition ?? noTransition();
      clip.transition = { type: row.id, duration };
    },
  );
  const isNone = row.id === 'none';
  if (!isNone) Recent.push('trans', row.id);
  U.toast(
    I18N.t(isNone ? 'transitions.removed' : 'transitions.added') +
      (isNone ? '' : ` ${Transitions.name(row)}`),
  );
  renderPresetList();
}

function _tile(row: DescribedRow, fav = false): HTMLElement {
  const onClick = () => apply(row);
  const draw = MiniPreview.transitionDraw(row.id);
  const tile = lookTile(row, onClick, fav, `t:${row.id}`, draw, row.id !== 'none');
  dragOntoCut(tile, onClick);
  return tile;
}

function renderPresetList(): void {
  const recent = Recent.get('trans');
  const tiles = recent.flatMap((id) => {
    const row = Transitions.byId(id);
    return row ? [_tile(row, true)] : [];
  });
  fillGrid('transitionPresets', [
    ...(recent.length > 0 ? [recentHeading(), ...tiles, heading(I18N.t('transitions.allTransitions'))] : []),
    ...Transitions.list.map((row) => _tile(row)),
  ]);
}

export const TransitionsPane = { renderPresetList };
