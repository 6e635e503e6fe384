// Lets the jobs that take noise out of sounds come one after the other.
import { turns } from '../../../common/turns';

/** In the order of the user's wishes; the panel shows how far the present one is. */
export const inTurn = turns(1);
