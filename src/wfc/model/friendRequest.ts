export class FriendRequest {
  direction?: number
  /** The other user's id. */
  target?: string
  reason?: string
  extra?: string
  /** 0 waiting for an answer, 1 accepted, 3 denied. */
  status?: number
  readStatus?: number
  timestamp?: number

  constructor(record: Partial<FriendRequest> = {}) {
    Object.assign(this, record)
  }
}
