// Puts stickers on the timeline: at the playhead, or where they were dropped.
import { Recent } from '../../base/settings/recent';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { openTab } from '../../panels/open-tab';
import { Frames } from '../../text/frames/frames';
import type { Badge } from '../../text/presets/badges';
import { Shapes } from '../../text/shapes/shapes';
import { insertClips } from '../new-clips';
import { here } from '../sounds/sfx-insert';
import { insertText } from '../texts/insert';

export function addShape(kind: string, spot = here()): void {
  insertClips([{ type: 'shape', shape: Shapes.defaults(kind) }], spot);
  openTab('shape');
  Recent.push('sticker', `s:${kind}`);
  U.toast(`🔷 ${I18N.t('shapes.added')}`);
}

export function addFrame(style: string, spot = here()): void {
  const shape = Frames.defaults(style);
  const { transform } = S.makeClip(null, 0, 0);
  insertClips([{ type: 'shape', shape, transform: { ...transform, scale: Frames.startScale(style) } }], spot);
  openTab('shape');
  Recent.push('sticker', `f:${style}`);
  U.toast(`🖼️ ${I18N.t('frames.added')}`);
}

export function addCensor(shape: string, spot = here()): void {
  const censor = { shape, pixels: 14, bw: false, blur: 50 };
  insertClips([{ type: 'censor', censor }], spot, I18N.t('stickers.censorTrackName'));
  U.toast(`🕶️ ${I18N.t('stickers.censorAdded')}`);
}

export function addEmoji(emoji: string, spot = here()): void {
  insertText({ text: emoji, size: 200, font: 'Segoe UI Emoji' }, spot);
  Recent.push('sticker', `e:${emoji}`);
  U.toast(`${I18N.t('stickers.emojiAdded')} ${emoji} — ${I18N.t('stickers.emojiAddedHint')}`);
}

export function addBadge(badge: Badge, spot = here()): void {
  const { id, textKey, descKey: _, style, ...look } = badge;
  insertText({ bold: true, y: 0.32, ...look, ...style, text: I18N.t(textKey) }, spot);
  Recent.push('sticker', `b:${id}`);
  U.toast(`${I18N.t('stickers.badgeAdded')} ${I18N.t(textKey)}`);
}
