// Texts of the preview: its bar, pick modes, playback, level meter and object tracking.
import type { Texts } from './entry';

export const previewTexts = {
  'preview.pictureLoading': ['Wczytywanie obrazu…', 'Loading the picture…', 'Cargando la imagen…'],
  'preview.pickHintCloseTitle': [
    'Wyjdź z trybu wskazywania (Esc)',
    'Exit picking mode (Esc)',
    'Salir del modo de selección (Esc)',
  ],
  'preview.prevFrameTitle': ['Poprzednia klatka (←)', 'Previous frame (←)', 'Fotograma anterior (←)'],
  'preview.playTitle': ['Odtwórz / pauza (Spacja)', 'Play / pause (space)', 'Reproducir / pausa (Espacio)'],
  'preview.nextFrameTitle': ['Następna klatka (→)', 'Next frame (→)', 'Fotograma siguiente (→)'],
  'preview.frameNo': ['kl. {n} / {max}', 'fr. {n} / {max}', 'fot. {n} / {max}'],
  'preview.frameNoTitle': [
    'Numer klatki pod głowicą / ostatnia klatka',
    'Frame at the playhead / last frame',
    'Fotograma en el cabezal / último fotograma',
  ],
  'preview.zoomOutTitle': ['Pomniejsz podgląd', 'Zoom out preview', 'Alejar la vista previa'],
  'preview.zoomValTitle': [
    'Powiększenie podglądu — kliknij, aby wrócić do 100%. Ctrl+kółko nad podglądem powiększa, środkowy przycisk myszy przesuwa obraz.',
    'Preview zoom — click to return to 100%. Ctrl+wheel over the preview zooms, middle mouse button pans.',
    'Zoom de la vista previa — haz clic para volver al 100%. Ctrl+rueda sobre la vista previa cambia el zoom; con el botón central del ratón se desplaza la imagen.',
  ],
  'preview.zoomInTitle': [
    'Powiększ podgląd (Ctrl+kółko nad podglądem)',
    'Zoom in preview (Ctrl+wheel over the preview)',
    'Acercar la vista previa (Ctrl+rueda sobre la vista previa)',
  ],
  'preview.ratioTitle': [
    'Proporcje obrazu projektu',
    'Project aspect ratio',
    'Relación de aspecto del proyecto',
  ],
  'preview.ratio169': ['16:9 poziomo', '16:9 landscape', '16:9 horizontal'],
  'preview.ratio916': ['9:16 pionowo', '9:16 portrait', '9:16 vertical'],
  'preview.ratio11': ['1:1', '1:1', '1:1'],
  'preview.ratio43': ['4:3', '4:3', '4:3'],
  'preview.fastPreviewTitle': [
    'Szybki podgląd — podczas montażu pomija ciężkie efekty (eksport zawsze w pełnej jakości)',
    'Fast preview — skips heavy effects while editing (export is always full quality)',
    'Vista previa rápida — omite los efectos pesados mientras editas (la exportación siempre tiene la calidad completa)',
  ],
  'preview.fullscreenTitle': ['Pełny ekran', 'Fullscreen', 'Pantalla completa'],
  'preview.copyFrameTitle': [
    'Skopiuj klatkę do schowka w rozdzielczości projektu (Ctrl+Shift+C)',
    'Copy the frame to the clipboard at project resolution (Ctrl+Shift+C)',
    'Copiar el fotograma al portapapeles con la resolución del proyecto (Ctrl+Mayús+C)',
  ],
  'preview.frameCopied': [
    'Klatka skopiowana do schowka ({w}×{h})',
    'Frame copied to the clipboard ({w}×{h})',
    'Fotograma copiado al portapapeles ({w}×{h})',
  ],
  'preview.frameUncovered': [
    '⚠ Cenzura nie zasłania w tej klatce tego, co ukrywała',
    '⚠ In this frame a censor no longer covers what it hid',
    '⚠ En este fotograma una censura ya no tapa lo que ocultaba',
  ],
  'preview.otherPicture': [
    '⚠ Obraz pod cenzurą się zmienił — sprawdź, czy nadal zasłania to, co powinna: {names}',
    '⚠ The picture under a censor has changed — check that the censor still covers what it should: {names}',
    '⚠ La imagen bajo una censura ha cambiado — comprueba que siga tapando lo que debe: {names}',
  ],
  'preview.frameCopyFailed': [
    'Nie udało się skopiować klatki do schowka',
    'Could not copy the frame to the clipboard',
    'No se pudo copiar el fotograma al portapapeles',
  ],
  'preview.fastOn': [
    '🐇 Szybki podgląd WŁĄCZONY — ciężkie efekty są ukryte podczas montażu (eksport = pełna jakość)',
    '🐇 Fast preview ON — heavy effects hidden while editing (export = full quality)',
    '🐇 Vista previa rápida ACTIVADA — los efectos pesados se ocultan mientras editas (exportación = calidad completa)',
  ],
  'preview.fastOff': [
    'Szybki podgląd wyłączony — podgląd w pełnej jakości',
    'Fast preview off — full quality preview',
    'Vista previa rápida desactivada — vista previa con calidad completa',
  ],
  'preview.clipFillsScreen': [
    '⛶ Klip wypełnia ekran',
    '⛶ Clip fills the screen',
    '⛶ El clip llena la pantalla',
  ],
  'preview.kfAdded': [
    '◆ Dodano klatkę kluczową pozycji — przesuń głowicę i przeciągnij obiekt w nowe miejsce',
    '◆ Position keyframe added — move the playhead and drag the object to a new place',
    '◆ Fotograma clave de posición añadido — mueve el cabezal y arrastra el objeto a otro sitio',
  ],
  'preview.kfRemoved': [
    'Usunięto klatkę kluczową pozycji',
    'Position keyframe removed',
    'Fotograma clave de posición eliminado',
  ],
  'preview.kfAddedN': [
    '◆ Dodano klatkę kluczową pozycji do zaznaczonych obiektów ({n}) — przesuń głowicę i przeciągnij jeden z nich, a przesuną się wszystkie',
    '◆ Position keyframe added to the selected objects ({n}) — move the playhead and drag one of them, they all move together',
    '◆ Fotograma clave de posición añadido a los objetos seleccionados ({n}) — mueve el cabezal y arrastra uno de ellos: se moverán todos juntos',
  ],
  'preview.kfRemovedN': [
    'Usunięto klatkę kluczową pozycji z zaznaczonych obiektów ({n})',
    'Position keyframe removed from the selected objects ({n})',
    'Fotograma clave de posición eliminado de los objetos seleccionados ({n})',
  ],
  'preview.kfPointTip': [
    'Przeciągnij, aby przesunąć tę klatkę kluczową pozycji (Shift = tylko w poziomie lub w pionie). Kliknij, aby przenieść do niej głowicę.',
    'Drag to move this position keyframe (Shift = horizontal or vertical only). Click to jump the playhead here.',
    'Arrastra para mover este fotograma clave de posición (Mayús = solo en horizontal o en vertical). Haz clic para llevar el cabezal hasta él.',
  ],
  'preview.kfAddTip': [
    'Dodaj w tym momencie klatkę kluczową pozycji (X i Y)',
    'Add a position keyframe (X and Y) at this moment',
    'Añadir un fotograma clave de posición (X e Y) en este momento',
  ],
  'preview.kfRemoveTip': [
    'Usuń klatkę kluczową pozycji z tego momentu',
    'Remove the position keyframe at this moment',
    'Eliminar el fotograma clave de posición de este momento',
  ],
  'preview.kfPrevTip': [
    'Poprzednia klatka kluczowa pozycji',
    'Previous position keyframe',
    'Fotograma clave de posición anterior',
  ],
  'preview.kfNextTip': [
    'Następna klatka kluczowa pozycji',
    'Next position keyframe',
    'Fotograma clave de posición siguiente',
  ],
  'preview.clipFitScreen': [
    '▭ Klip dopasowany do ekranu',
    '▭ Clip fitted to the screen',
    '▭ Clip ajustado a la pantalla',
  ],
  'preview.colorPickHint': [
    '🎯 Najedź kursorem — efekt widać NA ŻYWO; kliknij, aby zatwierdzić kolor',
    '🎯 Hover the cursor — the effect is LIVE; click to confirm the color',
    '🎯 Pasa el cursor por la imagen — el efecto se ve AL MOMENTO; haz clic para confirmar el color',
  ],
  'preview.colorPickToast': [
    '🎯 Przesuwaj kursor po podglądzie (efekt na żywo) i kliknij kolor, który chcesz usunąć (Esc anuluje)',
    '🎯 Move the cursor over the preview (live effect), click a color to remove it (Esc cancels)',
    '🎯 Mueve el cursor por la vista previa (el efecto se ve al momento) y haz clic en el color que quieras eliminar (Esc cancela)',
  ],
  'preview.keyColour': ['Usuwany kolor: {color} ✔', 'Key color: {color} ✔', 'Color a eliminar: {color} ✔'],
  'preview.keyColourTuned': [
    'Usuwany kolor: {color} • tolerancja {tolerance}% dobrana automatycznie ✔',
    'Key color: {color} • tolerance {tolerance}% set automatically ✔',
    'Color a eliminar: {color} • tolerancia {tolerance}% ajustada automáticamente ✔',
  ],
  'preview.pickCancelled': [
    'Anulowano tryb wskazywania',
    'Picking mode cancelled',
    'Modo de selección cancelado',
  ],
  'preview.escEnds': ['Esc kończy', 'Esc ends this', 'Esc para terminar'],
  'preview.maskPaintHint': [
    '🖌 Malowanie maski — przeciągaj po podglądzie',
    '🖌 Painting a mask — drag over the preview',
    '🖌 Pintar máscara — arrastra sobre la vista previa',
  ],
  'preview.maskPaintToast': [
    '🖌 Namaluj maskę na podglądzie (przeciągając). Esc = koniec malowania',
    '🖌 Paint a mask on the preview (drag). Esc = stop painting',
    '🖌 Pinta una máscara en la vista previa (arrastrando). Esc = dejar de pintar',
  ],
  'preview.maskEditHint': [
    '🎭 Edycja maski — przeciągaj ją; rogi = rozmiar, górny uchwyt = obrót',
    '🎭 Editing the mask — drag it, corners = size, top handle = rotate',
    '🎭 Editar máscara — arrástrala; esquinas = tamaño, tirador superior = rotación',
  ],
  'preview.rectPickHint': [
    '🎯 Obrysuj prostokątem obiekt do śledzenia • kółko myszy obraca ramkę',
    '🎯 Drag a rectangle over the object to track • mouse wheel rotates the box',
    '🎯 Dibuja un rectángulo sobre el objeto que quieras seguir • la rueda del ratón gira el recuadro',
  ],
  'preview.rectPickToast': [
    '🎯 Narysuj prostokąt wokół obiektu, który chcesz śledzić (przeciągnij myszą; kółko obraca ramkę)',
    '🎯 Draw a rectangle over the object you want to track (drag with the mouse; wheel rotates the box)',
    '🎯 Dibuja un rectángulo sobre el objeto que quieras seguir (arrastra con el ratón; la rueda gira el recuadro)',
  ],
  'preview.rectTooSmall': [
    'Za mały prostokąt — spróbuj jeszcze raz',
    'Rectangle too small — try again',
    'Rectángulo demasiado pequeño — inténtalo de nuevo',
  ],

  'playback.timelineEmpty': [
    'Oś czasu jest pusta — dodaj klipy',
    'The timeline is empty — add some clips',
    'La línea de tiempo está vacía — añade algún clip',
  ],

  'meter.title': [
    'Poziom dźwięku (dB). Czerwony = przesterowanie — ścisz klipy.',
    'Sound level (dB). Red = clipping — lower the clips.',
    'Nivel de sonido (dB). Rojo = saturación — baja el volumen de los clips.',
  ],

  'tracking.doneStatic': [
    '⚠ Śledzenie zakończone, ale obiekt prawie się nie ruszał — jeśli powinien, ustaw głowicę na klatce, na której dobrze go widać, i obrysuj go ciaśniej',
    '⚠ Tracking finished, but the object barely moved — if it should move, put the playhead on a frame where it is clearly visible and draw a tighter box',
    '⚠ Seguimiento terminado, pero el objeto apenas se ha movido — si debería moverse, lleva el cabezal a un fotograma donde se vea bien y dibuja un recuadro más ajustado',
  ],
  'tracking.uncovered': [
    '⚠ Cenzura może nie zasłaniać obiektu: {times}. Podziel ją tam, ustaw drugą część na obiekcie i uruchom śledzenie',
    '⚠ The censor may not cover the object at {times}. Split it there, put the second part over the object and track it',
    '⚠ La censura puede no tapar el objeto: {times}. Divídela ahí, coloca la segunda parte sobre el objeto y síguelo',
  ],
  'tracking.lost': [
    '⚠ Obiekt nie jest śledzony: {times}. Podziel tam klip i uruchom śledzenie dla drugiej części',
    '⚠ The object is not followed at {times}. Split the clip there and track its second part',
    '⚠ El objeto no se sigue en: {times}. Divide el clip ahí y síguelo en la segunda parte',
  ],
  'tracking.followerGone': [
    'Elementu, który miał podążać za obiektem, nie ma już na osi czasu — zaznacz go ponownie',
    'The tracked object is no longer on the timeline — select it again',
    'El elemento que debía seguir al objeto ya no está en la línea de tiempo — selecciónalo de nuevo',
  ],
  'tracking.alreadyRunning': [
    'Śledzenie już trwa — Esc je przerywa',
    'Tracking is already running — Esc cancels it',
    'Ya hay un seguimiento en curso — Esc lo cancela',
  ],
  'tracking.noVideoClipHere': [
    'W tym miejscu nie ma klipu wideo do śledzenia',
    "There's no video clip here to track",
    'Aquí no hay ningún clip de vídeo en el que hacer el seguimiento',
  ],
  'tracking.failed': [
    'Śledzenie nie powiodło się: {msg}',
    'Tracking failed: {msg}',
    'Error en el seguimiento: {msg}',
  ],
  'tracking.noVideoElement': [
    'Wideo tego klipu jest niedostępne',
    'No video element',
    'El vídeo de este clip no está disponible',
  ],
  'tracking.clipsDontOverlap': [
    'Klipy nie pokrywają się w czasie',
    "The clips don't overlap in time",
    'Los clips no coinciden en el tiempo',
  ],
  'tracking.tracking': [
    '🎯 Śledzenie obszaru… (Esc przerywa)',
    '🎯 Tracking area… (Esc cancels)',
    '🎯 Siguiendo la zona… (Esc cancela)',
  ],
  'tracking.cancelled': ['Anulowano śledzenie', 'Tracking cancelled', 'Seguimiento cancelado'],
  'tracking.done': [
    '✔ Śledzenie gotowe — punkty ◆: {n} (aby usunąć ◆ z klipu, kliknij go prawym przyciskiem)',
    '✔ Tracking done — {n} points ◆ (right-click a ◆ on the clip to remove it)',
    '✔ Seguimiento terminado — puntos ◆: {n} (haz clic derecho en un ◆ del clip para eliminarlo)',
  ],
  'tracking.doneWeak': [
    '⚠ Śledzenie gotowe — punkty ◆: {n}, ale przez {pct}% czasu obiekt był ledwo widoczny — sprawdź wynik',
    '⚠ Tracking done — {n} points ◆, but the object was barely visible for {pct}% of the time — check the result',
    '⚠ Seguimiento terminado — puntos ◆: {n}, pero el objeto apenas se veía durante el {pct}% del tiempo — revisa el resultado',
  ],
} satisfies Texts;
