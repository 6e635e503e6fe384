// Texts that nothing shows at present. They stay because keys are fixed: a text can be looked up by its key in every
// version. Whoever shows one moves it to its area's file.
import type { Texts } from './entry';

export const unshownTexts = {
  'diag.expProxy': ['kopie robocze', 'working copies', 'copias de trabajo'],
  'diag.probeRowDims': [
    'test: z wymiarami {ideal}',
    'probe: with dimensions {ideal}',
    'prueba: con dimensiones {ideal}',
  ],
  'diag.probeRowFps': [
    'test: z liczbą klatek na sekundę {ideal, max}',
    'probe: with frame rate {ideal, max}',
    'prueba: con fotogramas por segundo {ideal, max}',
  ],
  'diag.probeRunning2': [
    'Drugi test: wskaż ekran i znów przez 5 sekund poruszaj czymś na nim…',
    'Second probe: pick the screen and move something again for 5 seconds…',
    'Segunda prueba: elige la pantalla y vuelve a mover algo durante 5 segundos…',
  ],

  'export.audioClipping': [
    '⚠ Dźwięk jest za głośny i przesterowany — ścisz klipy',
    '⚠ The sound is too loud and clips — turn the clips down',
    '⚠ El sonido está demasiado alto y satura — baja el volumen de los clips',
  ],
  'export.missingConfirm': [
    'W eksportowanym zakresie brakuje plików: {n}. Ich klipy będą puste (czarny obraz, cisza):\n{list}\n\nEksportować mimo to?',
    '{n} file(s) used in the exported range are missing — those clips will be empty (black picture, silent audio):\n{list}\n\nExport anyway?',
    'Archivos que faltan en el intervalo exportado: {n}. Sus clips quedarán vacíos (imagen negra, sin sonido):\n{list}\n\n¿Exportar de todos modos?',
  ],
  'modalExport.mode': ['Tryb eksportu', 'Export mode', 'Modo de exportación'],
  'modalExport.modeFast': ['Szybki', 'Fast', 'Rápido'],
  'modalExport.modeNormal': ['Normalny', 'Normal', 'Normal'],

  'media.transcodeProgress': ['Konwersja… {pct}%', 'Converting… {pct}%', 'Convirtiendo… {pct}%'],
  'reverse.progress': ['Odwracanie… {pct}%', 'Reversing… {pct}%', 'Invirtiendo… {pct}%'],
  'screenrec.transcodeProgress': [
    '🖥️ Konwersja nagrania… {pct}%',
    '🖥️ Converting the recording… {pct}%',
    '🖥️ Convirtiendo la grabación… {pct}%',
  ],
  'stab.progress': ['Stabilizacja… {pct}%', 'Stabilizing… {pct}%', 'Estabilizando… {pct}%'],
  'tracking.progress': ['Śledzenie… {pct}%', 'Tracking… {pct}%', 'Siguiendo… {pct}%'],

  'audio.analyzingLoudness': [
    '📶 Analiza głośności…',
    '📶 Analysing loudness…',
    '📶 Analizando la sonoridad…',
  ],
  'audio.loudnessEqualized': ['✔ Głośność wyrównana', '✔ Loudness evened out', '✔ Sonoridad igualada'],
  'audio.peaksNormalized': ['✔ Szczyt ustawiony na −1 dB', '✔ Peak set to -1 dB', '✔ Pico ajustado a −1 dB'],
  'folders.sfxSearchPlaceholder': [
    'Szukaj w moich dźwiękach…',
    'Search my sounds…',
    'Buscar en mis sonidos…',
  ],
  'voice.importFailed': ['import się nie powiódł', 'import failed', 'falló la importación'],

  'prop.clipFallback': ['klip', 'clip', 'clip'],
  'prop.frameDrawOff': ['wył.', 'off', 'no'],
  'prop.horizontal': ['Poziomo', 'Horizontal', 'Horizontal'],
  'prop.vertical': ['Pionowo', 'Vertical', 'Vertical'],
  'propOpt.crossfade': ['Przenikanie', 'Crossfade', 'Fundido encadenado'],
  'propOpt.slideDown': ['Przesunięcie w dół', 'Slide down', 'Deslizar hacia abajo'],
  'propOpt.slideLeft': ['Przesunięcie w lewo', 'Slide left', 'Deslizar a la izquierda'],
  'propOpt.slideRight': ['Przesunięcie w prawo', 'Slide right', 'Deslizar a la derecha'],
  'propOpt.slideUp': ['Przesunięcie w górę', 'Slide up', 'Deslizar hacia arriba'],
  'propOpt.zoomIn': ['Przybliżenie', 'Zoom in', 'Acercamiento'],
  'propOpt.zoomOut': ['Oddalenie', 'Zoom out', 'Alejamiento'],

  'modalThumb.templates': ['Szablony', 'Templates', 'Plantillas'],
  'ribbon.capRecipes': ['Zbiorczo', 'Batch', 'Por lotes'],
  'ribbon.saveAs': ['Zapisz jako', 'Save as', 'Guardar como'],
  'thumb.saved': ['Miniaturka zapisana ✔', 'Thumbnail saved ✔', 'Miniatura guardada ✔'],

  'tl.audioTrackName': ['Audio ', 'Audio ', 'Audio '],
  'tl.noMatchingTrack': ['Brak odpowiedniej ścieżki', 'No matching track', 'No hay ninguna pista adecuada'],
  'tl.trackNameAudio': ['Audio ', 'Audio ', 'Audio '],
  'tl.trackNameText': ['Tekst ', 'Text ', 'Texto '],
  'tl.trackNameVideo': ['Wideo ', 'Video ', 'Vídeo '],
} satisfies Texts;
