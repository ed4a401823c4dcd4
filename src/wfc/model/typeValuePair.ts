/**
 * Pairs a numeric type, at first -1, with a text.
 */
export class TypeValuePair {
  type = -1
  value = ''
}
