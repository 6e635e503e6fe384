// Removes the background behind people, without a green screen.
import { cutsOutPeople } from '../../preview/clip/opaque';
import { stages } from '../../preview/kinds';
import { _load } from './ask-model';
import { getMasked, getMaskedSync, wytnijObraz } from './cut-out';
import { state } from './state';

function init(): void {
  stages.people = {
    actsOn: cutsOutPeople,
    change(source, { clip, sw, sh, enough, time }) {
      const part = state.uncut ? 1 : enough;
      return getMasked(clip, source, sw * part, sh * part, time);
    },
    prepare: getMaskedSync,
  };
}

export const BgRemove = Object.assign(state, { init, wytnijObraz, _load });
