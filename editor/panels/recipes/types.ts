// What recipes consist of: steps, each an operation of the catalogue with its value.
import type { Clip } from '../../model/types';
import type { Option } from '../kit/simple';

export type StepValue = number | string | boolean;

export interface RecipeStep {
  /** Id of an operation; one from a later version isn't known here. */
  op: string;
  v: StepValue;
}

export interface Recipe {
  id: string;
  name: string;
  steps: RecipeStep[];
}

interface Common {
  /** Id of its group. */
  g: string;
  /** Of a new step, and of a fresh clip. */
  def: StepValue;
  /** The way to the field of a clip that it sets. */
  path: string;
  /** For a field that needs another one to be seen: sets both, and tells whether the clip has both. */
  write?: (clip: Clip, v: StepValue) => void;
  isSeen?: (clip: Clip) => boolean;
}

interface NumberOp extends Common {
  t: 'num';
  min: number;
  max: number;
  step: number;
  fmt: (value: number) => string;
}

export interface ChoiceOp extends Common {
  t: 'sel';
  opts: () => readonly Option[];
}

interface SwitchOp extends Common {
  t: 'bool';
}

interface ColourOp extends Common {
  t: 'color';
}

/** Runs once for all clips, by the same code as its control in the panel. */
interface JobOp extends Omit<ChoiceOp, 'path'> {
  path?: undefined;
  def: string;
  /** Works through files with ffmpeg. */
  slow: boolean;
  takes: (clip: Clip, value: string) => boolean;
  run: (clips: Clip[], value: string) => unknown;
  /** Whether the clip is as the step wants it. */
  isDone: (clip: Clip, value: string) => boolean;
}

/** What sets one field of a clip. */
export type PropertyOp = { id: string } & (NumberOp | ChoiceOp | SwitchOp | ColourOp);
export type RecipeOp = PropertyOp | ({ id: string } & JobOp);
export type RecipeJob = Extract<RecipeOp, { path?: undefined }>;
