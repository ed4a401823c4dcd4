/**
 * Data records of a channel and a chat room, whose constructors copy whatever fields they are
 * given and leave the others undefined.
 */
export class ChannelInfo {
  channelId?: string
  name?: string
  portrait?: string
  desc?: string
  owner?: string
  status?: number
  extra?: string
  updateDt?: number

  constructor(record: Partial<ChannelInfo> = {}) {
    Object.assign(this, record)
  }
}

export class ChatroomInfo {
  chatRoomId?: string
  title?: string
  desc?: string
  portrait?: string
  extra?: string
  state?: number
  memberCount?: number
  createDt?: number
  updateDt?: number

  constructor(record: Partial<ChatroomInfo> = {}) {
    Object.assign(this, record)
  }
}
