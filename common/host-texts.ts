// Texts that the host shows itself: dialog titles and filters, the close question, errors of its jobs.
import type { Lang } from './bridge';

const pl = {
  importMedia: 'Importuj multimedia',
  filterMedia: 'Multimedia',
  filterVideo: 'Wideo',
  filterAudio: 'Audio',
  filterImages: 'Obrazy',
  filterDvd: 'Film z DVD (VIDEO_TS)',
  filterAll: 'Wszystkie pliki',
  saveFile: 'Zapisz plik',
  saveProject: 'Zapisz projekt Tavelo',
  filterProject: 'Projekt Tavelo',
  pickFolder: 'Wybierz folder',
  openProject: 'Otwórz projekt Tavelo',
  saveThumb: 'Zapisz miniaturkę',
  filterPng: 'Obraz PNG',
  filterJpg: 'Obraz JPG',
  yes: 'Tak',
  no: 'Nie',
  errFfmpegMissing:
    'ffmpeg niedostępny — uruchom program poleceniem „npm start”, które instaluje brakujące narzędzia',
  errExportRunning: 'Eksport już trwa',
  errExportNotRunning: 'Eksport nie jest uruchomiony',
  errFfmpegCode: 'ffmpeg zakończył się kodem ',
  errClipTooLong: 'Klip dłuższy niż 2 minuty — podziel go (B) i odwróć fragmenty osobno',
  errSmoothTooLong:
    'Płynne zwolnienie działa na fragmentach do 60 s źródła — podziel klip (B) i włącz je na częściach',
  errNoFilter: 'Ten ffmpeg nie ma filtra: ',
  errDiskFull: 'Dysk jest pełny',
  errNoWriting: 'Nie można tu zapisywać: plik albo folder jest chroniony',
  errFolderGone: 'Folder już nie istnieje albo dysk jest odłączony',
  errSourceChanged: 'Plik źródłowy zniknął albo zmienił się w trakcie',
  errNoDialogs:
    'Nie znaleziono programu, który pokazuje okna wyboru plików — zainstaluj „zenity” albo „kdialog”',
  errProjectTooLarge: 'Plik jest za duży na projekt',
  closeQuestion: 'Zapisać projekt przed zamknięciem?',
  closeDetail: 'Projekt ma niezapisane zmiany (importy, montaż). Bez zapisu przepadną.',
  closeSave: 'Zapisz',
  closeDiscard: 'Nie zapisuj',
  closeCancel: 'Anuluj',
};

export type HostText = keyof typeof pl;

/** Texts that end in a space are followed by a value. */
export const MAIN_STRINGS: Record<Lang, Record<HostText, string>> = {
  pl,
  en: {
    importMedia: 'Import media',
    filterMedia: 'Media',
    filterVideo: 'Video',
    filterAudio: 'Audio',
    filterImages: 'Images',
    filterDvd: 'DVD movie (VIDEO_TS)',
    filterAll: 'All files',
    saveFile: 'Save file',
    saveProject: 'Save Tavelo project',
    filterProject: 'Tavelo project',
    pickFolder: 'Choose folder',
    openProject: 'Open Tavelo project',
    saveThumb: 'Save thumbnail',
    filterPng: 'PNG image',
    filterJpg: 'JPG image',
    yes: 'Yes',
    no: 'No',
    errFfmpegMissing:
      'ffmpeg unavailable — start the program with “npm start”, which installs the missing tools',
    errExportRunning: 'Export already in progress',
    errExportNotRunning: 'Export is not running',
    errFfmpegCode: 'ffmpeg exited with code ',
    errClipTooLong: 'Clip longer than 2 minutes — split it (B) and reverse the parts separately',
    errSmoothTooLong:
      'Smooth slow motion works on up to 60 s of source — split the clip (B) and enable it on the parts',
    errNoFilter: 'This ffmpeg lacks the filter: ',
    errDiskFull: 'The disk is full',
    errNoWriting: 'Nothing can be written here: the file or folder is protected',
    errFolderGone: 'The folder no longer exists, or its disk is disconnected',
    errSourceChanged: 'The source file vanished or changed meanwhile',
    errNoDialogs: 'No program that shows file dialogs was found — install “zenity” or “kdialog”',
    errProjectTooLarge: 'The file is too large to be a project',
    closeQuestion: 'Save the project before closing?',
    closeDetail: 'The project has unsaved changes (imports, editing). Without saving they will be lost.',
    closeSave: 'Save',
    closeDiscard: "Don't save",
    closeCancel: 'Cancel',
  },
  es: {
    importMedia: 'Importar multimedia',
    filterMedia: 'Multimedia',
    filterVideo: 'Vídeo',
    filterAudio: 'Audio',
    filterImages: 'Imágenes',
    filterDvd: 'Película DVD (VIDEO_TS)',
    filterAll: 'Todos los archivos',
    saveFile: 'Guardar archivo',
    saveProject: 'Guardar proyecto Tavelo',
    filterProject: 'Proyecto Tavelo',
    pickFolder: 'Elegir carpeta',
    openProject: 'Abrir proyecto Tavelo',
    saveThumb: 'Guardar miniatura',
    filterPng: 'Imagen PNG',
    filterJpg: 'Imagen JPG',
    yes: 'Sí',
    no: 'No',
    errFfmpegMissing:
      'ffmpeg no disponible — inicia el programa con «npm start», que instala las herramientas que faltan',
    errExportRunning: 'La exportación ya está en curso',
    errExportNotRunning: 'La exportación no está en curso',
    errFfmpegCode: 'ffmpeg terminó con el código ',
    errClipTooLong: 'Clip de más de 2 minutos — divídelo (B) e invierte las partes por separado',
    errSmoothTooLong:
      'La cámara lenta fluida funciona con hasta 60 s de origen — divide el clip (B) y actívala en las partes',
    errNoFilter: 'Este ffmpeg no tiene el filtro: ',
    errDiskFull: 'El disco está lleno',
    errNoWriting: 'No se puede escribir aquí: el archivo o la carpeta están protegidos',
    errFolderGone: 'La carpeta ya no existe o su disco está desconectado',
    errSourceChanged: 'El archivo de origen desapareció o cambió mientras tanto',
    errNoDialogs:
      'No se encontró ningún programa que muestre diálogos de archivos: instala «zenity» o «kdialog»',
    errProjectTooLarge: 'El archivo es demasiado grande para ser un proyecto',
    closeQuestion: '¿Guardar el proyecto antes de cerrar?',
    closeDetail: 'El proyecto tiene cambios sin guardar (importaciones, montaje). Sin guardar se perderán.',
    closeSave: 'Guardar',
    closeDiscard: 'No guardar',
    closeCancel: 'Cancelar',
  },
};

/** The text in that language; when it is missing or empty the Polish one, at last the key itself. */
export function hostText(lang: Lang, key: string): string {
  const find = (texts: Record<string, string>) => (Object.hasOwn(texts, key) ? texts[key] : undefined);
  return find(MAIN_STRINGS[lang]) || find(MAIN_STRINGS.pl) || key;
}
