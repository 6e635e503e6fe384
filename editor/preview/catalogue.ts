// Lists of looks: clips name one by its id, panels offer it by its icon and texts.
import type { TextKey } from '../i18n/i18n';

export interface CatalogueRow {
  /** Clips, projects and the lists of what was used last hold it. */
  id: string;
  ico: string;
  nameKey: TextKey;
}

export interface DescribedRow extends CatalogueRow {
  descKey: TextKey;
}

export const entries = <Table extends object>(table: Table) =>
  Object.entries(table) as [keyof Table, Table[keyof Table]][];

type CamelCase<Id extends string> = Id extends `${infer Head}-${infer Tail}`
  ? `${Head}${Capitalize<CamelCase<Tail>>}`
  : Id;

/** The end of a text key, which has no hyphens: "slide-left" has the texts of "slideLeft". */
export const camelCase = <Id extends string>(id: Id) =>
  id.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase()) as CamelCase<Id>;

export const textKeys = <Group extends string, Id extends string>(group: Group, id: Id) => ({
  nameKey: `${group}.${camelCase(id)}` as const,
  descKey: `${group}Desc.${camelCase(id)}` as const,
});

/** Looks a row up by an id, which may come from a file. */
export function finder<Row extends CatalogueRow>(rows: readonly Row[]): (id: string) => Row | undefined {
  const byId = new Map(rows.map((row) => [row.id, row]));
  return (id) => byId.get(id);
}
