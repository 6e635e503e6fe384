// Texts of narration, screen recording and the microphone test.
import type { Texts } from './entry';

export const recordingTexts = {
  'menuVoice.record': ['Nagraj narrację', 'Record voice-over', 'Grabar voz en off'],
  'menuVoice.micTest': ['Test mikrofonu…', 'Microphone test…', 'Prueba de micrófono…'],

  'voice.noMicAccess': [
    'Brak dostępu do mikrofonu: {msg} — sprawdź go przyciskiem 🎚 Test mikrofonu',
    'No microphone access: {msg} — check it with the 🎚 Microphone test button',
    'Sin acceso al micrófono: {msg} — compruébalo con el botón 🎚 Prueba de micrófono',
  ],
  'voice.recording': [
    '🔴 Nagrywanie… kliknij 🎙 jeszcze raz, aby zakończyć (najlepiej w słuchawkach)',
    '🔴 Recording… click 🎙 again to stop (headphones recommended)',
    '🔴 Grabando… haz clic otra vez en 🎙 para parar (mejor con auriculares)',
  ],
  'voice.recordingMuted': [
    '🔴 Nagrywanie… dźwięk projektu jest wyciszony, żeby nie tłumił głosu (zmienisz to w oknie 🎚 Test mikrofonu)',
    '🔴 Recording… project sound muted so it does not duck your voice (change it in 🎚 Mic test)',
    '🔴 Grabando… el proyecto está en silencio para que no atenúe tu voz (cámbialo en 🎚 Prueba de micrófono)',
  ],
  'voice.tooShort': [
    'Nagranie jest za krótkie i zostało pominięte. Pamiętaj: nagrywanie zaczyna się dopiero PO odliczeniu 3-2-1. Sprawdź mikrofon przyciskiem 🎚.',
    'Recording too short — skipped. Remember: recording starts only AFTER the 3-2-1 countdown. Check your mic with the 🎚 button.',
    'Grabación demasiado corta: se ha descartado. Recuerda: se empieza a grabar DESPUÉS de la cuenta atrás 3-2-1. Comprueba el micrófono con el botón 🎚.',
  ],
  'voice.trackName': ['Narracja', 'Voiceover', 'Voz en off'],
  'voice.silentWarning': [
    '⚠ Narracja została wstawiona, ale prawie nic w niej nie słychać. Otwórz 🎚 Test mikrofonu i wyłącz „Redukcję echa i szumów”.',
    '⚠ Voice-over inserted, but there is hardly any sound in it. Open 🎚 Microphone test and turn off “Echo & noise reduction”.',
    '⚠ Se ha insertado la voz en off, pero apenas se oye nada. Abre 🎚 Prueba de micrófono y desactiva «Reducción de eco y ruido».',
  ],
  'voice.recordedAndInserted': [
    'Narracja nagrana i wstawiona na oś czasu ✔ ({dur})',
    'Voiceover recorded and inserted onto the timeline ✔ ({dur})',
    'Voz en off grabada e insertada en la línea de tiempo ✔ ({dur})',
  ],
  'voice.busy': [
    'Narracja jest jeszcze zapisywana…',
    'The voice-over is still being saved…',
    'La voz en off aún se está guardando…',
  ],
  'voice.exporting': [
    'Trwa eksport — narrację nagrasz po jego zakończeniu',
    'Not during an export — record the voice-over afterwards',
    'Hay una exportación en curso — graba la voz en off cuando termine',
  ],
  'voice.startFailed': [
    'Nie udało się rozpocząć nagrywania: {msg}',
    "Couldn't start the recording: {msg}",
    'No se pudo iniciar la grabación: {msg}',
  ],
  'voice.saveError': [
    'Błąd zapisu nagrania: {msg}',
    'Error saving the recording: {msg}',
    'Error al guardar la grabación: {msg}',
  ],

  'modalMicTest.title': ['🎙 Test mikrofonu', '🎙 Microphone test', '🎙 Prueba de micrófono'],
  'modalMicTest.device': ['Mikrofon', 'Microphone', 'Micrófono'],
  'modalMicTest.processing': [
    'Redukcja echa i szumów (wyłącz, jeśli wskaźnik się nie rusza albo nagranie jest za ciche)',
    "Echo & noise reduction (turn off if the meter doesn't move or the recording sounds too quiet)",
    'Reducción de eco y ruido (desactívala si el medidor no se mueve o la grabación suena demasiado baja)',
  ],
  'modalMicTest.playProject': [
    'Odtwarzaj dźwięk projektu podczas nagrywania narracji (tylko w słuchawkach — przy głośnikach mikrofon sam się ścisza)',
    'Play project sound while recording voiceover (headphones only — over speakers the mic ducks itself)',
    'Reproducir el sonido del proyecto al grabar la voz en off (solo con auriculares: con altavoces, el micrófono se atenúa solo)',
  ],
  'modalMicTest.connecting': [
    'Łączenie z mikrofonem…',
    'Connecting to microphone…',
    'Conectando con el micrófono…',
  ],
  'modalMicTest.recSample': ['⏺ Nagraj próbkę (3 s)', '⏺ Record sample (3 s)', '⏺ Grabar muestra (3 s)'],
  'modalMicTest.playSample': ['▶ Odsłuchaj', '▶ Play back', '▶ Escuchar'],
  'modalMicTest.hint': [
    'Wybrany tu mikrofon posłuży też do nagrywania narracji (🎙 / klawisz R).',
    'The microphone selected here will also be used when recording voice-over (🎙 / key R).',
    'El micrófono elegido aquí se usará también para grabar la voz en off (🎙 / tecla R).',
  ],
  'modalMicTest.close': ['Zamknij', 'Close', 'Cerrar'],

  'mic.connecting': ['Łączenie z mikrofonem…', 'Connecting to microphone…', 'Conectando con el micrófono…'],
  'mic.noAccess': [
    '❌ Brak dostępu do mikrofonu: {msg}. Sprawdź uprawnienia mikrofonu w ustawieniach systemu (prywatność → mikrofon).',
    '❌ No microphone access: {msg}. Check the microphone permissions in the system settings (privacy → microphone).',
    '❌ Sin acceso al micrófono: {msg}. Revisa los permisos del micrófono en los ajustes del sistema (privacidad → micrófono).',
  ],
  'mic.notFound': ['nie znaleziono żadnego', 'none was found', 'no se ha encontrado ninguno'],
  'mic.notAllowed': [
    'brak zgody na jego użycie',
    'there is no permission to use it',
    'no hay permiso para usarlo',
  ],
  'mic.silent': ['nie daje żadnego sygnału', 'it gives no signal', 'no da ninguna señal'],
  'mic.notReadable': [
    'może go używać inny program',
    'another program may be using it',
    'puede que lo esté usando otro programa',
  ],
  'mic.speakInto': [
    'Mów do mikrofonu: {name}',
    'Speak into the microphone: {name}',
    'Habla al micrófono: {name}',
  ],
  'mic.deviceFallbackName': ['Mikrofon', 'Microphone', 'Micrófono'],
  'mic.silence': [
    '🔇 Cisza — powiedz coś. Jeśli wskaźnik się nie rusza: wyłącz powyżej „Redukcję echa i szumów”, wybierz inny mikrofon albo sprawdź, czy nie jest wyciszony w ustawieniach systemu.',
    '🔇 Silence — say something. If the bar doesn\'t move: uncheck "Echo & noise reduction" above, pick a different microphone, or check whether it is muted in the system settings.',
    '🔇 Silencio — di algo. Si el medidor no se mueve: desactiva arriba «Reducción de eco y ruido», elige otro micrófono o comprueba que no esté silenciado en los ajustes del sistema.',
  ],
  'mic.clipping': [
    '⚠ Przesterowanie — odsuń się od mikrofonu albo zmniejsz jego czułość w ustawieniach systemu.',
    '⚠ Clipping — move away from the microphone or lower its sensitivity in the system settings.',
    '⚠ Saturación — aléjate del micrófono o baja su sensibilidad en los ajustes del sistema.',
  ],
  'mic.ok': [
    '✅ Mikrofon zbiera dźwięk',
    '✅ Microphone is picking up sound',
    '✅ El micrófono capta sonido',
  ],
  'mic.tooQuiet': [' (dość cicho — przysuń się)', ' (fairly quiet — move closer)', ' (algo bajo — acércate)'],
  'mic.levelFine': [' — poziom w porządku', ' — level is fine', ' — nivel correcto'],
  'mic.recordSampleBtn': ['⏺ Nagraj próbkę (3 s)', '⏺ Record sample (3 s)', '⏺ Grabar muestra (3 s)'],
  'mic.sampleEmpty': [
    '❌ Pusta próbka ({size} B) — z mikrofonu nie dociera dźwięk.',
    "❌ Empty sample ({size} B) — the microphone isn't delivering sound.",
    '❌ Muestra vacía ({size} B) — no llega sonido del micrófono.',
  ],
  'mic.sampleRecorded': [
    '✔ Próbka nagrana ({kb} kB). Kliknij ▶ Odsłuchaj.',
    '✔ Sample recorded ({kb} KB). Click ▶ Play.',
    '✔ Muestra grabada ({kb} kB). Haz clic en ▶ Escuchar.',
  ],
  'mic.recordingCountdown': ['⏺ Nagrywanie… {n}', '⏺ Recording… {n}', '⏺ Grabando… {n}'],
  'mic.speakNow': [
    '🔴 Mów teraz — trwa nagrywanie próbki…',
    '🔴 Speak now — recording a sample…',
    '🔴 Habla ahora — grabando una muestra…',
  ],
  'mic.playbackFailed': [
    'Nie udało się odtworzyć próbki: {msg}',
    'Playback failed: {msg}',
    'No se pudo reproducir la muestra: {msg}',
  ],

  'screenrec.source': ['Źródło', 'Source', 'Origen'],
  'screenrec.title': ['Nagrywanie ekranu', 'Screen recording', 'Grabación de pantalla'],
  'screenrec.pickModalTitle': [
    'Wybierz ekran lub okno do nagrania',
    'Choose a screen or window to record',
    'Elige la pantalla o ventana que quieres grabar',
  ],
  'screenrec.screens': ['Ekrany', 'Screens', 'Pantallas'],
  'screenrec.windows': ['Okna', 'Windows', 'Ventanas'],
  'screenrec.cancel': ['Anuluj', 'Cancel', 'Cancelar'],
  'screenrec.startFailed': [
    'Nie udało się rozpocząć nagrywania ekranu: {msg}',
    "Couldn't start screen recording: {msg}",
    'No se pudo iniciar la grabación de pantalla: {msg}',
  ],
  'screenrec.tooShort': [
    'Nagranie ekranu jest za krótkie i zostało pominięte',
    'Screen recording too short — skipped',
    'Grabación de pantalla demasiado corta: se ha descartado',
  ],
  'screenrec.saving': [
    'Zapisywanie nagrania ekranu…',
    'Saving screen recording…',
    'Guardando la grabación de pantalla…',
  ],
  'screenrec.exporting': [
    'Nagranie jest bezpieczne i trafi na oś czasu po eksporcie — wtedy nagrasz następne',
    'The recording is safe and comes onto the timeline after the export — then you can record again',
    'La grabación está a salvo y llegará a la línea de tiempo tras la exportación — entonces podrás grabar otra vez',
  ],
  'screenrec.converting': [
    '🖥️ Konwersja nagrania do formatu nadającego się do montażu…',
    '🖥️ Converting the recording to an editable format…',
    '🖥️ Convirtiendo la grabación a un formato editable…',
  ],
  'screenrec.importFailed': ['import się nie powiódł', 'import failed', 'falló la importación'],
  'screenrec.itemName': ['Ekran', 'Screen', 'Pantalla'],
  'screenrec.trackName': ['Ekran', 'Screen', 'Pantalla'],
  'screenrec.inserted': [
    '🖥️ Nagranie ekranu wstawione na oś czasu ✔ ({dur})',
    '🖥️ Screen recording inserted onto the timeline ✔ ({dur})',
    '🖥️ Grabación de pantalla insertada en la línea de tiempo ✔ ({dur})',
  ],
  'screenrec.saveError': [
    'Błąd zapisu nagrania ekranu: {msg}',
    'Error saving the screen recording: {msg}',
    'Error al guardar la grabación de pantalla: {msg}',
  ],
  'screenrec.withMic': [
    'Nagraj też narrację (mikrofon)',
    'Record the voice-over too (microphone)',
    'Grabar también la voz en off (micrófono)',
  ],
  'screenrec.micFailed': [
    'Mikrofon niedostępny: {msg} — nagrywany jest tylko ekran',
    'Microphone unavailable: {msg} — recording the screen only',
    'Micrófono no disponible: {msg} — solo se graba la pantalla',
  ],
  'screenrec.micTooShort': [
    'Nagranie narracji jest za krótkie i zostało pominięte',
    'Voice-over recording too short — skipped',
    'Grabación de voz en off demasiado corta: se ha descartado',
  ],
  'screenrec.micItemName': ['Narracja (ekran)', 'Voice-over (screen)', 'Voz en off (pantalla)'],
  'screenrec.micTrackName': ['Narracja', 'Voice-over', 'Voz en off'],
  'screenrec.micInserted': [
    '🎤 Narracja wstawiona na osobną ścieżkę audio ✔ ({dur})',
    '🎤 Voice-over inserted on its own audio track ✔ ({dur})',
    '🎤 Voz en off insertada en su propia pista de audio ✔ ({dur})',
  ],
  'screenrec.micSaveError': [
    'Błąd zapisu narracji z nagrania ekranu: {msg}',
    'Error saving the voice-over from the screen recording: {msg}',
    'Error al guardar la voz en off de la grabación de pantalla: {msg}',
  ],
  'screenrec.resLabel': ['Rozdzielczość', 'Resolution', 'Resolución'],
  'screenrec.resNative': [
    'Taka jak ekranu — {w} × {h} (zalecana)',
    'Same as the screen — {w} × {h} (recommended)',
    'La de la pantalla — {w} × {h} (recomendada)',
  ],
  'screenrec.fpsLabel': ['Klatki na sekundę', 'Frames per second', 'Fotogramas por segundo'],
  'screenrec.fps60': [
    '60 (płynniej, większy plik)',
    '60 (smoother, bigger file)',
    '60 (más fluido, archivo más grande)',
  ],
  'screenrec.qualityLabel': ['Jakość', 'Quality', 'Calidad'],
  'screenrec.qNormal': ['Normalna', 'Normal', 'Normal'],
  'screenrec.qHigh': ['Wysoka (zalecana)', 'High (recommended)', 'Alta (recomendada)'],
  'screenrec.qMax': ['Najwyższa (ostry tekst)', 'Maximum (sharp text)', 'Máxima (texto nítido)'],
  'screenrec.sizeEstimate': [
    '≈ {mbps} Mbit/s, około {mb} MB na minutę nagrania',
    '≈ {mbps} Mbps, about {mb} MB per minute of recording',
    '≈ {mbps} Mbit/s, unos {mb} MB por minuto de grabación',
  ],
  'screenrec.recordingInfo': [
    '🖥️🔴 Nagrywanie {w}×{h} @ {fps} fps ({mbps} Mbit/s) — kliknij przycisk jeszcze raz, aby zakończyć',
    '🖥️🔴 Recording {w}×{h} @ {fps} fps ({mbps} Mbps) — click the button again to stop',
    '🖥️🔴 Grabando {w}×{h} @ {fps} fps ({mbps} Mbit/s) — haz clic otra vez en el botón para parar',
  ],
  'screenrec.recordingInfoMic': [
    '🖥️🎤🔴 Nagrywanie {w}×{h} @ {fps} fps ({mbps} Mbit/s) z narracją — kliknij przycisk jeszcze raz, aby zakończyć',
    '🖥️🎤🔴 Recording {w}×{h} @ {fps} fps ({mbps} Mbps) with voice-over — click the button again to stop',
    '🖥️🎤🔴 Grabando {w}×{h} @ {fps} fps ({mbps} Mbit/s) con voz en off — haz clic otra vez en el botón para parar',
  ],
  'screenrec.resMismatch': [
    'Nagranie ma {w}×{h}, a projekt {res}p. Przy takiej różnicy obraz jest skalowany podczas eksportu, a tekst traci ostrość.\n\nUstawić rozdzielczość projektu na {nowa}p?',
    'The recording is {w}×{h}, the project is {res}p. With that difference the picture is rescaled on export and text loses its sharpness.\n\nSet the project resolution to {nowa}p?',
    'La grabación es de {w}×{h} y el proyecto, de {res}p. Con esa diferencia, la imagen se reescala al exportar y el texto pierde nitidez.\n\n¿Poner el proyecto a {nowa}p?',
  ],
  'screenrec.resMatched': [
    'Rozdzielczość projektu ustawiona na {res}p ✔',
    'Project resolution set to {res}p ✔',
    'Resolución del proyecto cambiada a {res}p ✔',
  ],
  'screenrec.convFailed': [
    'Nie udało się przekonwertować nagrania do MP4 — klip zostaje w formacie WebM. Szczegóły: O programie → Diagnostyka.',
    'Converting the recording to MP4 failed — the clip stays as WebM. Details: About → Diagnostics.',
    'No se pudo convertir la grabación a MP4 — el clip se queda en WebM. Detalles: Acerca de → Diagnóstico.',
  ],
  'screenrec.hwRefused': [
    'Koder sprzętowy odrzucił te ustawienia — nagrywanie odbywa się programowo, w dużo niższej jakości. Szczegóły: O programie → Diagnostyka.',
    'The hardware encoder refused these settings — recording in software, at much lower quality. Details: About → Diagnostics.',
    'El codificador por hardware ha rechazado estos ajustes — se graba por software, con mucha menos calidad. Detalles: Acerca de → Diagnóstico.',
  ],
  'screenrec.hwWarn': [
    '⚠ Koder sprzętowy nie poradzi sobie z tymi ustawieniami — nagrywanie odbędzie się programowo, w dużo niższej jakości.',
    '⚠ The hardware encoder cannot handle these settings — the recording will run in software, at much lower quality.',
    '⚠ El codificador por hardware no puede con estos ajustes — se grabará por software, con mucha menos calidad.',
  ],
  'screenrec.hwSoftware': [
    'Koder sprzętowy nie poradzi sobie z tymi ustawieniami — nagranie zakoduje procesor. Na wolnym komputerze może zabraknąć części klatek.',
    'The hardware encoder cannot handle these settings — the processor will do its work. On a slow computer some frames may be missing.',
    'El codificador por hardware no puede con estos ajustes — lo hará el procesador. En un ordenador lento pueden faltar algunos fotogramas.',
  ],
  'screenrec.hwTry30': [
    'Przy 30 klatkach na sekundę koder sprzętowy sobie poradzi.',
    'At 30 frames per second it will run in hardware.',
    'A 30 fotogramas por segundo sí se podrá grabar por hardware.',
  ],
  'screenrec.hintLabel': ['Priorytet', 'Priority', 'Prioridad'],
  'screenrec.hintDetail': [
    'Ostrość tekstu (mniej klatek)',
    'Text sharpness (fewer frames)',
    'Nitidez del texto (menos fotogramas)',
  ],
  'screenrec.hintMotion': [
    'Płynność ruchu (więcej klatek)',
    'Smooth motion (more frames)',
    'Fluidez del movimiento (más fotogramas)',
  ],
  'screenrec.start': ['Nagrywaj', 'Record', 'Grabar'],
  'screenrec.browserHint': [
    'Za chwilę przeglądarka zapyta, który ekran lub okno nagrać. Jej pasek „udostępnia Twój ekran” będzie widać na nagraniu, dopóki nie klikniesz w nim „Ukryj”.',
    'The browser will ask which screen or window to record. Its bar “is sharing your screen” stays in the picture until you press “Hide” in it.',
    'El navegador te preguntará qué pantalla o ventana grabar. Su barra «está compartiendo tu pantalla» se verá en la grabación hasta que pulses «Ocultar» en ella.',
  ],
  'screenrec.micEnded': [
    '🎤 Mikrofon został odłączony — ekran nagrywa się dalej bez niego',
    '🎤 The microphone was disconnected — the screen is still being recorded without it',
    '🎤 El micrófono se ha desconectado — la pantalla se sigue grabando sin él',
  ],
  'screenrec.holdsProject': [
    'Trwa nagrywanie albo zapisywanie nagrania — najpierw je zakończ',
    'A recording is running or being saved — let it end first',
    'Se está grabando o guardando una grabación — espera a que termine',
  ],
  'screenrec.rescued': [
    'Program zakończył się w trakcie nagrywania. To, co nagrano do tej chwili, zostało zachowane: {names}\n\nFolder: {folder}',
    'The program ended in the middle of a recording. What was recorded until then has been kept: {names}\n\nFolder: {folder}',
    'El programa terminó en plena grabación. Lo grabado hasta ese momento se ha conservado: {names}\n\nCarpeta: {folder}',
  ],
  'screenrec.takeRescued': ['Dodaj do multimediów', 'Add to the media', 'Añadir a multimedia'],
  'screenrec.leaveRescued': ['Zostaw w folderze', 'Leave it in the folder', 'Dejar en la carpeta'],
  'screenrec.encoderSilent': [
    'koder nie odpowiada',
    'the encoder does not respond',
    'el codificador no responde',
  ],
  'screenrec.noPicture': ['nie nadszedł żaden obraz', 'no picture arrived', 'no ha llegado ninguna imagen'],
  'screenrec.keptElsewhere': [
    'Nie udało się zapisać nagrania w folderze projektu: {msg}. Jest w folderze {folder}',
    "Couldn't save the recording in the project's folder: {msg}. It is kept in {folder}",
    'No se pudo guardar la grabación en la carpeta del proyecto: {msg}. Está guardada en {folder}',
  ],
  'screenrec.endedEarly': [
    'Nagrywanie przerwane: {msg}. To, co nagrano do tej chwili, jest na osi czasu.',
    'The recording was cut short: {msg}. What was recorded until then is on the timeline.',
    'La grabación se ha interrumpido: {msg}. Lo grabado hasta ese momento está en la línea de tiempo.',
  ],
  'screenrec.soundItemName': ['Dźwięk komputera', 'Computer audio', 'Sonido del ordenador'],
  'screenrec.withSys': [
    'Nagraj też dźwięk komputera',
    "Also record the computer's audio",
    'Grabar también el sonido del ordenador',
  ],
  'screenrec.sysHint': [
    'Dźwięk komputera nagra się, gdy włączysz tam „Udostępnij też dźwięk z systemu”.',
    "For the computer's audio turn on “Also share system audio” there.",
    'Para el sonido del ordenador, activa ahí «Compartir también el audio del sistema».',
  ],
  'screenrec.sysMissing': [
    '🔇 Bez dźwięku komputera: w pytaniu przeglądarki nie włączono „Udostępnij też dźwięk z systemu”.',
    "🔇 Without the computer's audio: “Also share system audio” was not turned on in the browser's question.",
    '🔇 Sin el sonido del ordenador: no se activó «Compartir también el audio del sistema» en la pregunta del navegador.',
  ],
} satisfies Texts;
