// What the user changes on a widget by hand becomes a look of the user's own.
import type { Clip } from '../../model/types';
import { type OwnLooks, watchHand } from '../../text/styles/series';
import { available, isWidget } from '../core/kinds';
import type { CustomLook, WidgetClip } from '../core/types';
import { lookSig, sigOfNew } from './signature';
import { customLooks, newLook, saveLooks, series } from './store';

const hasLook = (clip: Clip): clip is WidgetClip => isWidget(clip) && available(clip.text.widget.kind);

const ownLooks: OwnLooks<CustomLook> = {
  series,
  lookOf: (clip) => (hasLook(clip) ? lookSig(clip.text) : null),
  list: customLooks,
  save: saveLooks,
  isKnown(clip, look, others) {
    const { kind } = (clip as WidgetClip).text.widget;
    const known = [undefined, ...others.filter((other) => other.kind === kind)];
    return known.some((other) => sigOfNew(kind, other) === look);
  },
  make: (clip, running) => newLook((clip as WidgetClip).text, running?.id),
};

export const rememberLooks = (): void => watchHand(ownLooks);

/** What has changed its look until now wasn't the user's hand. */
export function settleLook(clip: WidgetClip): void {
  series._wzorce.set(clip.id, lookSig(clip.text));
}
