// Which of the fields that recipes set can be moved by keys.
import { KF } from '../../model/keyframes';
import { MASK_FIELD, type Property } from '../../model/prop-access';

const KEYED = new Map<string, Property>([
  ...KF.props.map((prop): [string, Property] => [`transform.${prop}`, prop]),
  ...Object.entries(MASK_FIELD).map(([prop, field]): [string, Property] => [
    `mask.${field}`,
    prop as Property,
  ]),
]);

export const keyedProperty = (path: string): Property | undefined => KEYED.get(path);
