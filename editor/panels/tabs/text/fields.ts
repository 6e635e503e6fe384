// The fields of a title's record.
import { missingText } from '../../../text/read';
import { recordFields } from '../record-fields';

export const text = recordFields('text', () => missingText);
