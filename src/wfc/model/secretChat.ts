/**
 * Numbers the states of a secret chat from 0 to 3.
 */
export enum SecretChatState {
  Starting = 0,
  Accepting = 1,
  Established = 2,
  Canceled = 3,
}
