// A small bar at the top of the window: the microphone hears the speaker.
import { byId } from '../../base/window/elements';
import { levelPct } from '../../sound/level';
import { listen } from './listen';

export interface LevelBar {
  /** The highest level so far, 1 at full scale; 0 when it can't be measured. */
  highest: number;
  close(): void;
}

export function openLevelBar(stream: MediaStream): LevelBar {
  const bar = byId('voiceLevel');
  const mask = bar.querySelector<HTMLElement>('.mic-mask')!;
  const shown: LevelBar = { highest: 0, close: () => {} };
  try {
    const ear = listen(stream);
    let request = 0;
    const look = (): void => {
      request = requestAnimationFrame(look);
      const peak = ear.peak();
      shown.highest = Math.max(shown.highest, peak);
      mask.style.width = `${100 - levelPct(peak)}%`;
    };
    shown.close = () => {
      cancelAnimationFrame(request);
      ear.close();
      bar.hidden = true;
    };
    bar.hidden = false;
    look();
  } catch (error) {
    console.warn('monitor mikrofonu:', error);
  }
  return shown;
}
