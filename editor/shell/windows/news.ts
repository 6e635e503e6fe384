// What the news window tells: the changes of each version and the plans; their texts are in the dictionaries.

export interface VersionNews {
  /** Without the patch number. */
  v: string;
  /** Year and month. */
  date: string;
  /** The icon of each change, in the order of the texts `whatsnew.v0_29.1`, `.2` … */
  ico: string[];
}

/** Another text lights the dot on the ribbon's button again for everybody. */
export const STAMP = '0.29.0-1';

/** Newest first. */
export const CHANGES: readonly VersionNews[] = [
  { v: '0.29', date: '2026-11', ico: '🎯 🗂️ 📊 🪙 🧩 🌄 ✨ 🎬 🧴 🛠️'.split(' ') },
  { v: '0.28', date: '2026-11', ico: '🎞️ 🎨 ✍️ 🎯 🔄 🖱️ ⚡ 🧩 🔁 🛠️'.split(' ') },
  { v: '0.27', date: '2026-10', ico: '🔍 🖼️ 🔗 ⌨️ ☰ 🎨 🅰️ 🔊 🎞️ 🛠️'.split(' ') },
  { v: '0.26', date: '2026-10', ico: '⚡ 💾 🏎️ 📋 ➕ 🌫️ 🧩 🛠️'.split(' ') },
  { v: '0.25', date: '2026-10', ico: '🎛️ ⏱️ 🏎️ 📊 🔔 📑 🏆'.split(' ') },
  { v: '0.24', date: '2026-10', ico: '🎬 🔊 ✨ 💡 🅰️ ⇄ 🖼️ 🎁 🛡️'.split(' ') },
  { v: '0.23', date: '2026-10', ico: '💿 🪄 🛟 📁 🔒'.split(' ') },
  { v: '0.22', date: '2026-10', ico: '👤 📂'.split(' ') },
  { v: '0.21', date: '2026-09', ico: '🌀 ❓ 🎧 📦'.split(' ') },
  { v: '0.20', date: '2026-09', ico: '⏺️ 🎞️ ▶️ ⏩'.split(' ') },
];

export interface Plan {
  id: 'gifts' | 'apps' | 'features' | 'tutorials' | 'ideas' | 'promise';
  ico: string;
  status: 'regular' | 'wip' | 'planned' | 'open' | 'forever';
}

export const PLANS: readonly Plan[] = [
  { id: 'gifts', ico: '🎁', status: 'regular' },
  { id: 'apps', ico: '🧩', status: 'planned' },
  { id: 'features', ico: '✨', status: 'wip' },
  { id: 'tutorials', ico: '▶️', status: 'planned' },
  { id: 'ideas', ico: '💡', status: 'open' },
  { id: 'promise', ico: '🤝', status: 'forever' },
];
