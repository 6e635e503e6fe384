// Shows anew what the controls of the panel stand for, without building them again.

interface Shown {
  control: HTMLElement;
  show(): void;
  /** Whether its value moves with the playhead. */
  moves(): boolean;
}

let controls: Shown[] = [];

const isThere = ({ control }: Shown): boolean => control.isConnected;

export function onRefresh(control: HTMLElement, show: () => void, moves = (): boolean => false): void {
  controls.push({ control, show, moves });
}

/** After another control, or a job, has changed their values. */
export function refreshControls(): void {
  controls = controls.filter(isThere);
  for (const { show } of controls) show();
}

export function refreshMoving(): void {
  for (const control of controls) if (isThere(control) && control.moves()) control.show();
}
