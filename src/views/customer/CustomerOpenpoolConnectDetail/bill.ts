/*
 * Builds the follow-up bill, the ledger's query narrowed to the user's own customers.
 */
import { getUserInfo } from '@/store/who'
import { followed, held } from '../followed'

/**
 * A function, so that the user's id is read when the query is made and not on import.
 */
export default followed({ query: () => ({ ...held, belonger: getUserInfo().id }), tags: ['nature', 'sourceChannels'] })
