// The font families that are drawn for the name in a record.

/** For canvas fonts and styles: the family in quotes, then what stands in where it isn't installed. */
export function drawnFamily(name: string): string {
  return `"${name.replace(/["\\\n]/g, '')}", sans-serif`;
}
