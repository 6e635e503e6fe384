import { expect, test } from 'vitest';
import { _splitLabel } from './menu-label';

test.each([
  ['✂ Split (B)', '✂', 'Split', 'B'],
  ['⬆ Layer up (Ctrl+↑)', '⬆', 'Layer up', 'Ctrl+↑'],
  ['◆✕ Remove all keyframes', '◆✕', 'Remove all keyframes', ''],
  ['🎬 Split into scenes (more sensitive)', '🎬', 'Split into scenes (more sensitive)', ''],
  ['🗑 Eliminar (Supr)', '🗑', 'Eliminar', 'Supr'],
  ['🔓 Desagrupar (Ctrl+Mayús+G)', '🔓', 'Desagrupar', 'Ctrl+Mayús+G'],
  ['Foo ( ctrl + shift + F12 )', '', 'Foo', 'ctrl+shift+F12'],
  ['3D box (Alt)', '', '3D box (Alt)', ''],
  ['Nazwa', '', 'Nazwa', ''],
])('%s', (label, ico, text, key) => expect(_splitLabel(label)).toEqual({ ico, text, key }));
