// The transitions between clips: what they are called, which clips they join, and when.
import { byId, list, name } from './list';
import { activeAt, tailUntil, TOL } from './pairing';
import { tailTime } from './tail';

export const Transitions = { list, byId, name, activeAt, tailUntil, tailTime, TOL };
