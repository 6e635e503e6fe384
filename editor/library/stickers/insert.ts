// Puts stickers on the timeline: at the playhead, or where they were dropped.
import { Recent } from '../../base/settings/recent';
import { U } from '../../base/u';
import { isDark } from '../../base/values/colours';
import { openTab } from '../../base/window/open-tab';
import { I18N } from '../../i18n/i18n';
import { S } from '../../model/s';
import { Frames } from '../../text/frames/frames';
import type { Badge } from '../../text/presets/badges';
import { Shapes } from '../../text/shapes/shapes';
import type { TextPreset } from '../../text/types';
import { insertClips } from '../new-clips';
import { here } from '../sounds/sfx-insert';
import { insertText, typeNew } from '../texts/insert';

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

/** By the shape of the ground, in letter sizes: no letter stands on its slope or in its round ends. */
const MARGINS = new Map<string | undefined, number>([
  ['slant', 0.5],
  ['pill', 0.42],
]);

/** The words stay as they are when the language changes: without the id and the key it is a text like any other. */
export function badgePreset({ textKey, style, ...look }: Badge): Partial<TextPreset> {
  return {
    bold: true,
    y: 0.32,
    // A shadow only smears dark letters.
    shadow: !isDark(look.color),
    bgPad: MARGINS.get(style?.bgShape) ?? null,
    ...look,
    ...style,
    id: undefined,
    text: I18N.t(textKey),
  };
}

export function addBadge(badge: Badge, spot = here()): void {
  typeNew([insertText(badgePreset(badge), spot)]);
  Recent.push('sticker', `b:${badge.id}`);
  U.toast(`${I18N.t('stickers.badgeAdded')} ${I18N.t(badge.textKey)}`);
}
