/**
 * The chat's one store: what the chat client knows, made ready for the screens.
 *
 * Five shared state parts are read directly and drawn anew whenever they change:
 * `sharedConversationState`, `sharedContactState`, `sharedMiscState`, `sharedPickState`, `sharedSearchState`.
 * A page may assign a field of a part (`sharedPickState.users = []`), but never changes a list or a record in place:
 * what it shows would not follow.
 *
 * Everything else is a function here. Questions are answered at once from what is on the phone; what arrives later
 * changes the state by itself, so no page listens to the client to keep its lists fresh.
 *
 * To show a chat: `setCurrentConversation(conversation)` (or `createConversation(users, ok)`), then
 * `go2ConversationPage()` of `@/pages/conversation/go2ConversationPage`. The client itself, for what has no place here
 * (group changes, friend requests), is `wfc` of `@/wfc/client/wfcManager`.
 *
 * Pages of the chat are opened only after its client has started (see `src/pages/table.ts`), so they may ask it from
 * their first moment; lists may still be empty then and fill a little later. Anybody else waits for `chatReady()`.
 */
export * from './contacts'
export * from './conversationDraft'
export {
  _loadConversationList,
  _loadDefaultConversationList,
  conversationKey,
  getConversationInfo,
  shownConversations,
} from './conversationList'
export {
  clearConversationUnreadStatus,
  removeConversation,
  setConversationSilent,
  setConversationTop,
  setCurrentConversation,
  setCurrentConversationInfo,
} from './conversations'
export { _loadDefaultData, init } from './events'
export * from './files'
export { listWithFolders, readGroupExtra, sortIntoFolders, unreadTotal, type ConversationFolder } from './folders'
export { createConversation, forwardByCreateConversation, forwardMessage } from './forward'
export * from './imHelper'
export {
  getMessageByUid,
  getMessages,
  loadConversationHistoryMessages,
  messageKey,
  quoteMessage,
  seekMessage,
} from './messages'
export { _patchConversationInfo, _patchFileRecords, _patchMessage, groupOf, publicName } from './patches'
export * from './pick'
export { getUserOnlineState } from './presence'
export { readExtra } from './readExtra'
export type * from './records'
export * from './search'
export {
  sharedContactState,
  sharedConversationState,
  sharedMiscState,
  sharedPickState,
  sharedSearchState,
} from './state'
