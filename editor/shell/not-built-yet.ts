// Greys out the controls whose commands aren't there yet; who builds one takes it off this list.

// not built yet
const CONTROLS = [
  '[data-act]:not([data-act="settings"])',
  '#btnSaveMenu, #btnShortcuts, #btnWhatsNew, #rbProjDir, #rbExpDir, #btnThumbnail, #btnRecipes, #btnExport',
  '#appVersion, #btnCheckUpdate, #btnDiag, #btnAboutPlans',
  '#btnImport, #mediaSearch, #btnAddMediaDir, #pane-bg :is(input, select, button)',
  '#btnSplit, #btnGlue, #btnTrimLeft, #btnTrimRight, #btnFreeze, #btnDelete, #btnCompound, #btnUncompound',
  '#btnSnap, #btnRemoveGaps, #btnRemoveEmptyTracks, #btnScreenRec, #btnRecord, #btnVoiceMenu',
  '#btnPrevFrame, #btnPlay, #btnNextFrame, #pvZoomOut, #pvZoomVal, #pvZoomIn, #btnFastPreview, #btnCopyFrame',
];

export function greyOutUnbuilt(): void {
  for (const control of document.querySelectorAll<HTMLButtonElement>(CONTROLS.join()))
    control.disabled = true;
}
