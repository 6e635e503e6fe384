// The floating menu at the mouse.

export type MenuItem =
  | { sep: true }
  | {
      /** May begin with a sign and end with a key in brackets: "✂ Split (B)". */
      label: string;
      action: () => void;
      disabled?: boolean;
      danger?: boolean;
      title?: string;
    };

/** Only the event's place is used; the caller suppresses the page's own menu. */
export function showMenu(_event: MouseEvent, _items: MenuItem[]): void {
  // not built yet
}
