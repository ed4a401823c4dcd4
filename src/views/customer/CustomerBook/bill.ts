/*
 * Builds the ledger's bill from the shared `followed`, narrowed by `held`.
 */
import { followed, held } from '../followed'

export default followed({ query: held, tags: ['applyType', 'sourceChannels'] })
