// Texts of the media library: import, folders and the preview window.
import type { Texts } from './entry';

export const mediaTexts = {
  'panelMedia.import': ['＋ Importuj', '＋ Import', '＋ Importar'],
  'panelMedia.search': ['Szukaj…', 'Search…', 'Buscar…'],
  'panelMedia.videoSection': ['Wideo i obrazy', 'Video & images', 'Vídeo e imágenes'],
  'panelMedia.audioSection': ['Audio', 'Audio', 'Audio'],
  'panelMedia.foldersSection': ['Moje foldery', 'My folders', 'Mis carpetas'],
  'panelMedia.addDirTitle': [
    'Wskaż folder z obrazami / klipami / muzyką — program go zapamięta',
    'Point to a folder with images / clips / music — the app will remember it',
    'Indica una carpeta con imágenes / clips / música — el programa la recordará',
  ],
  'panelMedia.addDir': ['＋ Folder', '＋ Folder', '＋ Carpeta'],
  'panelMedia.emptyHtml': [
    'Przeciągnij tu pliki<br>albo kliknij <b>Importuj</b><br><br><span class="dim">wideo • zdjęcia • audio</span>',
    'Drag files here<br>or click <b>Import</b><br><br>\n                <span class="dim">video • photos • audio</span>',
    'Arrastra aquí tus archivos<br>o haz clic en <b>Importar</b><br><br><span class="dim">vídeo • fotos • audio</span>',
  ],

  'media.importError': ['Błąd importu: {name}', 'Import error: {name}', 'Error al importar: {name}'],
  'media.damaged': [
    'Plik {name} jest uszkodzony albo nie jest filmem ani dźwiękiem',
    "{name} is damaged, or isn't a film or sound",
    '{name} está dañado o no es un vídeo ni un sonido',
  ],
  'media.damagedPicture': [
    'Plik {name} jest uszkodzony albo nie jest obrazem',
    "{name} is damaged, or isn't a picture",
    '{name} está dañado o no es una imagen',
  ],
  'media.endsEarly': [
    'Plik {name} jest uszkodzony albo niekompletny: film kończy się na {t}',
    '{name} is damaged or incomplete: the film ends at {t}',
    'El archivo {name} está dañado o incompleto: el vídeo termina en {t}',
  ],
  'media.fileMissing': [
    '⚠ Brak pliku: {name} — klip będzie pusty lub bez dźwięku',
    '⚠ Missing file: {name} — the clip will be empty/silent',
    '⚠ Falta un archivo: {name} — el clip quedará vacío o en silencio',
  ],
  'media.missingHint': [
    'Zaimportuj plik stamtąd, gdzie jest teraz, a klipy znów go pokażą. Musi mieć tę samą nazwę co wcześniej',
    'Import the file from where it is now, and the clips show it again. It must have the same name as before',
    'Importa el archivo desde donde está ahora y los clips volverán a mostrarlo. Debe tener el mismo nombre que antes',
  ],
  'media.fileEmpty': [
    'Plik jest pusty albo już go nie ma: {name}',
    'The file is empty or no longer there: {name}',
    'El archivo está vacío o ya no existe: {name}',
  ],
  'media.pathTooltip': ['Plik: {path}', 'File: {path}', 'Archivo: {path}'],
  'media.importingFiles': [
    'Importowanie plików: {n} — to chwilę potrwa…',
    'Importing {n} files — this will take a moment…',
    'Importando archivos: {n} — tardará un momento…',
  ],
  'media.importedPartial': [
    'Zaimportowane: {ok}, pominięte: {bad}',
    'Imported: {ok}, skipped: {bad}',
    'Importados: {ok}, omitidos: {bad}',
  ],
  'media.webImageName': ['obraz-z-przeglądarki', 'image-from-browser', 'imagen-del-navegador'],
  'media.webImageLoading': [
    'Pobieranie obrazu z przeglądarki…',
    'Downloading the image from the browser…',
    'Descargando la imagen del navegador…',
  ],
  'media.webImageAdded': [
    'Dodano obraz z przeglądarki do biblioteki',
    'Image from the browser added to media',
    'Imagen del navegador añadida a la biblioteca',
  ],
  'media.webImagesAdded': [
    'Dodano obrazy z przeglądarki do biblioteki: {n}',
    'Images from the browser added to media: {n}',
    'Imágenes del navegador añadidas a la biblioteca: {n}',
  ],
  'media.webImageFail': [
    'Nie udało się pobrać obrazu z przeglądarki. Kliknij go prawym przyciskiem, wybierz „Zapisz obraz jako…” i przeciągnij zapisany plik.',
    "Couldn't download the image from the browser. Try right-click “Save image as…” and drag the saved file.",
    'No se pudo descargar la imagen del navegador. Haz clic derecho en ella, elige «Guardar imagen como…» y arrastra el archivo guardado.',
  ],
  'media.folderEmpty': [
    'W folderze „{name}” nie ma plików wideo, audio ani obrazów',
    'Folder “{name}” has no video, audio or image files',
    'En la carpeta «{name}» no hay archivos de vídeo, audio ni imagen',
  ],
  'media.folderTruncated': [
    'W tym folderze jest bardzo dużo plików — program zaimportuje tylko pierwszych {n}',
    'That folder has a lot of files — importing the first {n}',
    'Esa carpeta tiene muchísimos archivos — solo se importan los primeros {n}',
  ],
  'media.importedCount': ['Zaimportowane pliki: {n}', 'Imported files: {n}', 'Archivos importados: {n}'],
  'media.unsupportedFormat': [
    'Nieobsługiwany format: {name}',
    'Unsupported format: {name}',
    'Formato no compatible: {name}',
  ],
  'media.projectAmongOthers': [
    'Projekt otworzy się, gdy upuścisz go osobno: {name}',
    'To open a project, drop it by itself: {name}',
    'Para abrir un proyecto, suéltalo solo: {name}',
  ],
  'media.alreadyInLibrary': [
    'Ten plik jest już w bibliotece',
    'This file is already in the library',
    'Este archivo ya está en la biblioteca',
  ],
  'media.transcodeStart': [
    '🔁 {name}: format {codec} — konwersja na format do montażu…',
    '🔁 {name}: {codec} format — converting to an editable format…',
    '🔁 {name}: formato {codec} — convirtiendo a un formato editable…',
  ],
  'media.transcodeBroken': [
    '🔁 {name}: części filmu nie da się odczytać — konwersja na format do montażu…',
    "🔁 {name}: parts of the film can't be read — converting to an editable format…",
    '🔁 {name}: no se pueden leer partes del vídeo — convirtiendo a un formato editable…',
  ],
  'media.transcodeDone': [
    '✔ {name} — konwersja gotowa, można montować',
    '✔ {name} converted — ready to edit',
    '✔ {name}: conversión terminada — listo para editar',
  ],
  'media.transcodeFailed': [
    'Nie udało się przekonwertować pliku {name}: {msg}',
    "Couldn't convert {name}: {msg}",
    'No se pudo convertir {name}: {msg}',
  ],
  'media.dvdStart': [
    '📀 {name}: łączenie plików DVD (liczba: {n}, {gb} GB) i konwersja z MPEG-2 na format do montażu — to trochę potrwa…',
    '📀 {name}: joining {n} DVD files ({gb} GB) and converting MPEG-2 to the editing format — this takes a while…',
    '📀 {name}: uniendo los archivos del DVD ({n}, {gb} GB) y convirtiendo de MPEG-2 al formato de edición — tardará un rato…',
  ],
  'media.dvdDone': [
    '✔ {name} — film z DVD zgrany do pliku {file} (bez przeplotu, z właściwymi proporcjami obrazu); projekt korzysta z tego pliku',
    '✔ {name} — DVD movie ripped to {file} (deinterlaced, aspect ratio corrected); the project uses this file',
    '✔ {name} — película del DVD guardada en {file} (sin entrelazado y con la relación de aspecto corregida); el proyecto usa este archivo',
  ],
  'media.dvdFailed': [
    'Nie udało się zaimportować filmu z DVD ({name}): {msg}',
    'Could not import DVD movie {name}: {msg}',
    'No se pudo importar la película del DVD ({name}): {msg}',
  ],
  'media.usedOnTimeline': [
    'Ten plik jest używany na osi czasu — najpierw usuń jego klipy',
    'This file is used on the timeline — remove the clips first',
    'Este archivo se usa en la línea de tiempo — elimina antes sus clips',
  ],
  'media.noResultsFor': ['Brak wyników dla „{q}”', 'No results for "{q}"', 'No hay resultados para «{q}»'],
  'media.dropHint': [
    'Upuść tu pliki <b>albo cały folder</b><br>lub kliknij <b>Importuj</b><br><br><span class="dim">wideo • zdjęcia • audio</span>',
    'Drop files <b>or a whole folder</b> here<br>or click <b>Import</b><br><br><span class="dim">video • photos • audio</span>',
    'Suelta aquí archivos <b>o una carpeta entera</b><br>o haz clic en <b>Importar</b><br><br><span class="dim">vídeo • fotos • audio</span>',
  ],
  'media.noResults': ['Brak wyników.', 'No results.', 'No hay resultados.'],
  'media.noAudioFiles': [
    'Brak plików audio.<br>Zaimportuj muzykę lub narrację.',
    'No audio files.<br>Import music or a voice-over.',
    'No hay archivos de audio.<br>Importa música o una voz en off.',
  ],
  'media.usedTooltip': [
    'Ten plik jest już na osi czasu',
    'This file is already on the timeline',
    'Este archivo ya está en la línea de tiempo',
  ],
  'media.usedBadge': ['na osi czasu', 'on timeline', 'en uso'],
  'media.removeTooltip': ['Usuń z biblioteki', 'Remove from library', 'Quitar de la biblioteca'],
  'media.showTooltip': ['Pokaż duży podgląd', 'Show large preview', 'Ver en grande'],
  'media.listenTooltip': [
    'Posłuchaj (kliknij ponownie, aby zatrzymać)',
    'Listen to the sound (click again to stop)',
    'Escuchar (haz clic otra vez para parar)',
  ],
  'media.cannotPlay': [
    'Nie udało się odtworzyć: {name}',
    'Could not play: {name}',
    'No se pudo reproducir: {name}',
  ],
  'media.transcodeDoneHdr': [
    '✔ {name} — konwersja gotowa, kolory HDR dopasowane do standardowych (obraz nie będzie wyblakły)',
    '✔ {name} converted — HDR footage mapped to standard colors (no washed-out look)',
    '✔ {name}: conversión terminada — colores HDR adaptados a los estándar (sin aspecto deslavado)',
  ],
  'media.transcodeDoneOpaque': [
    '{name} — konwersja gotowa, ale bez przezroczystości: przezroczyste miejsca są teraz kryjące',
    '{name} converted, but without its transparency: see-through parts are solid now',
    '{name}: conversión terminada, pero sin transparencia: las partes transparentes ahora son opacas',
  ],

  'ctxMedia.refresh': [
    '🧽 Odnów stare nagranie…',
    '🧽 Refresh old footage…',
    '🧽 Restaurar grabación antigua…',
  ],
  'ctxMedia.showInFolder': [
    '📂 Pokaż plik w folderze',
    '📂 Go to file folder',
    '📂 Mostrar el archivo en su carpeta',
  ],
  'ctxMedia.show': ['👁 Pokaż', '👁 Show', '👁 Ver'],
  'ctxMedia.appendEnd': [
    '⏭ Dodaj na końcu osi czasu',
    '⏭ Append to end of timeline',
    '⏭ Añadir al final de la línea de tiempo',
  ],
  'ctxMedia.insertAtPlayhead': [
    '⤵ Wstaw w miejscu głowicy (przesuń resztę)',
    '⤵ Insert at playhead (ripple)',
    '⤵ Insertar en el cabezal (desplazando el resto)',
  ],
  'ctxMedia.insertOverlayAtPlayhead': [
    '⤴ Wstaw w miejscu głowicy jako nakładkę (na wolnej ścieżce, bez przesuwania)',
    '⤴ Insert at playhead as an overlay (on a free track, no shifting)',
    '⤴ Insertar en el cabezal como superposición (en una pista libre, sin desplazar nada)',
  ],
  'ctxMedia.insertAtStart': [
    '⏮ Wstaw na początku (przesuń resztę)',
    '⏮ Insert at start (ripple)',
    '⏮ Insertar al principio (desplazando el resto)',
  ],
  'ctxMedia.remove': ['🗑 Usuń z biblioteki', '🗑 Remove from library', '🗑 Quitar de la biblioteca'],

  'folders.added': [
    '📁 Dodano folder (pliki: {n}): {dir}',
    '📁 Added folder ({n} files): {dir}',
    '📁 Carpeta añadida (archivos: {n}): {dir}',
  ],
  'folders.removed': [
    'Usunięto folder z listy (pliki zostały na dysku)',
    'Removed the folder from the list (files on disk are kept)',
    'Carpeta quitada de la lista (los archivos siguen en el disco)',
  ],
  'folders.missing': ['⚠ nie znaleziono folderu', '⚠ folder not found', '⚠ no se encuentra la carpeta'],
  'folders.fileCount': ['pliki: {n}', '{n} file(s)', 'archivos: {n}'],
  'folders.refreshTooltip': ['Odśwież zawartość', 'Refresh contents', 'Actualizar el contenido'],
  'folders.removeTooltip': [
    'Usuń folder z listy (pliki zostaną)',
    'Remove folder from the list (files are kept)',
    'Quitar la carpeta de la lista (los archivos se conservan)',
  ],
  'folders.refreshed': ['↻ Odświeżono: {name}', '↻ Refreshed: {name}', '↻ Carpeta actualizada: {name}'],
  'folders.mySounds': ['Foldery z dźwiękami', 'My sounds', 'Carpetas de sonidos'],
  'folders.folderBtn': ['Folder', 'Folder', 'Carpeta'],
  'folders.addSfxTooltip': [
    'Wskaż folder z własnymi dźwiękami (mp3/wav/ogg…) — program go zapamięta',
    'Pick a folder with your own sounds (mp3/wav/ogg…) — the app will remember it',
    'Elige una carpeta con tus propios sonidos (mp3/wav/ogg…) — el programa la recordará',
  ],
  'folders.sfxEmptyHint': [
    'Dodaj folder z własnymi dźwiękami — pojawią się tutaj i program je zapamięta. Klik = wstaw w miejscu głowicy, ▶ = posłuchaj.',
    "Add a folder with your own sounds — they'll show up here and be remembered. Click = insert at the playhead, ▶ = preview.",
    'Añade una carpeta con tus propios sonidos — aparecerán aquí y el programa los recordará. Clic = insertar en el cabezal, ▶ = escuchar.',
  ],
  'folders.sfxRowTooltip': [
    'klik = wstaw na ścieżkę audio w miejscu głowicy',
    'click = insert onto an audio track at the playhead',
    'clic = insertar en una pista de audio, en el cabezal',
  ],
  'folders.listenTooltip': ['Posłuchaj', 'Preview', 'Escuchar'],
  'folders.noMatchingAudio': [
    'Brak pasujących plików audio.',
    'No matching audio files.',
    'No hay archivos de audio que coincidan.',
  ],
  'folders.moreNarrow': [
    '…i jeszcze {n} — zawęź wyszukiwanie.',
    '…and {n} more — narrow your search.',
    '…y {n} más — acota la búsqueda.',
  ],
  'folders.cannotPlayFile': [
    'Nie udało się odtworzyć pliku',
    "Couldn't play the file",
    'No se pudo reproducir el archivo',
  ],
  'folders.audioAdded': [
    '🔊 Dodano: {name} (w miejscu głowicy)',
    '🔊 Added: {name} (at the playhead)',
    '🔊 Añadido: {name} (en el cabezal)',
  ],
  'folders.audioAddError': [
    'Nie udało się dodać dźwięku: {msg}',
    'Error adding sound: {msg}',
    'No se pudo añadir el sonido: {msg}',
  ],
  'folders.mediaEmptyHint': [
    'Dodaj folder z obrazami, klipami lub muzyką (przycisk ＋ Folder powyżej) — jego zawartość będzie zawsze pod ręką. Klik = dodaj do biblioteki, dwuklik = od razu na oś czasu.',
    'Add a folder with images, clips, or music (the ＋ Folder button above) — its contents will always be at hand. Click = add to library, double-click = straight onto the timeline.',
    'Añade una carpeta con imágenes, clips o música (botón ＋ Carpeta, arriba) — tendrás su contenido siempre a mano. Clic = añadir a la biblioteca, doble clic = directo a la línea de tiempo.',
  ],
  'folders.countOfTotal': ['({n} z {total})', '({n} of {total})', '({n} de {total})'],
  'folders.mediaRowTooltip': [
    'klik = dodaj do biblioteki, dwuklik = wstaw na oś czasu',
    'click = add to library, double-click = insert onto the timeline',
    'clic = añadir a la biblioteca, doble clic = insertar en la línea de tiempo',
  ],
  'folders.inLibrary': ['w bibliotece', 'in library', 'en la biblioteca'],
  'folders.noMatchingFiles': [
    'Brak pasujących plików.',
    'No matching files.',
    'No hay archivos que coincidan.',
  ],
  'folders.addedToLibrary': [
    '＋ Dodano do biblioteki: {name}',
    '＋ Added to library: {name}',
    '＋ Añadido a la biblioteca: {name}',
  ],
  'folders.alreadyInLibrary': [
    'Ten plik jest już w bibliotece ✓',
    'This file is already in the library ✓',
    'Este archivo ya está en la biblioteca ✓',
  ],

  'mediaView.close': ['Zamknij (Esc)', 'Close (Esc)', 'Cerrar (Esc)'],
  'mediaView.closeBtn': ['Zamknij', 'Close', 'Cerrar'],
  'mediaView.prev': ['Poprzedni (←)', 'Previous (←)', 'Anterior (←)'],
  'mediaView.next': ['Następny (→)', 'Next (→)', 'Siguiente (→)'],
} satisfies Texts;
