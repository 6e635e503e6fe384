// The panel of stickers: emoji, censor elements, shapes, frames and ready-made badges.
import { el, textEl } from '../../base/window/elements';
import { Recent } from '../../base/settings/recent';
import { U } from '../../base/u';
import { I18N } from '../../i18n/i18n';
import { Frames } from '../../text/frames/frames';
import { badges } from '../../text/presets/badges';
import { Shapes } from '../../text/shapes/shapes';
import { fillGrid, heading, recentHeading } from '../looks/look-tiles';
import { tileButton } from '../media/tiles';
import { categories } from './emoji';
import { addMyEmoji, isMyEmoji, myEmoji, removeMyEmoji as forget } from './my-emoji';
import { _badgeTile, _emojiTile, censorTile, frameTile, shapeTile, type CensorRow } from './tiles';

const censors: readonly CensorRow[] = [
  { shape: 'pixel-rect', nameKey: 'censor.pixelRect', descKey: 'censorDesc.pixelRect' },
  { shape: 'pixel-circle', nameKey: 'censor.pixelCircle', descKey: 'censorDesc.pixelCircle' },
  { shape: 'black-rect', nameKey: 'censor.blackRect', descKey: 'censorDesc.blackRect' },
  { shape: 'black-circle', nameKey: 'censor.blackCircle', descKey: 'censorDesc.blackCircle' },
  { shape: 'blur-rect', nameKey: 'censor.blurRect', descKey: 'censorDesc.blurRect' },
  { shape: 'blur-circle', nameKey: 'censor.blurCircle', descKey: 'censorDesc.blurCircle' },
];

function removeMyEmoji(emoji: string, isAtTop = false): void {
  forget(emoji);
  U.toast(`${I18N.t('stickers.myRemoved')} ${emoji}`);
  render(isAtTop);
}

function toggleMyEmoji(emoji: string): void {
  if (isMyEmoji(emoji)) return removeMyEmoji(emoji);
  addMyEmoji(emoji);
  U.toast(`${I18N.t('stickers.myAdded')} ${emoji}`);
  render();
}

const emojiTile = (emoji: string, isRecent = false): HTMLElement =>
  _emojiTile(emoji, () => toggleMyEmoji(emoji), isRecent);

const group = (className: string, tiles: HTMLElement[]): HTMLElement => {
  const box = el('div', `tiles stickers ${className}`);
  box.append(...tiles);
  return box;
};

function addRow(): HTMLElement {
  const input = el('input');
  Object.assign(input, {
    type: 'text',
    maxLength: 40,
    placeholder: I18N.t('stickers.myPlaceholder'),
    title: I18N.t('stickers.myInputTitle'),
  });
  input.dataset.look = 'my-emoji';
  const add = (): void => {
    const n = addMyEmoji(input.value);
    input.value = '';
    U.toast(n > 0 ? I18N.t('stickers.myAddedCount', { n }) : I18N.t('stickers.myNothingAdded'));
    if (n > 0) render(true);
  };
  input.addEventListener('keydown', (press) => {
    if (press.key !== 'Enter') return;
    press.preventDefault();
    add();
  });
  const button = textEl('button', 'btn', `➕ ${I18N.t('stickers.myAddBtn')}`);
  button.addEventListener('click', add);
  const row = el('div', 'sticker-add');
  row.append(input, button);
  return row;
}

function myTile(emoji: string): HTMLElement {
  const remove = (): void => removeMyEmoji(emoji, true);
  const tile = _emojiTile(emoji, remove);
  tile.append(tileButton('remove', 'x', I18N.t('stickers.myRemoveTitle'), remove));
  return tile;
}

function mySection(): HTMLElement[] {
  const tiles = myEmoji().map(myTile);
  return [
    heading(`⭐ ${I18N.t('stickers.myTitle')}`, `— ${I18N.t('stickers.myHint')}`),
    addRow(),
    tiles.length > 0 ? group('emojis', tiles) : textEl('p', 'hint', I18N.t('stickers.myEmpty')),
  ];
}

/** An item that was used last: the letter of its kind, a colon and its id. Null when there is no such thing any more. */
function recentTile(item: string): HTMLElement | null {
  const id = item.slice(2);
  switch (item[0]) {
    case 'e':
      return emojiTile(id, true);
    case 's': {
      const shape = Shapes.byId(id);
      return shape ? shapeTile(shape, true) : null;
    }
    case 'f': {
      const style = Frames.byId(id);
      return style ? frameTile(style, true) : null;
    }
    default: {
      const badge = badges.find((one) => one.id === id);
      return badge ? _badgeTile(badge, true) : null;
    }
  }
}

function recentSection(): HTMLElement[] {
  const tiles = Recent.get('sticker').flatMap((item) => recentTile(item) ?? []);
  return tiles.length > 0 ? [recentHeading(), group('last-used', tiles)] : [];
}

let kept: { lang: string; tiles: HTMLElement[] } | undefined;

/** What never changes is drawn once: the panel is built anew with every star. */
function readyTiles(): HTMLElement[] {
  if (kept?.lang === I18N.lang) return kept.tiles;
  const tiles = [
    heading(`🕶️ ${I18N.t('stickers.censor')}`, `— ${I18N.t('stickers.censorHint')}`),
    group('censors', censors.map(censorTile)),
    heading(`🔷 ${I18N.t('stickers.shapes')}`, `— ${I18N.t('stickers.shapesHint')}`),
    group(
      'emojis',
      Shapes.LIST.map((shape) => shapeTile(shape)),
    ),
    heading(`🖼️ ${I18N.t('stickers.frames')}`, `— ${I18N.t('stickers.framesHint')}`),
    group(
      'frames',
      Frames.LIST.map((style) => frameTile(style)),
    ),
    heading(`🏷️ ${I18N.t('stickers.readyBadges')}`, I18N.t('stickers.readyBadgesHint')),
    group(
      'badges',
      badges.map((badge) => _badgeTile(badge)),
    ),
  ];
  kept = { lang: I18N.lang, tiles };
  return tiles;
}

const emojiTiles = (): HTMLElement[] =>
  categories.flatMap(({ ico, nameKey, emoji }) => [
    heading(`${ico} ${I18N.t(nameKey)}`),
    group(
      'emojis',
      emoji.map((one) => emojiTile(one)),
    ),
  ]);

/** `isAtTop` when it was changed by something above the stickers used last. */
function render(isAtTop = false): void {
  const tip = textEl('p', 'hint', I18N.t('stickers.tipHtml'));
  const children = [...mySection(), ...recentSection(), ...readyTiles(), ...emojiTiles(), tip];
  fillGrid('stickerGrid', children, isAtTop);
}

export const Stickers = { render };
