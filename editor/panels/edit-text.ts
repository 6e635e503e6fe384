// Takes the user from a title on the timeline straight into its words.
import { openTab } from '../base/window/open-tab';
import { S } from '../model/s';
import type { Clip } from '../model/types';
import { unfold } from './kit/section';

export function editText(clip: Clip): void {
  if (clip.type !== 'text') return;
  if (!S.selection.includes(clip.id)) S.select([clip.id]);
  openTab('text');
  // Once the panel is built.
  setTimeout(() => {
    const field = document.querySelector<HTMLTextAreaElement>('#propTextArea');
    if (!field) return;
    unfold(field);
    field.focus();
    field.select();
  });
}
