/**
 * Turns a user's reported presence into one short text. A custom state comes first, then the
 * clients online now, then mobile clients that are not; if none applies the text is empty. The
 * codes are positions in the two name tables, so their order must not change.
 */
const customStates = ['', '忙碌', '离开(主动离开)', '离开(长时间未操作)', '隐身']
const platforms = ['未知', 'iOS', 'Android', 'Windows', 'mac', 'Web', '小程序', 'Linux', 'iPad', 'Android-Pad']
/**
 * Positions in `platforms`: iOS, Android, iPad and Android-Pad.
 */
const mobile = [1, 2, 8, 9]

interface ClientState {
  platform: number
  /** 0 online there */
  state: number
  lastSeen: number
}

/** One user's presence as the plugin reports it. */
export interface ProtoOnlineState {
  userId: string
  customState: number
  customText?: string
  states?: ClientState[]
  clientStates?: ClientState[]
}

export class UserOnlineState {
  userId: string
  customState: { state: number; text: string }
  clientStates: ClientState[]

  constructor({ userId, customState, customText = '', states, clientStates }: ProtoOnlineState) {
    this.userId = userId
    this.customState = { state: customState, text: customText }
    this.clientStates = states ?? clientStates ?? []
  }

  /** The presence text beside a user's name. */
  desc(): string {
    const { state, text } = this.customState
    // State 1 with the text 开会 reads 开会忙碌.
    if (state > 0) return text + customStates[state]
    const names = (clients: ClientState[]): string => clients.map(({ platform }) => `${platforms[platform]} `).join('')
    const online = names(this.clientStates.filter((client) => client.state === 0))
    if (online) return `${online}在线`
    // A Windows client that is offline adds nothing here, so on its own it leaves the text empty.
    const recent = names(this.clientStates.filter(({ platform }) => mobile.includes(platform)))
    return recent && `${recent}不久前在线`
  }
}
