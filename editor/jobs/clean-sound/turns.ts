// Lets the jobs that take noise out of sounds come one after the other.
import { turns } from '../../../common/turns';

/** In the order of the user's wishes; the host's news don't say of which sound they are. */
export const inTurn = turns(1);
