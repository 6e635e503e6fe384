// Words as they are compared and made into names: "Żółw" becomes "zolw".

export const withoutAccents = (text: string): string =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replaceAll('ł', 'l')
    .replaceAll('Ł', 'L');

/** In lower case, too. */
export const fold = (text: string): string => withoutAccents(text).toLowerCase();
