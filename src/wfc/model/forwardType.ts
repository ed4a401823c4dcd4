/**
 * Numbers that tell apart three ways of forwarding messages.
 */
export enum ForwardType {
  NORMAL = 0,
  ONE_BY_ONE = 1,
  COMPOSITE = 2,
}
