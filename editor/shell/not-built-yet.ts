// Greys out the controls whose commands aren't there yet; who builds one takes it off this list.

// not built yet
const CONTROLS = [
  // Backgrounds, intro, logo
  '#pane-bg :is(input, select, button), [data-act="intro"], [data-act="logo"]',

  // Preview
  '#btnCopyFrame',

  // Recording
  '#btnScreenRec, #btnRecord, #btnVoiceMenu, #diagProbe',

  // Thumbnails, recipes
  '#btnThumbnail',
  '#btnRecipes',
];

/** Stands in for the command of a key; the shortcuts window shows it greyed out. */
export const notBuiltYet = (): false => false;

export function greyOutUnbuilt(): void {
  for (const control of document.querySelectorAll<HTMLButtonElement>(CONTROLS.join()))
    control.disabled = true;
}
