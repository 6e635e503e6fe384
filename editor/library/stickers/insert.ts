// Puts stickers on the timeline: at the playhead, or where they were dropped.
import { Recent } from '../../base/settings/recent';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { noAnimation } from '../../model/clips/clips';
import { S } from '../../model/s';
import type { Clip } from '../../model/types';
import { openTab } from '../../panels/open-tab';
import type { Spot } from '../../sound/sfx/sfx';
import { Frames } from '../../text/frames/frames';
import type { Badge } from '../../text/presets/badges';
import { makeTextData } from '../../text/record';
import { Shapes } from '../../text/shapes/shapes';
import type { TextPreset } from '../../text/types';
import { textTrackFor } from '../../timeline/placing/free-text-track';
import { addClip } from '../../timeline/placing/track-clips';
import { here } from '../sounds/sfx-insert';

const SECONDS = 4;

/** One undo step, with the track that it may need. */
function insert(element: Partial<Clip>, { time, trackId }: Spot, trackName?: string): Clip {
  const clip = { ...S.makeClip(null, time, SECONDS), ...element };
  S.beginChange();
  addClip(textTrackFor(clip, trackId, trackName), clip);
  S.commitAfter();
  S.select([clip.id]);
  return clip;
}

export function addShape(kind: string, spot = here()): void {
  insert({ type: 'shape', shape: Shapes.defaults(kind) }, spot);
  openTab('shape');
  Recent.push('sticker', `s:${kind}`);
  U.toast(`🔷 ${I18N.t('shapes.added')}`);
}

export function addFrame(style: string, spot = here()): void {
  const shape = Frames.defaults(style);
  const { transform } = S.makeClip(null, 0, SECONDS);
  insert({ type: 'shape', shape, transform: { ...transform, scale: Frames.startScale(style) } }, spot);
  openTab('shape');
  Recent.push('sticker', `f:${style}`);
  U.toast(`🖼️ ${I18N.t('frames.added')}`);
}

export function addCensor(shape: string, spot = here()): void {
  const censor = { shape, pixels: 14, bw: false, blur: 50 };
  insert({ type: 'censor', censor }, spot, I18N.t('stickers.censorTrackName'));
  U.toast(`🕶️ ${I18N.t('stickers.censorAdded')}`);
}

// not built yet: the way in which titles are inserted
function addText(preset: Partial<TextPreset>, spot: Spot): void {
  const { animIn, animOut } = preset;
  const text = makeTextData(preset);
  insert(
    {
      type: 'text',
      text,
      animIn: { ...noAnimation(), ...animIn },
      animOut: { ...noAnimation(), ...animOut },
    },
    spot,
  );
}

export function addEmoji(emoji: string, spot = here()): void {
  addText({ text: emoji, size: 200, font: 'Segoe UI Emoji' }, spot);
  Recent.push('sticker', `e:${emoji}`);
  U.toast(`${I18N.t('stickers.emojiAdded')} ${emoji} — ${I18N.t('stickers.emojiAddedHint')}`);
}

/** Of its red, green and blue together. */
const DARK = 200;

function isDark(colour: string): boolean {
  const [r, g, b] = U.parseColor(colour) ?? [0, 0, 0];
  return r + g + b < DARK;
}

/** The words stay as they are when the language changes: without the id and the key it is a text like any other. */
export function badgePreset({ textKey, style, ...look }: Badge): Partial<TextPreset> {
  return {
    bold: true,
    y: 0.32,
    // A shadow only smears dark letters.
    shadow: !isDark(look.color),
    // No letter stands on the slope.
    bgPad: style?.bgShape === 'slant' ? 0.5 : null,
    ...look,
    ...style,
    id: undefined,
    text: I18N.t(textKey),
  };
}

export function addBadge(badge: Badge, spot = here()): void {
  addText(badgePreset(badge), spot);
  Recent.push('sticker', `b:${badge.id}`);
  U.toast(`${I18N.t('stickers.badgeAdded')} ${I18N.t(badge.textKey)}`);
}
