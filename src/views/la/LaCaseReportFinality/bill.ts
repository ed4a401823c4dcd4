import { ANY_LEVEL, awarded, report } from '../lawsuit/report'

export default report('finalityPage', ANY_LEVEL, { ...awarded, filterTypes: {} })
