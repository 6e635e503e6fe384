// The emoji that the sticker panel offers, by category.
import type { TextKey } from '../../i18n/i18n';

interface Category {
  nameKey: TextKey;
  ico: string;
  emoji: readonly string[];
}

const list = (emoji: string): string[] => emoji.split(' ');

export const categories: readonly Category[] = [
  {
    nameKey: 'stickerCat.emotions',
    ico: '😀',
    emoji: list(
      '😀 😂 🤣 😍 😎 😱 🤯 😭 🥳 😴 🤔 😅 😡 🥶 🤢 🫡 😉 😜 🤪 😇 🥹 😤 🤩 😬 🙄 😳 🤫 🤐 😈 🤡 💀 👻',
    ),
  },
  {
    nameKey: 'stickerCat.gestures',
    ico: '👍',
    emoji: list('👍 👎 👏 💪 🙏 👉 👈 ☝️ ✌️ 🤘 👌 🤝 👀 🖐️ 🫵 ✊ 🤞 🤙 👐 🙌 🖖 🫶 🤌 👊'),
  },
  {
    nameKey: 'stickerCat.symbols',
    ico: '🔥',
    emoji: list(
      '❤️ 🔥 ⭐ ✨ 💥 💯 ✅ ❌ ⚠️ ❗ ❓ 💡 💰 ⏰ 🎯 🚀 💎 🎵 🎶 ♻️ 💤 🆗 🆕 🔝 🚫 ➕ ➖ 💢 🔞 🧿 ☮️ ⚡',
    ),
  },
  {
    nameKey: 'stickerCat.workshop',
    ico: '🔧',
    emoji: list(
      '🔧 🔩 🛠️ ⚙️ 🏍️ 🚗 🛢️ ⛽ 🔋 🧰 🪛 📏 🔨 🪚 🧲 💧 🛞 🔦 🥽 🧤 🏁 🛑 🚦 📐 🗜️ ⛏️ 🪫 🚙 🚜 🔌 🪤 🧯',
    ),
  },
  {
    nameKey: 'stickerCat.arrows',
    ico: '➡️',
    emoji: list('⬅️ ➡️ ⬆️ ⬇️ ↗️ ↘️ 🔄 🔁 ⤴️ ⤵️ 🔀 📍 ↩️ ↪️ ⏫ ⏬'),
  },
  {
    nameKey: 'stickerCat.awards',
    ico: '🏆',
    emoji: list('🏆 🥇 🥈 🥉 🎉 🎊 🎁 📢 📌 🔔 📸 🎬 🍿 🎖️ 👑 💫'),
  },
  {
    nameKey: 'stickerCat.nature',
    ico: '🌦️',
    emoji: list('☀️ 🌧️ ⛈️ ❄️ 🌈 🌙 🌊 🍀 🌲 🌻 🍂 🌪️ 🌡️ 💨 🪐 🌍'),
  },
  {
    nameKey: 'stickerCat.animals',
    ico: '🐾',
    emoji: list('🐶 🐱 🐭 🦊 🐻 🐼 🦁 🐷 🐔 🦅 🐍 🦈 🐝 🦋 🐢 🦖'),
  },
  {
    nameKey: 'stickerCat.food',
    ico: '🍕',
    emoji: list('🍕 🍔 🍟 🌭 🍿 ☕ 🍺 🍰 🍦 🍎 🥤 🧊 🍗 🥓 🍇 🍉'),
  },
  {
    nameKey: 'stickerCat.sport',
    ico: '⚽',
    emoji: list('⚽ 🏀 🎮 🎣 🚴 🏋️ ✈️ 🗺️ ⛺ 🎿 🥾 🏕️ 🎱 🏊 🧗 🛶'),
  },
  {
    nameKey: 'stickerCat.tech',
    ico: '💻',
    emoji: list('💻 📱 🖥️ ⌨️ 🖱️ 🎧 📷 🎥 💾 📡 🕹️ 💿 📺 🔍 🖨️ 🤖'),
  },
];
