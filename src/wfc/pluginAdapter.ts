type OpenContent =
  'Channel_Menu_Event' | 'StartSecretChat_Notification' | 'VOIP_Join_Call_Request' | 'VOIP_Multi_Call_Ongoing'

/**
 * OPEN: all that is not known of the native chat plugin. The values are those of the browser's plugin; whoever builds
 * the phone app checks each against the native one and corrects it here.
 */
export const OPEN = {
  /** our name: the plugin's name. Methods that are not listed are known. */
  methods: {
    getConnectionStatus: 'getConnectionStatus',
    disconnect: 'disconnect',
    getMessageById: 'getMessageById',
    searchMessage: 'searchMessage',
    deleteMessage: 'deleteMessage',
    getConversationInfo: 'getConversationInfo',
    getUploadMediaUrl: 'getUploadMediaUrl',
    getUserInfo: 'getUserInfo',
    getUserInfos: 'getUserInfos',
    friendIds: 'friendIds',
    favouriteUserIds: 'favouriteUserIds',
    isMyFriend: 'isMyFriend',
    setFriendAlias: 'setFriendAlias',
    handleFriendRequest: 'handleFriendRequest',
    getIncommingFriendRequest: 'getIncommingFriendRequest',
    getUnreadFriendRequestCount: 'getUnreadFriendRequestCount',
    clearUnreadFriendRequestStatus: 'clearUnreadFriendRequestStatus',
    getGroupInfo: 'getGroupInfo',
    getGroupMembers: 'getGroupMembers',
    savedGroupIds: 'savedGroupIds',
    isFavGroup: 'isFavGroup',
    setFavGroup: 'setFavGroup',
    addGroupMembers: 'addGroupMembers',
    kickoffGroupMembers: 'kickoffGroupMembers',
    getSecretChatInfo: 'getSecretChatInfo',
    getClientId: 'getClientId',
    getServerDeltaTime: 'getServerDeltaTime',
    isReceiptEnabled: 'isReceiptEnabled',
    isUserReceiptEnabled: 'isUserReceiptEnabled',
    getConversationList: 'getConversationList',
    setConversationTimestamp: 'setConversationTimestamp',
    setConversationDraft: 'setConversationDraft',
    setConversationTop: 'setConversationTop',
    setConversationSilent: 'setConversationSilent',
    markConversationAsUnread: 'markConversationAsUnread',
    clearConversationUnreadStatus: 'clearConversationUnreadStatus',
    getConversationDelivery: 'getConversationDelivery',
    getConversationRead: 'getConversationRead',
    searchConversation: 'searchConversation',
    watchOnlineState: 'watchOnlineState',
    unwatchOnlineState: 'unwatchOnlineState',
  } as Record<string | symbol, string | undefined>,

  /** the keys under which a "wfc-event" carries the name of its callback and the list of its arguments */
  event: { name: 'name', args: 'args' },

  /** the places of the arguments of "onSendSuccess", "onSendFail", "onMediaUpload" and "onProgress" */
  sendEvent: { messageId: 0, uploaded: 1, total: 2 },

  /** A content without a number is never read. */
  contentTypes: {
    Channel_Menu_Event: undefined,
    StartSecretChat_Notification: undefined,
    VOIP_Join_Call_Request: undefined,
    VOIP_Multi_Call_Ongoing: undefined,
  } as Record<OpenContent, number | undefined>,

  memberTypes: { Removed: -1, Normal: 0, Manager: 1, Owner: 2 },
}

/** The plugin under our names for its methods. The browser's plugin has those already. */
export function adapt<T extends object>(plugin: T): T {
  const method = (name: string | symbol): unknown => Reflect.get(plugin, name)
  return new Proxy({} as T, {
    get(_, name) {
      const found = method(OPEN.methods[name] ?? name) ?? method(name)
      return typeof found === 'function' ? found.bind(plugin) : found
    },
  })
}

/** One callback of the plugin; nearly all of its values are JSON texts or ids. */
export function readEvent(record: unknown): { name: string; args: string[] } {
  const { [OPEN.event.name]: name, [OPEN.event.args]: args } = Object(record)
  return { name, args: args ?? [] }
}

export function readSendEvent(args: string[]): Record<keyof typeof OPEN.sendEvent, number> {
  const { messageId, uploaded, total } = OPEN.sendEvent
  return { messageId: Number(args[messageId]), uploaded: Number(args[uploaded]), total: Number(args[total]) }
}

export const writeEvent = (name: string, args: unknown[]): object => ({
  [OPEN.event.name]: name,
  [OPEN.event.args]: args,
})
