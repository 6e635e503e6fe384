// Texts of the jobs that make new footage from a clip: reversed, stabilised, slowed down and refreshed.
import type { Texts } from './entry';

export const jobsTexts = {
  'jobs.madeOpaque': [
    'Przezroczyste miejsca są teraz kryjące',
    'See-through parts are solid now',
    'Las partes transparentes ahora son opacas',
  ],
  'reverse.waitPrevious': [
    'Poczekaj — trwa jeszcze odwracanie poprzedniego klipu',
    'Please wait — the previous reversal is still processing',
    'Espera — aún se está invirtiendo el clip anterior',
  ],
  'reverse.selectClip': [
    'Zaznacz klip wideo lub audio',
    'Select a video or audio clip',
    'Selecciona un clip de vídeo o de audio',
  ],
  'reverse.reversingCount': [
    '⏪ Odwracanie klipów: {n}… (przy wideo może to chwilę potrwać)',
    '⏪ Reversing {n} clips… (video may take a moment)',
    '⏪ Invirtiendo clips: {n}… (con vídeo puede tardar un poco)',
  ],
  'reverse.reversingOne': [
    '⏪ Odwracanie klipu… (przy wideo może to chwilę potrwać)',
    '⏪ Reversing clip… (video may take a moment)',
    '⏪ Invirtiendo el clip… (con vídeo puede tardar un poco)',
  ],
  'reverse.failed': [
    'Nie udało się odwrócić klipu: {msg}',
    "Couldn't reverse the clip: {msg}",
    'No se pudo invertir el clip: {msg}',
  ],
  'reverse.reversedCount': [
    '⏪ Odwrócone klipy: {n} ✔',
    '⏪ Reversed {n} clips ✔',
    '⏪ Clips invertidos: {n} ✔',
  ],
  'reverse.reversedOne': [
    '⏪ Klip odtwarza się teraz od tyłu ✔',
    '⏪ Clip now plays backwards ✔',
    '⏪ El clip ahora se reproduce al revés ✔',
  ],
  'reverse.restoredNormal': [
    '▶ Przywrócono normalny kierunek odtwarzania',
    '▶ Restored normal playback direction',
    '▶ Reproducción de nuevo en sentido normal',
  ],

  'stab.levelNone': ['Brak', 'None', 'Ninguna'],
  'stab.levelLight': ['Lekka', 'Light', 'Suave'],
  'stab.levelStandard': ['Średnia', 'Standard', 'Estándar'],
  'stab.levelStrong': ['Mocna', 'Strong', 'Fuerte'],
  'stab.waitPrevious': [
    'Poczekaj — trwa jeszcze poprzednia stabilizacja',
    'Please wait — the previous stabilization is still processing',
    'Espera — la estabilización anterior aún no ha terminado',
  ],
  'stab.selectClip': [
    'Zaznacz klip wideo na osi czasu',
    'Select a video clip on the timeline',
    'Selecciona un clip de vídeo en la línea de tiempo',
  ],
  'stab.stabilizing': [
    '🎯 Stabilizacja klipu ({level})… to może chwilę potrwać',
    '🎯 Stabilizing clip ({level})… this may take a moment',
    '🎯 Estabilizando el clip ({level})… puede tardar un poco',
  ],
  'stab.failed': [
    'Nie udało się ustabilizować klipu: {msg}',
    "Couldn't stabilize the clip: {msg}",
    'No se pudo estabilizar el clip: {msg}',
  ],
  'stab.stabilizedCount': [
    '🎯 Ustabilizowane klipy: {n} ✔',
    '🎯 Stabilized {n} clips ✔',
    '🎯 Clips estabilizados: {n} ✔',
  ],
  'stab.stabilizedOne': ['🎯 Klip ustabilizowany ✔', '🎯 Clip stabilized ✔', '🎯 Clip estabilizado ✔'],
  'stab.disabled': ['↩ Stabilizacja wyłączona', '↩ Stabilization disabled', '↩ Estabilización desactivada'],
  'stab.reapplyFailed': [
    'Nie udało się ponownie ustabilizować klipu: {msg}',
    "Couldn't re-stabilize the clip: {msg}",
    'No se pudo volver a estabilizar el clip: {msg}',
  ],

  'clipFilms.lacking': [
    'Klipy, które nie mają jeszcze filmu: {n}. Pozostaną puste do eksportu lub ponownego otwarcia projektu.',
    'Clips that have no film yet: {n}. They stay empty until you export or reopen the project.',
    'Clips que aún no tienen vídeo: {n}. Quedarán vacíos hasta que exportes o vuelvas a abrir el proyecto.',
  ],

  'smooth.needSlow': [
    'Płynne zwolnienie działa na spowolnionych klipach (prędkość poniżej 1x)',
    'Smooth slow motion works on slowed-down clips (speed below 1x)',
    'La cámara lenta fluida funciona con clips ralentizados (velocidad inferior a 1x)',
  ],
  'smooth.speedChangedBusy': [
    'Prędkość się zmieniła — gdy skończy się bieżące zadanie, włącz płynne zwolnienie ponownie',
    'Speed changed — re-enable smooth slow motion when the current task finishes',
    'La velocidad ha cambiado — vuelve a activar la cámara lenta fluida cuando termine la tarea actual',
  ],
  'smooth.working': [
    '🐢 Obliczanie klatek pośrednich ({fps} fps)… to potrwa — kilka sekund obliczeń na każdą sekundę klipu',
    '🐢 Computing in-between frames ({fps} fps)… this takes a while — several seconds of work per second of clip',
    '🐢 Calculando fotogramas intermedios ({fps} fps)… tardará — varios segundos por cada segundo de clip',
  ],
  'smooth.failed': [
    'Nie udało się przygotować płynnego zwolnienia: {msg}',
    'Could not prepare smooth slow motion: {msg}',
    'No se pudo preparar la cámara lenta fluida: {msg}',
  ],
  'smooth.tooLong': [
    'Pominięte klipy: {n} — płynne zwolnienie działa na fragmentach do {max} s. Podziel klip (B) i włącz je na częściach.',
    'Skipped clips: {n} — smooth slow motion works on up to {max} s of footage. Split the clip (B) and enable it on the parts.',
    'Clips omitidos: {n} — la cámara lenta fluida admite hasta {max} s de grabación. Divide el clip (B) y actívala en las partes.',
  ],
  'smooth.notNeeded': [
    'Niepotrzebne — nagranie ma dość klatek na tę prędkość (albo klip nie jest spowolniony)',
    'Not needed — the footage has enough frames for this speed (or the clip is not slowed down)',
    'No hace falta — la grabación tiene fotogramas de sobra para esta velocidad (o el clip no está ralentizado)',
  ],
  'smooth.done': [
    '🐢 Płynne zwolnienie gotowe ✔',
    '🐢 Smooth slow motion ready ✔',
    '🐢 Cámara lenta fluida lista ✔',
  ],
  'smooth.disabled': [
    '↩ Płynne zwolnienie wyłączone',
    '↩ Smooth slow motion turned off',
    '↩ Cámara lenta fluida desactivada',
  ],

  'scenes.busy': [
    'Poczekaj — trwa wykrywanie scen',
    'Please wait — scene detection is running',
    'Espera — se están detectando las escenas',
  ],
  'scenes.selectVideo': [
    'Zaznacz klip wideo na osi czasu',
    'Select a video clip on the timeline',
    'Selecciona un clip de vídeo en la línea de tiempo',
  ],
  'scenes.failed': [
    'Nie udało się wykryć scen: {msg}',
    'Scene detection failed: {msg}',
    'No se pudieron detectar las escenas: {msg}',
  ],
  'scenes.none': [
    'Nie znaleziono cięć — klip to jedno ujęcie (jeśli ujęcia są do siebie podobne, wybierz wersję „czulej”)',
    'No cuts found — the clip is one shot (try “more sensitive” if the shots look alike)',
    'No se han encontrado cortes — el clip es un solo plano (si los planos se parecen, prueba «más sensible»)',
  ],
  'scenes.done': [
    '✂ Podzielono na sceny — klipy: {n}',
    '✂ Split into scenes — clips: {n}',
    '✂ Dividido en escenas — clips: {n}',
  ],

  'modalRefresh.title': [
    '🧽 Odnów stare nagranie',
    '🧽 Refresh old footage',
    '🧽 Restaurar grabación antigua',
  ],
  'modalRefresh.source': [
    'Źródło: {name} — {w}×{h}, {fps} fps',
    'Source: {name} — {w}×{h}, {fps} fps',
    'Origen: {name} — {w}×{h}, {fps} fps',
  ],
  'modalRefresh.denoise': ['Redukcja szumów', 'Denoise', 'Reducción de ruido'],
  'modalRefresh.denoiseMode': ['Tryb redukcji szumów', 'Denoise mode', 'Modo de reducción de ruido'],
  'modalRefresh.modeFast': ['szybki', 'fast', 'rápido'],
  'modalRefresh.modeFine': [
    'dokładny (kilka razy wolniejszy)',
    'fine (several times slower)',
    'preciso (varias veces más lento)',
  ],
  'modalRefresh.sharpen': ['Wyostrzenie', 'Sharpen', 'Nitidez'],
  'modalRefresh.scale': ['Rozdzielczość', 'Resolution', 'Resolución'],
  'modalRefresh.scaleKeep': ['bez zmian', 'keep', 'sin cambios'],
  'modalRefresh.scale720': ['720p', '720p', '720p'],
  'modalRefresh.scale1080': ['1080p (Full HD)', '1080p (Full HD)', '1080p (Full HD)'],
  'modalRefresh.deinterlace': ['Przeplot', 'Interlacing', 'Entrelazado'],
  'modalRefresh.deintAuto': ['automatycznie', 'automatic', 'automático'],
  'modalRefresh.deintOn': ['usuń zawsze', 'remove (force)', 'eliminar siempre'],
  'modalRefresh.deintOff': ['zostaw', 'leave as is', 'dejar como está'],
  'modalRefresh.explain': [
    'Redukcja szumów usuwa ziarno, ale przy dużych wartościach zabiera też drobne szczegóły. Wyostrzenie przywraca wyraźne krawędzie. Rozdzielczość powiększa obraz do wybranej wysokości i nigdy go nie zmniejsza. Przeplot to poziome „grzebienie”, które stare kamery zostawiają na wszystkim, co się rusza. Cały film przetwarza się długo, dlatego najpierw zrób próbkę i porównaj.',
    'Denoise removes grain, but high values also take away fine detail. Sharpen makes edges crisp again. Resolution enlarges the picture to the chosen height and never makes it smaller. Interlacing is the comb-like lines that old cameras leave on everything that moves. A whole movie takes a long time, so make a sample first and compare.',
    'La reducción de ruido quita el grano, pero con valores altos también se lleva los detalles finos. La nitidez vuelve a marcar los bordes. La resolución amplía la imagen hasta la altura elegida y nunca la reduce. El entrelazado son esas líneas en forma de peine que dejan las cámaras antiguas en todo lo que se mueve. El vídeo entero tarda mucho, así que haz antes una muestra y compara.',
  ],
  'modalRefresh.sampleAt': [
    'Początek próbki (sekunda filmu)',
    'Sample from (second of movie)',
    'Inicio de la muestra (segundo del vídeo)',
  ],
  'modalRefresh.sampleLen': ['Długość próbki (s)', 'Sample length (s)', 'Duración de la muestra (s)'],
  'modalRefresh.makeSample': ['🔬 Zrób próbkę', '🔬 Make a sample', '🔬 Hacer una muestra'],
  'modalRefresh.sampleBusy': [
    'Przygotowywanie próbki… {pct}%',
    'Making the sample… {pct}%',
    'Preparando la muestra… {pct}%',
  ],
  'modalRefresh.sampleReady': [
    'Po: {w}×{h} • filtry: {filter}',
    'After: {w}×{h} • filters: {filter}',
    'Después: {w}×{h} • filtros: {filter}',
  ],
  'modalRefresh.sampleFailed': [
    'Nie udało się zrobić próbki: {msg}',
    'Sample failed: {msg}',
    'No se pudo hacer la muestra: {msg}',
  ],
  'modalRefresh.before': ['Przed', 'Before', 'Antes'],
  'modalRefresh.after': ['Po', 'After', 'Después'],
  'modalRefresh.playBoth': [
    '▶ Odtwórz oba od początku',
    '▶ Play both from the start',
    '▶ Reproducir ambos desde el principio',
  ],
  'modalRefresh.replaceClips': [
    'Użyj odnowionego nagrania w klipach na osi czasu',
    'Replace this footage in timeline clips with the refreshed version',
    'Usar la grabación restaurada en los clips de la línea de tiempo',
  ],
  'modalRefresh.cancel': ['Anuluj', 'Cancel', 'Cancelar'],
  'modalRefresh.apply': ['🧽 Odnów cały film', '🧽 Refresh whole movie', '🧽 Restaurar todo el vídeo'],
  'modalRefresh.applyUsed': [
    '🧽 Odnów używany fragment',
    '🧽 Refresh the used section',
    '🧽 Restaurar el fragmento usado',
  ],
  'modalRefresh.usedOnly': [
    'Tylko używany fragment: {a} – {b} ({len} zamiast {total}) — klipy na osi czasu dopasują się same',
    'Only the used section: {a} – {b} ({len} instead of {total}) — timeline clips will be adjusted',
    'Solo el fragmento usado: {a} – {b} ({len} en vez de {total}) — los clips de la línea de tiempo se adaptarán',
  ],

  'refresh.suffix': ['odnowione', 'refreshed', 'restaurado'],
  'refresh.done': [
    '{name} — gotowe, w bibliotece (plik w folderze projektu)',
    '{name} — ready, in the library (file in the project folder)',
    '{name} — listo, en la biblioteca (archivo en la carpeta del proyecto)',
  ],
  'refresh.doneFile': ['{name} — gotowe: {file}', '{name} — ready: {file}', '{name} — listo: {file}'],
  'refresh.doneReplaced': [
    '{name} — gotowe; podmienione klipy na osi czasu: {n}',
    '{name} — ready; timeline clips replaced: {n}',
    '{name} — listo; clips sustituidos en la línea de tiempo: {n}',
  ],
  'refresh.cancelled': ['Anulowano odnawianie', 'Refresh cancelled', 'Restauración cancelada'],
  'refresh.failed': [
    'Nie udało się odnowić nagrania: {msg}',
    'Refresh failed: {msg}',
    'No se pudo restaurar la grabación: {msg}',
  ],
} satisfies Texts;
